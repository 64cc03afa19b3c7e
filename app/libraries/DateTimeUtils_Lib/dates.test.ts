/*
 * Checks the date calculations against fixed calendar days: bounds of months, quarters and years,
 * counts of days, differences in years and the shift to UTC. The time zone is pinned for the whole
 * file, because the UTC results depend on the local clock.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { joinDateTime } from '#app/platform';
import * as dates from './dates';

beforeAll(() => void vi.stubEnv('TZ', 'Europe/Amsterdam'));
afterAll(() => void vi.unstubAllEnvs());

const { Month_Start, Month_End, Quarter_Start, Quarter_End, Year_Start, Year_End } = dates;
// A date that already is the bound must come back unchanged. For December, `Month_End` asks for
// day 0 of month 13, which has to give 31 December.
test.each([
  [Month_End, '2024-02-11', '2024-02-29'],
  [Month_End, '2023-02-11', '2023-02-28'],
  [Month_End, '2023-12-31', '2023-12-31'],
  [Quarter_Start, '2024-05-15', '2024-04-01'],
  [Quarter_End, '2024-10-01', '2024-12-31'],
  [Quarter_End, '2024-06-30', '2024-06-30'],
  [Year_End, '2024-03-01', '2024-12-31'],
  [Month_Start, '1900-01-01', '1900-01-01'],
  [Quarter_Start, '1900-01-01', '1900-01-01'],
  [Year_Start, '1900-01-01', '1900-01-01'],
])('%o of %s is %s', (bound, date, expected) => expect(bound(date)).toBe(expected));

// 5 January 2024 is a Friday, so up to Monday the 8th there are two working days and two weekend
// days. In the backward range the loop never starts, hence 0 for both.
test.each([
  ['a weekend with its neighbours', '2024-01-05', '2024-01-08', 2, 2],
  ['a month', '2024-06-01', '2024-06-30', 20, 10],
  ['the weekend on which the clock changes', '2024-03-30', '2024-04-01', 1, 2],
  ['a Wednesday', '2024-01-03', '2024-01-03', 1, 0],
  ['a Sunday', '2024-01-07', '2024-01-07', 0, 1],
  ['a backward range', '2024-01-08', '2024-01-05', 0, 0],
])('working days and weekend days of %s', (_case, MinDate, MaxDate, working, weekend) => {
  expect(dates.Days_DateDiffBusinessDays({ MinDate, MaxDate })).toBe(working);
  expect(dates.Days_DateDiffWeekendsDays({ MinDate, MaxDate })).toBe(weekend);
});

test('years differ by the calendar, weekdays count from Sunday', () => {
  // One day apart, yet 1, because only the year numbers are subtracted.
  expect(dates.Year_DateDiff({ Date1: '2023-12-31', Date2: '2024-01-01' })).toBe(1);
  expect(dates.Year_DateDiff({ Date1: '2024-01-01', Date2: '2023-12-31' })).toBe(-1);
  expect(dates.Week_GetWeekDayByDate('1900-01-01')).toBe(1);
  expect(dates.Week_GetWeekDayByDate('2023-12-31')).toBe(0);
});

// Amsterdam is one hour ahead of UTC in January and two in July.
test.each([
  ['2024-01-15', '13:00:00'],
  ['2024-07-01', '12:00:00'],
])('14:00 on %s reads as %s in UTC', (day, expected) => {
  expect(dates.DateTime_GetUTC(joinDateTime(day, '14:00:00'))).toBe(joinDateTime(day, expected));
});
