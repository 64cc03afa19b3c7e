/*
 * Pins the calendar rules of the dates module to fixed dates, clocks and time zones. Tests that
 * depend on today or on the phone's zone set these before they call a function, because both are
 * read at the moment of the call. The hooks give every test a fake clock and afterwards restore
 * the real clock and the environment.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addDays, dateOf, joinDateTime, nullDate, timeOf } from '#app/platform';
import * as dates from './dates';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});
/**
 * Half past midnight on the local clock: east of Greenwich a date read in UTC would still be
 * yesterday's.
 */
const at = (year: number, month: number, day: number) =>
  vi.setSystemTime(new Date(year, month - 1, day, 0, 30));

// 1 January 2021 is a Friday; its Thursday, 31 December 2020, lies 365 days into 2020, and
// floor(365 / 7) + 1 gives 53.
test.each([
  [2021, 1, 1, 53],
  [2024, 12, 30, 1],
  [2023, 1, 1, 52],
  [2023, 1, 2, 1],
  [2020, 12, 31, 53],
  [2024, 7, 1, 27],
])('%i-%i-%i lies in week %i', (year, month, day, week) => {
  at(year, month, day);
  expect(dates.Date_GetCurrentWeek()).toBe(week);
});

test('dates read in Dutch', () => {
  expect(dates.Format_DateDayMonthNameYear('2024-05-05')).toBe('5 mei 2024');
  expect(['2024-01-01', '2023-12-31'].map(dates.Format_DayOfWeekAbreviation)).toEqual(['Ma', 'Zo']);
});

test.each([
  ['2008-06-15', 15],
  ['2008-06-14', 16],
  ['2008-02-29', 16],
])('on 14 June 2024 somebody born on %s is %i', (born, age) => {
  at(2024, 6, 14);
  expect(dates.Age_GetByBirthDate(born)).toBe(age);
});

// Noon in New York in July is 16:00 UTC, which is 18:00 in Amsterdam.
test('a phone abroad shows the Dutch clock', () => {
  vi.stubEnv('TZ', 'America/New_York');
  const noon = joinDateTime('2024-07-01', '12:00:00');
  expect(dates.Date_ConvertDateToNL(noon)).toBe(joinDateTime('2024-07-01', '18:00:00'));
});

test('the clock in the stores reads as a Dutch phone does, also in the nights on which it changes', () => {
  vi.stubEnv('TZ', 'Europe/Amsterdam');
  // The day before, the day of and the day after each change of the clock in 2026 and 2027.
  const days = ['2026-03-28', '2026-10-24', '2027-03-27', '2027-10-30'].flatMap((day) =>
    [0, 1, 2].map((later) => addDays(day, later)),
  );
  for (const date of [...days, nullDate, '0020-12-24'])
    for (const time of ['00:00:00', '01:59:00', '02:00:00', '02:30:00', '03:00:00', '12:00:00', '23:59:00']) {
      const moment = joinDateTime(date, time);
      // On 29 March 2026 the clock skips 02:30, and on 25 October it shows it twice; in both cases
      // the choice must equal that of a phone on Dutch time.
      expect(dates.joinDutchDateTime(date, time), `${date} ${time}`).toBe(moment);
      // Compared with the reading of the moment, not with the input: the skipped 02:30 reads back
      // as 03:30.
      expect([dates.dutchDateOf(moment), dates.dutchTimeOf(moment)]).toEqual([
        dateOf(moment),
        timeOf(moment),
      ]);
    }
});
