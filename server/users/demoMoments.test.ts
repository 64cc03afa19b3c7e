/*
 * Checks `ago` at four set clock times, with 400 moments from 100 hours back up to a quarter of an
 * hour back.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { dateOf, joinDateTime, now, timeOf, today } from '#app/platform';
import { ago } from './demoMoments';

afterEach(() => vi.useRealTimers());

test.each([
  ['2027-01-01', '00:05'],
  ['2026-12-31', '08:30'],
  ['2027-03-28', '22:45'],
  ['2026-10-26', '14:00'],
])('made on %s at %s, the past keeps its order and no former day has anything at night', (date, time) => {
  vi.setSystemTime(joinDateTime(date, time));
  const moments = Array.from({ length: 400 }, (_, i) => ago((400 - i) / 4));
  // The set drops duplicates, so two moments pressed into the same instant fail here too.
  expect([...new Set([...moments, now()])].sort()).toEqual([...moments, now()]);
  const times = moments.filter((moment) => dateOf(moment) < today()).map(timeOf);
  expect(times.filter((one) => one < '08:00' || one > '21:00')).toEqual([]);
});
