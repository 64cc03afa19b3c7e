// @vitest-environment happy-dom
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { signInBrowser } from './inBrowser';
import { returnMark } from './returnAddress';
import { withSignInWindow } from './window';

const window = { closed: false, close: vi.fn(), document };
const asked = vi.fn();
vi.mock('@azure/msal-browser', async (original) => ({
  ...(await original<typeof import('@azure/msal-browser')>()),
  PublicClientApplication: class {
    initialize = async () => {};
    loginPopup = (request: { popupWindowParent?: Window }) => {
      asked(request.popupWindowParent?.open());
      return new Promise(() => {});
    };
  },
}));
vi.mock('./settings', () => ({ signInSettings: async () => ({}) }));
beforeAll(async () => {
  await signInBrowser.initialise({
    authorities: [{ authorityUrl: 'https://own/vora', default: true }],
    scopes: [],
  });
});
afterEach(() => void vi.useRealTimers().restoreAllMocks());

test('a sign-in ends when its window is closed, not when the directory only shuts itself off', async () => {
  vi.useFakeTimers();
  const isBack = vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  vi.spyOn(globalThis, 'open').mockReturnValue(window as object as Window);
  const ended = vi.fn();
  void signInBrowser.interactive().then(({ error }) => ended(error.ErrorCode));
  await vi.advanceTimersByTimeAsync(0);
  window.closed = true;
  await vi.advanceTimersByTimeAsync(600_000);
  expect(ended).not.toHaveBeenCalled();
  isBack.mockReturnValue(true);
  localStorage.setItem(returnMark, 'over'); // what the library waits for may still be on its way
  await vi.advanceTimersByTimeAsync(600_000);
  expect(ended).not.toHaveBeenCalled();
  localStorage.removeItem(returnMark);
  await vi.advanceTimersByTimeAsync(2000);
  expect(ended).toHaveBeenCalledWith('CANCELLED');
});

test('a sign-in gets the window of the tap, and one that does not come to it closes the window', async () => {
  window.closed = false;
  const open = vi.spyOn(globalThis, 'open').mockReturnValue(window as object as Window);
  await withSignInWindow(async () => void signInBrowser.interactive());
  expect(asked).toHaveBeenLastCalledWith(window);
  expect(window.close).not.toHaveBeenCalled();
  await expect(withSignInWindow(() => Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  expect(window.close).toHaveBeenCalled();
  expect(open).toHaveBeenCalledTimes(2);
});
