/*
 * Drives `callServer` through a fake transport and checks in which order calls leave, when one is
 * sent again and what a logout does to those under way. Each test installs its own transport
 * before it calls, as that is state of the module. Where order matters, the transport stores a
 * function per call, so the test decides when each answer comes. Rejections are mostly caught into
 * values, so that results and failures can be compared alike.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { isAhead } from '../blocks/day';
import { CommunicationFailure, noConnection } from '../failures';
import { isOnline } from '../phone/network';
import { DroppedAnswer } from '../untilLogout';
import { callServer, dropEarlierCalls, patiently, useTransport, whenSessionEnds } from './serverCall';

test('five calls go at once and then the newest first; after a logout none of the rest is sent', async () => {
  const sent: string[] = [];
  const answers: (() => void)[] = [];
  useTransport(
    (_method, path) =>
      new Promise((resolve) => {
        sent.push(path);
        answers.push(() => resolve({ status: 200, text: '{"outputs":1}' }));
      }),
  );
  const calls = Array.from({ length: 8 }, (_, i) => callServer(String(i)).catch((error) => error));
  await null;
  expect(sent).toEqual(['0', '1', '2', '3', '4']);
  // Frees one of the five places while 5, 6 and 7 wait; the newest, 7, gets it.
  answers[3]();
  expect(await calls[3]).toBe(1);
  await null;
  expect(sent.slice(5)).toEqual(['7']);

  dropEarlierCalls();
  for (const answer of answers) answer();
  // Seven are dropped: 0, 1, 2, 4 and 7, which were under way, and 5 and 6, which never left. Call
  // 3 had its answer before the logout, and resolving it again does nothing.
  expect((await Promise.all(calls)).filter((answer) => answer instanceof DroppedAnswer)).toHaveLength(7);
  expect(sent).toHaveLength(6);
  const next = callServer('next user');
  await null;
  answers.at(-1)!();
  expect(await next).toBe(1);
});

test('a call that is refused only after a logout does not renew the session of the next user', async () => {
  let refuse = () => {};
  useTransport(
    () =>
      new Promise((resolve) => {
        refuse = () => resolve({ status: 401, text: '{"error":{"code":"not-signed-in","message":""}}' });
      }),
  );
  // Must stay uncalled: by the time the 401 arrives, a renewal would touch the session of whoever
  // signed in next.
  const renew = vi.fn(async () => false);
  whenSessionEnds(renew);
  const call = callServer('late').catch((error) => error);
  await null;
  dropEarlierCalls();
  refuse();
  expect(await call).toBeInstanceOf(DroppedAnswer);
  expect(renew).not.toHaveBeenCalled();
});

test('calls in the background take no place of the others, and keep their order', async () => {
  const sent: string[] = [];
  const answers = new Map<string, () => void>();
  useTransport(
    (_method, path) =>
      new Promise((resolve) => {
        sent.push(path);
        answers.set(path, () => resolve({ status: 200, text: '{"outputs":1}' }));
      }),
  );
  const answer = async (path: string) => {
    answers.get(path)?.();
    // Waits a whole turn of the event loop, so that all promise steps set off by the answer are
    // done; an unknown path such as 'none' only waits.
    await new Promise(setImmediate);
  };
  for (const path of 'abc') void callServer(path, undefined, { isInBackground: true });
  await answer('none');
  for (const path of '123456') void callServer(path);
  // Now it is b's turn, but 1 to 5 fill all places, so it waits for room.
  await answer('a');
  expect(sent.join('')).toBe('a12345');
  await answer('1');
  // The end of 1 passed its place to 6. Nobody is waiting when 2 ends, so a place falls free and b
  // leaves; c stays behind b.
  await answer('2');
  expect(sent.join('')).toBe('a123456b');
});

const dropped = new CommunicationFailure(noConnection);
const ended = { status: 401, text: '{"error":{"code":"not-signed-in","message":""}}' };
// Each row gives the fates of successive sends, the options, how often it is sent and the outcome.
// A renewed session does not grant a second retry: the third row fails at its second drop.
test.each([
  ['dropped once', [dropped], {}, 2, 1],
  ['dropped twice', [dropped, dropped], {}, 2, dropped],
  ['dropped before and after the session renewed itself', [dropped, ended, dropped], {}, 3, dropped],
  ['too slow', [new CommunicationFailure('time-out')], {}, 1, new CommunicationFailure('time-out')],
  ['dropped, and done again if it is sent again', [dropped], { isOnlyOnce: true }, 1, dropped],
])('a call that is %s', async (_case, fates, options, times, outcome) => {
  const send = vi.fn(async () => {
    // The mock has already recorded the current call, hence the minus one; once the fates run out,
    // the send succeeds.
    const fate = fates[send.mock.calls.length - 1] ?? { status: 200, text: '{"outputs":1}' };
    if (fate instanceof Error) throw fate;
    return fate;
  });
  useTransport(send);
  whenSessionEnds(async () => true);
  expect(await callServer('any', {}, options).catch((error) => error)).toEqual(outcome);
  expect(send).toHaveBeenCalledTimes(times);
});

test('a call that is dropped just before the phone has no network is sent again once there is one', async () => {
  const tell = new Map<string, () => void>();
  // Keeps the listeners by event name, so that the test can play `offline` and `online` itself.
  vi.stubGlobal('addEventListener', (name: string, listener: () => void) => tell.set(name, listener));
  vi.stubGlobal('navigator', { onLine: true });
  onTestFinished(() => void vi.unstubAllGlobals());
  isOnline();
  const send = vi.fn().mockRejectedValueOnce(dropped);
  send.mockImplementationOnce(async () => {
    tell.get('offline')!();
    throw dropped;
  });
  useTransport(send.mockResolvedValue({ status: 200, text: '{"outputs":1}' }));
  const answer = callServer('gap');
  await vi.waitFor(() => expect(isOnline()).toBe(false));
  // Gives a third send the chance to happen too early; the count must still be 2 while there is no
  // network.
  await new Promise(setImmediate);
  expect(send).toHaveBeenCalledTimes(2);
  tell.get('online')!();
  expect(await answer).toBe(1);
});

test('work that its user cannot simply do again sends a call once more that was too slow', async () => {
  const send = vi.fn().mockRejectedValueOnce(new CommunicationFailure('time-out'));
  useTransport(send.mockResolvedValue({ status: 200, text: '{"outputs":1}' }));
  // Without `patiently` a time-out is final after one send, as the table above shows.
  expect(await patiently(() => callServer('slow'))).toBe(1);
  expect(send).toHaveBeenCalledTimes(2);
});

test('a call that the line drops at a logout is not sent again', async () => {
  const send = vi.fn(async () => {
    // The logout comes while the call is under way, so the drop that follows must not earn the
    // usual second try.
    dropEarlierCalls();
    throw dropped;
  });
  useTransport(send);
  await expect(callServer('late')).rejects.toThrow(DroppedAnswer);
  expect(send).toHaveBeenCalledTimes(1);
});

test.each([
  ['slow', '2026-12-28T08:48:00.000Z'],
  ['fast', '2026-12-28T11:00:00.000Z'],
])(
  'on a phone whose clock is %s, what the server dates is still to come or not by its own clock',
  async (_, phone) => {
    // Only `Date` is faked; timers and promises run on as usual.
    vi.useFakeTimers({ now: new Date(phone), toFake: ['Date'] });
    onTestFinished(() => void vi.useRealTimers());
    const date = 'Mon, 28 Dec 2026 09:00:00 GMT';
    useTransport(async () => ({ status: 200, text: '{"outputs":1}', date }));
    await callServer('news');
    // The server's date has whole seconds, so a moment 900 ms into that second already counts as
    // come.
    const moments = ['2026-12-28T09:00:00.900Z', '2026-12-28T09:05:00.000Z'];
    expect(moments.map(isAhead)).toEqual([false, true]);
    // Five minutes on by the phone's clock make it 09:05 on the server's, whichever way the phone
    // is off, so the second moment has come too.
    vi.setSystemTime(Date.parse(phone) + 5 * 60_000);
    expect(moments.map(isAhead)).toEqual([false, false]);
  },
);
