// Pure calculations with dates; date-times are read on the phone's own clock.
import {
  addDays,
  type DateOnly,
  type DateTime,
  fromDate,
  makeDate,
  partsOf,
  toDate,
  weekdayOf,
} from '#app/platform';

interface TwoDates {
  Date1: DateOnly;
  Date2: DateOnly;
}
interface Range {
  MinDate: DateOnly;
  MaxDate: DateOnly;
}

export const Date_Max = ({ Date1, Date2 }: TwoDates): DateOnly => (Date2 > Date1 ? Date2 : Date1);
export const Date_Min = ({ Date1, Date2 }: TwoDates): DateOnly => (Date1 > Date2 ? Date2 : Date1);

/** Seconds since 1970, rounded. */
export const DateTime_GetUnix = (): number => Math.round(Date.now() / 1000);

/** The moment whose local reading is the UTC reading of the given one. */
export function DateTime_GetUTC(DateTime: DateTime): DateTime {
  const d = toDate(DateTime);
  return fromDate(
    new Date(
      d.getUTCFullYear(),
      d.getUTCMonth(),
      d.getUTCDate(),
      d.getUTCHours(),
      d.getUTCMinutes(),
      d.getUTCSeconds(),
      d.getUTCMilliseconds(),
    ),
  );
}

const isWeekend = (date: DateOnly) => weekdayOf(date) % 6 === 0;

/** Both ends count; a range that runs backwards has no days. */
function countDays({ MinDate, MaxDate }: Range, counts: (date: DateOnly) => boolean): number {
  let days = 0;
  for (let date = MinDate; date <= MaxDate; date = addDays(date, 1)) if (counts(date)) days++;
  return days;
}

/** Monday to Friday; holidays count too. */
export const Days_DateDiffBusinessDays = (range: Range): number =>
  countDays(range, (date) => !isWeekend(date));
export const Days_DateDiffWeekendsDays = (range: Range): number => countDays(range, isWeekend);

/** 0 is Sunday, 6 is Saturday. */
export const Week_GetWeekDayByDate = (Date: DateOnly): number => weekdayOf(Date);

export function Month_Start(Date: DateOnly): DateOnly {
  const [year, month] = partsOf(Date);
  return makeDate(year, month, 1);
}
export function Month_End(Date: DateOnly): DateOnly {
  const [year, month] = partsOf(Date);
  return makeDate(year, month + 1, 0);
}

const firstMonthOfQuarter = (month: number) => 3 * Math.trunc((month - 1) / 3) + 1;
export function Quarter_Start(Date: DateOnly): DateOnly {
  const [year, month] = partsOf(Date);
  return makeDate(year, firstMonthOfQuarter(month), 1);
}
export function Quarter_End(Date: DateOnly): DateOnly {
  const [year, month] = partsOf(Date);
  return makeDate(year, firstMonthOfQuarter(month) + 3, 0);
}

export const Year_Start = (Date: DateOnly): DateOnly => makeDate(partsOf(Date)[0], 1, 1);
export const Year_End = (Date: DateOnly): DateOnly => makeDate(partsOf(Date)[0], 12, 31);

/** Calendar years between the two: from 31 December to the next day is 1. */
export const Year_DateDiff = ({ Date1, Date2 }: TwoDates): number => partsOf(Date2)[0] - partsOf(Date1)[0];
