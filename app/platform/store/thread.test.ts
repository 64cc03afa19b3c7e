import { expect, test, vi } from 'vitest';

vi.mock('./onePage', () => ({ ourTurn: () => new Promise((turn) => setTimeout(turn, 90_000)) }));

test.each([
  ['on a first visit it fails', false, false, 1],
  ['a slow line, which still answers, is waited for', false, true, 0],
  ['an ordinary start waits', true, false, 0],
])('an engine that does not come within a minute of our turn: %s', async (_, hasStore, answers, failures) => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', async () => answers || new Promise(() => {}));
  vi.stubGlobal('navigator', {
    storage: { getDirectory: async () => ({ getDirectoryHandle: async () => hasStore || Promise.reject() }) },
  });
  vi.stubGlobal(
    'Worker',
    class {
      postMessage() {}
    },
  );
  vi.resetModules();
  const { open } = await import('./thread');
  const failed = vi.fn();
  open().catch(failed);
  await vi.advanceTimersByTimeAsync(140_000);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(failed).toHaveBeenCalledTimes(failures);
});
