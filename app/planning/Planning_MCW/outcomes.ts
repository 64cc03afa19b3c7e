// What the planning's blocks and screens do with the answer of a server action that can be refused.
import { askAgain, mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { CommunicationFailure, caught, logError, type Outcome, trace, UserException } from '#app/platform';
import type { useBlock } from '#app/platform/blocks/blocks';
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

/**
 * Takes a step that the server takes only once. One that failed may have been taken all the same, and only its answer
 * got lost: the screen then shows that.
 */
export async function orLookAgain<T>(step: () => Promise<T>): Promise<T> {
  try {
    return await step();
  } catch (error) {
    if (error instanceof CommunicationFailure) readAgain();
    throw error;
  }
}

const ErrorReadingNotification = 'Planning_MCW.ErrorReadingNotification';

/**
 * After every fetch of an item: marks its notifications read, and tells the host unless the server refuses that. What
 * the host offers waits for no slow mark, and one that got lost is made again without a word: the item itself is whole.
 * Call the host's handler itself, not with `raise`: its badge follows also when the user has left the item by then. The
 * list that shows instead was asked for too early, and still has the item as new.
 */
export function markRead(
  handler: string,
  later: ReturnType<typeof useBlock>['later'],
  mark: () => Promise<Outcome>,
  tell: () => unknown,
): Promise<void> {
  const telling = later(tell, 500);
  const ask = () =>
    showingRefusal(handler, async () => {
      const { number } = visit;
      const answer = await mark();
      clearTimeout(telling);
      mustBeAccepted(answer, ErrorReadingNotification);
      await tell();
      if (visit.number !== number) readAgain();
    });
  return ask().catch(askAgain(later, ask));
}
