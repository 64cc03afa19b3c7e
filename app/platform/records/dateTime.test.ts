import { expect, test } from 'vitest';
import { dateOf, joinDateTime, nullDate, timeOf } from './dateTime';

test.each([
  ['2026-12-24', '09:40:00'],
  [nullDate, '09:40:00'], // the time was chosen first
  ['0002-12-24', '09:40:00'], // somebody is typing 2026
])('%s and %s come apart as they were joined', (date, time) => {
  const joined = joinDateTime(date, time);
  expect([dateOf(joined), timeOf(joined)]).toEqual([date, time]);
});
