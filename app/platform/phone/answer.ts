// What a facility of the phone answers. One that is missing, refused or cancelled is an answer, never a crash.
export type Answer<T = void> =
  { code: '0'; message: ''; value: T } | { code: Unanswered; message: string; value?: undefined };
type Unanswered = 'missing' | 'cancelled' | 'failed';

/** Ends the steps of a facility without a result. */
export class NoAnswer extends Error {
  constructor(
    readonly kind: Unanswered,
    message = '',
  ) {
    super(message);
  }
}
export const missing = (what: string) =>
  new NoAnswer('missing', `${what} is op dit toestel niet beschikbaar.`);
export const cancelled = () => new NoAnswer('cancelled');

/** Runs the steps of a facility and turns whatever ends them into an answer. */
export async function answer<T>(steps: () => T | Promise<T>): Promise<Answer<T>> {
  try {
    return { code: '0', message: '', value: await steps() };
  } catch (error) {
    return { code: kindOf(error), message: error instanceof Error ? error.message : String(error) };
  }
}

/** The value of an answer, for the steps of another facility; without one those steps end too. */
export function valueOf<T>(given: Answer<T>): T {
  if (given.code === '0') return given.value;
  throw new NoAnswer(given.code, given.message);
}

function kindOf(error: unknown): Unanswered {
  if (error instanceof NoAnswer) return error.kind;
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown };
  if (code === 'UNIMPLEMENTED' || code === 'UNAVAILABLE') return 'missing';
  // the plug-ins tell a cancel only in words
  return /cancel|no image picked/i.test(String(message)) ? 'cancelled' : 'failed';
}

/** Ends a plug-in's listener, also one that is still being added. */
export const ending = (adding: Promise<{ remove(): Promise<void> }>) => () =>
  void adding.then((handle) => handle.remove()).catch(() => {});
