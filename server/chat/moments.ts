import { type DateTime, nullDateTime } from '#app/platform';
import { transaction, type Within } from '../core/database';

let last = 0;
/** Now, but no moment twice: of two things the later one has the greater text. */
export function moment(): DateTime {
  last = Math.max(Date.now(), last + 1);
  return new Date(last).toISOString();
}

/** Where a sync begins: at the server's own moment, or some minutes before, since the clocks of phones differ. */
export function reachBack(since: DateTime, isServerMoment = false): DateTime {
  if (isServerMoment) return since;
  return since <= nullDateTime ? nullDateTime : new Date(Date.parse(since) - 5 * 60_000).toISOString();
}

/** What is read belongs together, and to the moment that stands beside it. */
export const asOfNow = <T extends object>(read: (within: Within) => Promise<T>) =>
  transaction(async (within) => ({ ...(await read(within)), AnsweredOn: moment() }));
