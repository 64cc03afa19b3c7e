import { untilLogout } from './untilLogout';

const turns = new Map<string, Promise<unknown>>();

/**
 * One after the other: what comes later under the same key waits, and then finds what the earlier one did. What still
 * waits at a logout never begins.
 */
export const inTurn = <T>(key: string, run: () => Promise<T>): Promise<T> =>
  untilLogout((mustGoOn) =>
    alwaysInTurn(key, () => {
      mustGoOn();
      return run();
    }),
  );

/** The same for what a logout must not stop, such as its own steps. */
export async function alwaysInTurn<T>(key: string, run: () => Promise<T>): Promise<T> {
  const mine = Promise.resolve(turns.get(key))
    .catch(() => {})
    .then(run);
  turns.set(key, mine);
  try {
    return await mine;
  } finally {
    if (turns.get(key) === mine) turns.delete(key);
  }
}
