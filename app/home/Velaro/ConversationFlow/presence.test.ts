/*
 * Tests the presence polling with fake timers, a mocked server action and a switch for whether the
 * app is in front.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CommunicationFailure } from '#app/platform';
import { usePresence } from './presence';
import { GetUserStatus } from './serverActions';

/**
 * Mock factories are lifted above the imports, so the object they share has to be hoisted too.
 */
const app = vi.hoisted(() => ({ isInFront: true }));
vi.mock('../constants', () => ({ CheckAppInForeground: () => app.isInFront }));
vi.mock('./serverActions', () => ({ GetUserStatus: vi.fn() }));
const asked = vi.mocked(GetUserStatus);

beforeEach(() => {
  vi.useFakeTimers();
  app.isInFront = true;
  asked.mockReset().mockResolvedValue({ IsOnline: true, OutOfOffice_Text: 'Op vakantie', PhoneNumber: '' });
});
afterEach(() => void vi.useRealTimers());
const watching = (isOfTwo: boolean) =>
  usePresence({
    LocalConversationId: 7,
    isOneOnOne: () => isOfTwo,
    later: (handler, wait) => setTimeout(handler, wait),
  });
/**
 * The async variant also lets the promises started by the timers settle before the expectations
 * run.
 */
const halfMinute = () => vi.advanceTimersByTimeAsync(30_000);

test('the partner is asked for every half minute, by one timer, and only while the app is in front', async () => {
  const { presence, Screen_UserStatusPolling_Init: begin } = watching(true);
  // Two starts at the same time must still leave a single timer.
  await Promise.all([begin(), begin()]);
  // Clearing forgets the calls made so far but keeps the default answer; only the next request
  // fails.
  asked.mockClear().mockRejectedValueOnce(new CommunicationFailure());
  await halfMinute();
  expect(presence).toMatchObject({ IsUserStatusOnline: false, OutOfOfficeText: 'Op vakantie' });
  await halfMinute();
  expect(presence.IsUserStatusOnline).toBe(true);
  app.isInFront = false;
  await halfMinute();
  // Two calls since the clearing: the failed one and the answered one. The third half minute adds
  // none, yet sets the status to offline.
  expect([presence.IsUserStatusOnline, asked.mock.calls.length]).toEqual([false, 2]);
});

test('a group asks nothing', async () => {
  await watching(false).Screen_UserStatusPolling_Init();
  await halfMinute();
  expect(asked).not.toHaveBeenCalled();
});
