// What a facility of the phone answers. One that is missing, refused or cancelled is an answer, never a crash.
import { CommunicationFailure } from '../failures';

export type Answer<T = void> =
  { code: '0'; message: ''; value: T } | { code: Unanswered; message: string; value?: undefined };
/** "disconnected": the connection broke, and the server may have done what it was asked, or not. */
type Unanswered = 'missing' | 'cancelled' | 'failed' | 'disconnected';

/** Ends the steps of a facility without a result. */
export class NoAnswer extends Error {
  constructor(
    readonly kind: Unanswered,
    message = '',
    /** The plug-in's own code for it. */
    readonly code = '',
  ) {
    super(message);
  }
}
export const missing = (what: string) =>
  new NoAnswer('missing', `${what} is op dit toestel niet beschikbaar.`);
export const cancelled = () => new NoAnswer('cancelled');
export const disconnected = () => new NoAnswer('disconnected', 'De verbinding is verbroken.');

/** Runs the steps of a facility and turns whatever ends them into an answer. */
export async function answer<T>(steps: () => T | Promise<T>): Promise<Answer<T>> {
  try {
    return { code: '0', message: '', value: await steps() };
  } catch (thrown) {
    const error = thrown instanceof CommunicationFailure ? disconnected() : thrown;
    return {
      code: error instanceof NoAnswer ? error.kind : 'failed',
      message: error instanceof Error ? error.message : String(error),
    };
  }
}

/** The value of an answer, for the steps of another facility; without one those steps end too. */
export function valueOf<T>(given: Answer<T>): T {
  if (given.code === '0') return given.value;
  throw new NoAnswer(given.code, given.message);
}

/** Ends a plug-in's listener, also one that is still being added. */
export function ending(adding: Promise<{ remove(): Promise<void> }>): () => void {
  const added = adding.catch(() => undefined); // a plug-in that fails tells nothing
  return () => void added.then((handle) => handle?.remove()).catch(() => {});
}
