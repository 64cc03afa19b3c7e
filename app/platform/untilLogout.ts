// What was asked for in a session ends with it: nobody may act on it any more, or write it into the emptied store.
import { SystemFailure } from './failures';

/** The user who asked has signed out. */
export class DroppedAnswer extends SystemFailure {
  override name = 'DroppedAnswer';
}

let session = 0;
/** From now on whatever is under way ends with a `DroppedAnswer`. */
export const endSession = (): void => void session++;

/**
 * For what may take until after a logout, and for work with waits of its own: that looks after each of them whether it
 * must go on. Calls, turns and the store do this already.
 */
export async function untilLogout<T>(work: (mustGoOn: () => void) => Promise<T>): Promise<T> {
  const mine = session;
  const mustGoOn = () => {
    if (mine !== session) throw new DroppedAnswer('signed out meanwhile');
  };
  try {
    return await work(mustGoOn);
  } finally {
    mustGoOn(); // also in the place of a failure: nobody is left to hear it
  }
}
