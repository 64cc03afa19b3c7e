// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createApp } from 'vue';
import * as library from './signIn';
import { WB_CheckAzureADMSALSession } from './WB_CheckAzureADMSALSession';

vi.mock('./signIn');
const isExpired = vi.mocked(library.MSAL_IsExpired);
const signIn = vi.mocked(library.signIn);

const expires = (IsExpired: boolean) => isExpired.mockResolvedValue({ IsExpired, ExpirationDateTime: '' });
const outcome = { Success: false, IsCancelled: false, ErrorMessage: 'Kan niet inloggen', ErrorCode: '' };

let raised: unknown[][] = [];
function show() {
  const app = createApp(() => (
    <WB_CheckAzureADMSALSession
      LoginSucces={() => raised.push(['LoginSucces'])}
      LoginFailed={(...given) => raised.push(['LoginFailed', ...given])}
    />
  ));
  app.mount(document.createElement('div'));
  return () => app.unmount();
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
  raised = [];
  expires(true);
});
afterEach(() => vi.useRealTimers());

test.each([
  ['accepted', { ...outcome, Success: true }, [['LoginSucces']]],
  ['refused', outcome, [['LoginFailed', 'Kan niet inloggen', true]]],
  ['cancelled', { ...outcome, IsCancelled: true }, [['LoginFailed', 'Kan niet inloggen', false]]],
  ['without a connection', { ...outcome, ErrorCode: 'NETWORK' }, []],
])('an expired sign-in is renewed once: %s', async (_case, answer, events) => {
  signIn.mockResolvedValue(answer);
  const close = show();
  await vi.advanceTimersByTimeAsync(999);
  expect(signIn).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(signIn).toHaveBeenCalledTimes(1);
  expect(raised).toEqual(events);
  close();
});

test('a server that cannot answer signs nobody out', async () => {
  signIn.mockRejectedValue(new Error('time-out'));
  show();
  await vi.advanceTimersByTimeAsync(2000);
  expect(raised).toEqual([]);
});

test.each([
  ['before the check', 400, 0],
  ['before the renewal', 800, 1],
])('a block that has gone %s does no more', async (_case, after, checks) => {
  const close = show();
  await vi.advanceTimersByTimeAsync(after);
  close();
  await vi.advanceTimersByTimeAsync(2000);
  expect(isExpired).toHaveBeenCalledTimes(checks);
  expect(signIn).not.toHaveBeenCalled();
});

test('offline, or with a sign-in that still holds, nothing happens', async () => {
  expires(false);
  show();
  await vi.advanceTimersByTimeAsync(2000);
  window.dispatchEvent(new Event('offline'));
  expires(true);
  show();
  await vi.advanceTimersByTimeAsync(600);
  window.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(2000);
  expect(isExpired).toHaveBeenCalledTimes(1);
  expect(signIn).not.toHaveBeenCalled();
});
