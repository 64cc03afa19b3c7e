// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { signInBrowser } from './inBrowser';

const window = { closed: false };
vi.mock('@azure/msal-browser', async (original) => ({
  ...(await original<typeof import('@azure/msal-browser')>()),
  PublicClientApplication: class {
    initialize = async () => {};
    loginPopup = () => new Promise(() => {});
    removeEventCallback = () => {};
    addEventCallback(tell: (event: object) => void) {
      tell({ payload: { popupWindow: window } });
      return 'listening';
    }
  },
}));
vi.mock('./settings', () => ({ signInSettings: async () => ({}) }));
afterEach(() => void vi.useRealTimers());

test('a sign-in ends when its window is closed, not when the directory only shuts itself off', async () => {
  await signInBrowser.initialise({
    authorities: [{ authorityUrl: 'https://own/vora', default: true }],
    scopes: [],
  });
  vi.useFakeTimers();
  const isBack = vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  const ended = vi.fn();
  void signInBrowser.interactive().then(({ error }) => ended(error.ErrorCode));
  window.closed = true;
  await vi.advanceTimersByTimeAsync(600_000);
  expect(ended).not.toHaveBeenCalled();
  isBack.mockReturnValue(true);
  await vi.advanceTimersByTimeAsync(2000);
  expect(ended).toHaveBeenCalledWith('CANCELLED');
});
