// The phone's clock may be minutes or hours off. What the server has dated is compared with the server's own clock.
import type { DateTime } from '../records/dateTime';

/** How far the server's clock is ahead of the phone's, in milliseconds. */
let lead = 0;

/** With every answer: its date, which has whole seconds. All that the answer tells of lies before that second's end. */
export function hearServerClock(date: string): void {
  const heard = Date.parse(date) + 1000 - Date.now();
  // an answer that was long on its way says less than an earlier one, unless the phone's clock was set meanwhile
  if (heard > lead || heard < lead - 60_000) lead = heard;
}

/** The present moment by the server's clock; by the phone's until the server has answered. */
export const serverNow = (): DateTime => new Date(Date.now() + lead).toISOString();
