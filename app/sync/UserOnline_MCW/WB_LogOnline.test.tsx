// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { CommunicationFailure, SystemFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { forgetSession, readSession } from '#app/platform/calls/session';
import { logEntries } from '#app/platform/log';
import { LogOnline } from './logOnline';
import { WB_LogOnline } from './WB_LogOnline';

afterEach(() => void vi.useRealTimers());

const answer = (outputs: object) => async () => ({ status: 200, text: JSON.stringify({ outputs }) });

test('reports at once and then while the page is looked at, for as long as the screen stands', async () => {
  // The first transport serves only to give the session a user, without whom the block reports
  // nothing. The counted one replaces it afterwards, so reading the session is not counted.
  useTransport(answer({ UserId: 1 }));
  await readSession();
  const report = vi.fn(answer({}));
  useTransport(report);
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  // The fake clock has to run before the block is shown, because the block starts its interval
  // while it initializes.
  vi.useFakeTimers();
  const inputs = { Milliseconds: 30_000 };
  const block = showBlock(WB_LogOnline, { inputs });
  expect(report).toHaveBeenCalledTimes(1);
  // 60,000 ms hold two ticks of 30,000. Both find the page hidden, so the count stays at the 1 of
  // the start.
  vi.advanceTimersByTime(60_000);
  expect(report).toHaveBeenCalledTimes(1);
  visibility.mockReturnValue('visible');
  // Two more ticks, now with the page visible: 1 + 2 = 3.
  vi.advanceTimersByTime(60_000);
  expect(report).toHaveBeenCalledTimes(3);
  block.end();
  vi.advanceTimersByTime(60_000);
  expect(report).toHaveBeenCalledTimes(3);

  // Without a user even the report at the start is left out.
  forgetSession();
  showBlock(WB_LogOnline, { inputs }).end();
  expect(report).toHaveBeenCalledTimes(3);
});

test('a failed report bothers nobody, except a failure of the runtime itself', async () => {
  // Counts over the whole log, so the expected numbers add up from one failure to the next.
  const errors = () => logEntries().filter(({ kind }) => kind === 'error').length;
  const failing = (error: Error) => useTransport(() => Promise.reject(error));
  failing(new CommunicationFailure('no connection'));
  await LogOnline();
  expect(errors()).toBe(0);
  failing(new Error('kapot'));
  await LogOnline();
  expect(errors()).toBe(1);
  failing(new SystemFailure('ended'));
  await expect(LogOnline()).rejects.toThrow(SystemFailure);
});
