import {
  addDays,
  type DateOnly,
  type DateTime,
  joinDateTime,
  makeDate,
  partsOf,
  toDate,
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

const dutchClock = new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'Europe/Amsterdam',
  dateStyle: 'short',
  timeStyle: 'medium',
});

/** The moment whose local reading is what the clock shows in the Netherlands at the given one. */
export function Date_ConvertDateToNL(DateTime: DateTime): DateTime {
  const [date, time] = dutchClock.format(toDate(DateTime)).split(' ');
  return joinDateTime(date, time);
}
