// Who did something in the demonstration and when, and the days that it was about.
import { addDays, type DateTime, dateOf, joinDateTime, today } from '#app/platform';
import { demoStores } from './demo';

const hour = 3_600_000;

/**
 * About so many hours ago. Nobody writes to colleagues at night, so each day is pressed into the hours in which the
 * stores are staffed; the order stays.
 */
export function ago(hours: number): DateTime {
  const present = Date.now();
  const moment = present - hours * hour;
  const day = dateOf(new Date(moment).toISOString());
  const at = (time: string, date = day) => Date.parse(joinDateTime(date, time));
  const [begin, end] = [at('00:00'), Math.min(present, at('00:00', addDays(day, 1)))];
  const [opens, closes] = [at('08:00'), Math.min(present, at('21:00'))];
  if (moment > present || closes - opens < hour) return new Date(moment).toISOString();
  return new Date(opens + ((moment - begin) / (end - begin)) * (closes - opens)).toISOString();
}

export const by = (userId: number, hoursAgo: number, storeId = demoStores.utrecht) => ({
  userId,
  storeId,
  at: ago(hoursAgo),
});

/** So many days from today, between two times. */
export const on = (days: number, from = '00:00', until = '00:00') => {
  const date = addDays(today(), days);
  return { StartDateTime: joinDateTime(date, from), EndDateTime: joinDateTime(date, until) };
};
