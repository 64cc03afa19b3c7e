// Date-times are texts in UTC ("2026-12-26T09:40:00.000Z"), dates "2026-12-26" and times "09:40:00" are
// local wall clock. Texts compare, copy, travel and store as they are; `toDate` and `fromDate` do the rest.

export type DateTime = string;
export type DateOnly = string;
export type TimeOnly = string;

export const nullDateTime: DateTime = '1900-01-01T00:00:00.000Z';
export const nullDate: DateOnly = '1900-01-01';
export const nullTime: TimeOnly = '00:00:00';

const two = (n: number) => String(n).padStart(2, '0');

/** The instant as a Date; the null date is 1 January 1900 local time wherever the phone is. */
export function toDate(value: DateTime): Date {
  return !value || value === nullDateTime ? new Date(1900, 0, 1) : new Date(value);
}

export function fromDate(date: Date): DateTime {
  return date.getTime() === new Date(1900, 0, 1).getTime() ? nullDateTime : date.toISOString();
}

export const now = (): DateTime => new Date().toISOString();

/** Texts compare as instants do. */
export const laterOf = (a: DateTime, b: DateTime): DateTime => [a, b].sort()[1];

export const isNullDateTime = (value: DateTime): boolean => !value || value === nullDateTime;

export function dateOf(value: DateTime): DateOnly {
  const d = toDate(value);
  return `${String(d.getFullYear()).padStart(4, '0')}-${two(d.getMonth() + 1)}-${two(d.getDate())}`;
}

export function timeOf(value: DateTime): TimeOnly {
  const d = toDate(value);
  return `${two(d.getHours())}:${two(d.getMinutes())}:${two(d.getSeconds())}`;
}

/** Joins a local date and a local time into the instant they name. */
export function joinDateTime(date: DateOnly, time: TimeOnly): DateTime {
  const [y, m, d] = date.split('-').map(Number);
  const [h, min, s] = time.split(':').map(Number);
  const joined = new Date(2000, 0, 1, h, min, s || 0);
  joined.setFullYear(y, m - 1, d); // takes the year 20 as it is: somebody is typing 2026
  return fromDate(joined);
}

export const today = (): DateOnly => dateOf(now());
export const timeNow = (): TimeOnly => timeOf(now());

/** Year, month and day as numbers. */
export const partsOf = (date: DateOnly) => date.split('-').map(Number) as [number, number, number];

/** The date of these numbers. Days and months beyond an end run on: day 0 is the last of the month before. */
export function makeDate(year: number, month: number, day: number): DateOnly {
  const d = new Date(0);
  d.setUTCFullYear(year, month - 1, day);
  return d.toISOString().slice(0, 10);
}

/** Counts on the calendar, so that the nights on which the clock changes make no difference. */
export function addDays(date: DateOnly, days: number): DateOnly {
  const [year, month, day] = partsOf(date);
  return makeDate(year, month, day + days);
}

/** 0 is Sunday, 6 is Saturday. */
export const weekdayOf = (date: DateOnly): number => new Date(date).getUTCDay();

/** Local text by pattern: yyyy, MM, dd, HH, mm, ss. */
export function formatDateTime(value: DateTime | Date, pattern: string): string {
  const d = value instanceof Date ? value : toDate(value);
  const parts: Record<string, string> = {
    yyyy: String(d.getFullYear()).padStart(4, '0'),
    MM: two(d.getMonth() + 1),
    dd: two(d.getDate()),
    HH: two(d.getHours()),
    mm: two(d.getMinutes()),
    ss: two(d.getSeconds()),
  };
  return pattern.replace(/yyyy|MM|dd|HH|mm|ss/g, (part) => parts[part]);
}
