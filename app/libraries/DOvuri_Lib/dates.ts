import {
  addDays,
  type DateOnly,
  type DateTime,
  isNullDateTime,
  joinDateTime,
  makeDate,
  now,
  nullDate,
  nullDateTime,
  nullTime,
  partsOf,
  type TimeOnly,
  today,
  weekdayOf,
} from '#app/platform';
import { DayOfWeek, Month } from './staticLists';

/** Monday is 0. */
const daysIntoWeek = (date: DateOnly) => (weekdayOf(date) + 6) % 7;

/** The ISO week of a date, with the year that the week belongs to: that of its Thursday. */
export function weekOf(date: DateOnly): { week: number; year: number } {
  const thursday = addDays(date, 3 - daysIntoWeek(date));
  const [year] = partsOf(thursday);
  const days = (Date.parse(thursday) - Date.parse(makeDate(year, 1, 1))) / 86_400_000;
  return { week: Math.floor(days / 7) + 1, year };
}

export const Date_GetCurrentWeek = (): number => weekOf(today()).week;

/** "mei" for 5. */
export const Date_GetMonthNameByNumber = (MonthId: number): string => Month.row(MonthId)?.Label ?? '';

/** "5 mei 2024" */
export function Format_DateDayMonthNameYear(Date: DateOnly): string {
  const [year, month, day] = partsOf(Date);
  return `${day} ${Date_GetMonthNameByNumber(month)} ${year}`;
}

/** "Ma" to "Zo" */
export const Format_DayOfWeekAbreviation = (Date: DateOnly): string =>
  DayOfWeek.rows[daysIntoWeek(Date)].Abbreviation;

/** Completed years: somebody born on 29 February grows older on 1 March. */
export function Age_GetByBirthDate(BirthDate: DateOnly): number {
  const years = partsOf(today())[0] - partsOf(BirthDate)[0];
  return today().slice(5) < BirthDate.slice(5) ? years - 1 : years;
}

const halfDay = 12 * 3_600_000;
const dutchClock = new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'Europe/Amsterdam',
  dateStyle: 'short',
  timeStyle: 'medium',
});

// Shifts, leave and the periods of posts go by the clock in the stores, wherever the phone is. On the server these do
// what `dateOf`, `timeOf` and `joinDateTime` do.

function readDutch(moment: DateTime): [DateOnly, TimeOnly] {
  if (isNullDateTime(moment)) return [nullDate, nullTime];
  // the year 20 has four digits too: somebody is typing 2026
  return dutchClock.format(new Date(moment)).padStart(19, '0').split(' ') as [DateOnly, TimeOnly];
}
export const dutchDateOf = (moment: DateTime): DateOnly => readDutch(moment)[0];
export const dutchTimeOf = (moment: DateTime): TimeOnly => readDutch(moment)[1];
export const dutchToday = (): DateOnly => dutchDateOf(now());

/** The moment at which the clock in the stores shows this; of an hour that it shows twice, the first. */
export function joinDutchDateTime(date: DateOnly, time: TimeOnly): DateTime {
  if (date === nullDate && time === nullTime) return nullDateTime;
  const wanted = Date.parse(`${date}T${time}Z`);
  const momentOf = (milliseconds: number) => new Date(milliseconds).toISOString();
  const shownAt = (milliseconds: number) => Date.parse(`${readDutch(momentOf(milliseconds)).join('T')}Z`);
  // the clock may change on that day: it is read half a day earlier, and half a day later
  const [before, after] = [wanted - halfDay, wanted + halfDay].map((near) => wanted + near - shownAt(near));
  const isAfter = shownAt(before) !== wanted && shownAt(after) === wanted;
  return momentOf(isAfter ? after : before);
}

/** The moment whose local reading is what the clock shows in the Netherlands at the given one. */
export const Date_ConvertDateToNL = (DateTime: DateTime): DateTime => joinDateTime(...readDutch(DateTime));
