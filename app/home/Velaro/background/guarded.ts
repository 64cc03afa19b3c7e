import { logError } from '#app/platform';

/** A step whose failure is written down, and keeps nothing else from going on. */
export async function guarded(name: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    logError(name, error);
  }
}
