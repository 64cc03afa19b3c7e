// The end of a failure's road: what no handler of a block, screen or flow treated. The home module says what then
// happens; until it does, the failure is logged.

import { SystemFailure } from './failures';
import { logError } from './log';

type Handler = (error: Error) => unknown;
let handler: Handler = (error) => logError('app', error);
export const handleUnhandled = (handle: Handler) => {
  handler = handle;
};

/** Hands a failure to the common handler, whatever that one then does. */
export async function unhandled(error: unknown): Promise<void> {
  const failure = error instanceof Error ? error : new Error(String(error));
  if (failure instanceof SystemFailure) return logError('app', failure);
  try {
    await handler(failure);
  } catch (second) {
    logError('app', second);
  }
}
