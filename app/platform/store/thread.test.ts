import { expect, test, vi } from 'vitest';

vi.mock('./onePage', () => ({ ourTurn: async () => {} }));

test.each([
  ['that stays away for a minute has stopped', {}, 1],
  ['that is there may wait as long as it likes', { result: true }, 0],
])('an engine may come in slowly; one %s', async (_case, last, failures) => {
  vi.useFakeTimers();
  const worker = { postMessage() {}, onmessage(_event: { data: object }) {} };
  vi.stubGlobal('navigator', {});
  vi.stubGlobal('Worker', function Worker() {
    return worker;
  });
  vi.resetModules();
  const { open } = await import('./thread');
  const failed = vi.fn();
  open().catch(failed);
  for (const part of [{}, {}, last]) {
    await vi.advanceTimersByTimeAsync(50_000);
    worker.onmessage({ data: { id: 0, ...part } });
  }
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(failed).toHaveBeenCalledTimes(failures);
});
