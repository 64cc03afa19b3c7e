/*
 * Checks the names of moments and the date picker's labels against a fake clock and a chosen time
 * zone. Message dates compare with the day in view, which `followDay` brings up to date; planned
 * dates go by the day in the Netherlands, whatever the zone of the phone. Tests that move the
 * clock by hand therefore call `followDay` before they read a computed text again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { computed } from 'vue';
import { nullDateTime } from '#app/platform';
import { followDay, isAhead } from '#app/platform/blocks/day';
import { AdvancedFormat_DatePickerInDutch, Format_MessageDateTime, Format_PlannedDateTime } from './dates';

const zone = process.env.TZ;
beforeEach(() => {
  process.env.TZ = 'Europe/Amsterdam';
  vi.useFakeTimers();
});
afterEach(() => {
  process.env.TZ = zone;
  vi.useRealTimers();
});

// Amsterdam is two hours ahead of UTC in June, so 22:00 UTC on the 8th is midnight at the start of
// the 9th: yesterday, seen from the 10th.
test.each([
  ['today', '2026-06-10T12:05:00.000Z', 'Vandaag 14:05'],
  ['yesterday at midnight', '2026-06-08T22:00:00.000Z', 'Gisteren 00:00'],
  ['the day before that', '2026-06-08T07:05:00.000Z', '08-06-2026 09:05'],
  ['the null date', nullDateTime, '01-01-1900 00:00'],
])('%s is shown in Dutch', (_case, moment, shown) => {
  vi.setSystemTime('2026-06-10T13:00:00.000Z');
  expect(Format_MessageDateTime(moment)).toBe(shown);
});

test('yesterday is the day before, also after a day of 25 hours', () => {
  // It is 23:30 on the day that the clock went back. Going back 24 hours would give 00:30 on the
  // same date, so yesterday has to be reckoned in dates.
  vi.setSystemTime('2026-10-25T22:30:00.000Z');
  expect(Format_MessageDateTime('2026-10-24T18:00:00.000Z')).toBe('Gisteren 20:00');
});

test('what is planned for tonight in the stores is not yesterday to a phone where the next day has begun', () => {
  process.env.TZ = 'Pacific/Auckland';
  // In Auckland it is already 02:00 on the 29th, in Amsterdam 14:00 on the 28th.
  vi.setSystemTime('2026-12-28T13:00:00.000Z');
  expect(Format_PlannedDateTime('2026-12-28T22:00:00.000Z')).toBe('Vandaag 23:00');
});

test('a view that stays open past midnight, or until the next return, names the day anew', () => {
  vi.setSystemTime('2026-06-10T20:00:00.000Z');
  followDay();
  const shown = computed(() => Format_MessageDateTime('2026-06-10T12:05:00.000Z'));
  expect(shown.value).toBe('Vandaag 14:05');
  // From 22:00 to exactly midnight in Amsterdam; the timers that run on the way renew the day
  // without a call.
  vi.advanceTimersByTime(2 * 3_600_000);
  expect(shown.value).toBe('Gisteren 14:05');
  // Moves the clock without running timers, so only `followDay` can bring the new day.
  vi.setSystemTime('2026-06-12T06:00:00.000Z');
  followDay();
  expect(shown.value).toBe('10-06-2026 14:05');
});

test('what a view says until a moment is gone at the first return after it', () => {
  vi.setSystemTime('2026-06-10T08:00:00.000Z');
  followDay();
  const waits = computed(() => isAhead('2026-06-10T12:00:00.000Z'));
  expect(waits.value).toBe(true);
  vi.setSystemTime('2026-06-10T12:01:00.000Z');
  followDay();
  expect(waits.value).toBe(false);
});

test('the date picker gets its labels in its own notation', () => {
  const format = AdvancedFormat_DatePickerInDutch();
  const lines = format.split('\r\n');
  expect(lines).toHaveLength(7);
  expect(lines[1]).toBe("    previousMonth : 'Vorige maand',");
  // The labels are written as a JavaScript object literal and not as JSON, so evaluating them
  // shows that the notation holds.
  const { i18n } = new Function(`return ${format}`)();
  expect(Object.keys(i18n)).toEqual(['previousMonth', 'nextMonth', 'months', 'weekdays', 'weekdaysShort']);
  expect([i18n.months.length, i18n.weekdays[0], i18n.weekdaysShort[6]]).toEqual([12, 'Zondag', 'Za']);
});
