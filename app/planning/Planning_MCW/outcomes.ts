// What the planning's blocks and screens do with the answer of a server action that can be refused.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { CommunicationFailure, caught, logError, type Outcome, trace, UserException } from '#app/platform';
import { readAgain } from '#app/platform/blocks/readAgain';
import { showError } from '#app/platform/screens/messages';
import { visit } from '#app/platform/screens/navigation';

/** Runs a handler whose user exceptions end here, as a message; any other failure travels on. */
export async function showingRefusal(handler: string, run: () => Promise<unknown>): Promise<void> {
  try {
    await run();
  } catch (error) {
    const failure = caught(error);
    trace(handler, failure.name);
    if (!(failure instanceof UserException)) throw failure;
    logError(handler, failure.name);
    showError(failure.message);
  }
}

const ErrorReadingNotification = 'Planning_MCW.ErrorReadingNotification';

/**
 * After every fetch of an item: marks its notifications read, and tells the host unless the server refuses that: what
 * the host offers does not depend on a mark that got lost. Call the host's handler itself, not with `raise`: its badge
 * follows also when the user has left the item by then. The list that shows instead was asked for too early, and still
 * has the item as new.
 */
export const markRead = (handler: string, mark: () => Promise<Outcome>, tell: () => unknown): Promise<void> =>
  showingRefusal(handler, async () => {
    const { number } = visit;
    try {
      mustBeAccepted(await mark(), ErrorReadingNotification);
    } catch (error) {
      if (error instanceof CommunicationFailure) await tell();
      throw error;
    }
    await tell();
    if (visit.number !== number) readAgain();
  });
