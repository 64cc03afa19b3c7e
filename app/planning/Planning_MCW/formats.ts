// How the planning writes dates, times and descriptions. The server writes its texts with the same.
import {
  Age_GetByBirthDate,
  Date_GetMonthNameByNumber,
  dutchDateOf,
  dutchTimeOf,
  Format_DayOfWeekAbreviation,
} from '#app/libraries/DOvuri_Lib/dates';
import { type DateOnly, type DateTime, partsOf } from '#app/platform';
import { CONST_GetEmptyDescription, CONST_GetUnderAge } from './constants';

/** "Di 03-04-2018" */
export const Format_Date = (date: DateOnly): string =>
  `${Format_DayOfWeekAbreviation(date)} ${date.split('-').reverse().join('-')}`;

/** The same for the day on which a moment falls in the stores. */
export const formatDayOf = (moment: DateTime): string => Format_Date(dutchDateOf(moment));

/** The date of a whole day. It began at a midnight, which older phones abroad take some hours earlier or later. */
export const dayBegunAt = (midnight: DateTime): DateOnly =>
  dutchDateOf(new Date(Date.parse(midnight) + 12 * 3_600_000).toISOString());

export const Format_Hours = (Time: DateTime): string => dutchTimeOf(Time).slice(0, 5);

export const Format_Description = (Description: string): string => Description || CONST_GetEmptyDescription();

export const User_IsUnderAge = (BirthDate: DateOnly): boolean =>
  Age_GetByBirthDate(BirthDate) < CONST_GetUnderAge();

/** "2 januari" */
export function formatDayAndMonth(date: DateOnly): string {
  const [, month, day] = partsOf(date);
  return `${day} ${Date_GetMonthNameByNumber(month)}`;
}

/** "9 t/m 11 januari" or "29 december t/m 2 januari" */
export function formatDays(first: DateOnly, last: DateOnly, word = 't/m'): string {
  const isOneMonth = first.slice(0, 7) === last.slice(0, 7);
  return `${isOneMonth ? partsOf(first)[2] : formatDayAndMonth(first)} ${word} ${formatDayAndMonth(last)}`;
}
