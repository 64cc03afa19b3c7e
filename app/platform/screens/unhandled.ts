// The end of a failure's road: what no handler of a block or screen treated. It is traced under the flow of the
// screen that the user sees; the home module says what then happens, and until it does, the failure is logged.
import { SystemFailure } from '../failures';
import { logError, trace } from '../log';

export const present = { flow: 'start' };

type Handler = (error: Error) => unknown;
let handler: Handler = (error) => logError('app', error);
export const handleUnhandled = (handle: Handler) => {
  handler = handle;
};

const told = new WeakSet<Error>();

/** Hands a failure to the common handler, once, however many handlers waited for what failed. */
export async function unhandled(error: unknown): Promise<void> {
  const failure = error instanceof Error ? error : new Error(String(error));
  if (told.has(failure)) return;
  told.add(failure);
  trace(present.flow, failure.name);
  if (failure instanceof SystemFailure) return logError('app', failure);
  try {
    await handler(failure);
  } catch (second) {
    logError('app', second);
  }
}
