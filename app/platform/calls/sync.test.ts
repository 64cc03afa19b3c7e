// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

/**
 * With onResume off, only the network events of these tests can wake the engine; retrySeconds is
 * the half minute that the retry test steps across.
 */
const settings = { onOnline: true, onResume: false, retry: true, retrySeconds: 30, ownUnit: 'all' };

let sync: typeof import('./sync');
let heard: string[];

/** The app starts, or starts again: only what is stored on the phone is left. */
async function startApp() {
  // The engine keeps its queue runner, timers and listeners in module variables, so a second
  // import without this would hand back the engine that already runs.
  vi.resetModules();
  sync = await import('./sync');
  const present = sync;
  // An engine from before a restart may still be at work; its events no longer count once sync
  // names a newer module.
  const hear = (event: string) => present === sync && heard.push(event);
  sync.onSync({
    start: (unit) => hear(`start ${unit}`),
    complete: (unit) => hear(`complete ${unit}`),
    error: (unit, message) => hear(`error ${unit}: ${message}`),
  });
}
const network = (online: boolean) => {
  // Set before the event goes out, so that a handler which reads onLine already sees the new
  // state.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
  window.dispatchEvent(new Event(online ? 'online' : 'offline'));
};
/**
 * Moves no time, but lets waiting promise callbacks run; the engine awaits once before it starts
 * any unit.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);
const never = () => new Promise<void>(() => {});

beforeEach(async () => {
  vi.useFakeTimers();
  // Must come before startApp, or the new engine could find units that an earlier test left.
  localStorage.clear();
  heard = [];
  await startApp();
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('units run one after another, and asking returns at once', async () => {
  const ends: (() => void)[] = [];
  sync.configureSync(() => new Promise<void>((end) => ends.push(end)), settings);
  sync.startSync('chat');
  sync.startSync('all');
  expect(heard).toEqual([]);
  await settle();
  expect(heard).toEqual(['start chat']);
  ends[0]();
  await settle();
  expect(heard).toEqual(['start chat', 'complete chat', 'start all']);
});

test('discarding drops the units that wait, not the one that runs; a unit waits only once', async () => {
  const ran: string[] = [];
  let end = () => {};
  const work = (unit: string) => {
    ran.push(unit);
    return new Promise<void>((done) => {
      end = done;
    });
  };
  sync.configureSync(work, settings);
  sync.startSync('first');
  await settle();
  for (const unit of ['dropped', 'dropped too']) sync.startSync(unit);
  sync.startSync('chat', true);
  sync.startSync('chat');
  // The queue is now first, chat, first: the end of a run takes away only the front one, so the
  // later request stays.
  sync.startSync('first'); // asked for again while it runs: runs again
  // More rounds than the three expected runs, so that a unit which runs too often would show;
  // ending a finished one again does nothing.
  for (let i = 0; i < 5; i++) {
    end();
    await settle();
  }
  expect(ran).toEqual(['first', 'chat', 'first']);
  expect(heard.filter((event) => event.startsWith('complete'))).toHaveLength(3);
});

test('a failed unit is told of, lets others pass and is tried again after half a minute', async () => {
  let broken = true;
  sync.configureSync(async (unit) => {
    if (unit === 'chat' && broken) throw new Error('time-out');
  }, settings);
  sync.startSync('chat');
  sync.startSync('all');
  await settle();
  expect(heard).toEqual(['start chat', 'error chat: time-out', 'start all', 'complete all']);
  broken = false;
  heard = [];
  await vi.advanceTimersByTimeAsync(29_000);
  expect(heard).toEqual([]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard).toEqual(['start chat', 'complete chat']);
  // Four more retry periods: after a success no further try may follow.
  await vi.advanceTimersByTimeAsync(120_000);
  expect(heard).toHaveLength(2);
});

test('units that wait or were under way go on after a restart', async () => {
  sync.configureSync(never, settings);
  sync.startSync('chat');
  sync.startSync('');
  await settle();
  heard = [];
  await startApp();
  await settle();
  expect(heard).toEqual([]);
  sync.configureSync(async () => {}, settings);
  await settle();
  expect(heard).toEqual(['start chat', 'complete chat', 'start ', 'complete ']);
});

test('offline the units wait; the network brings them, and the own unit once', async () => {
  sync.configureSync(async () => {}, settings);
  network(false);
  sync.startSync('chat');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(heard).toEqual([]);
  network(true);
  await settle();
  // The own unit was not waiting, so waking adds it behind chat.
  expect(heard).toEqual(['start chat', 'complete chat', 'start all', 'complete all']);
  heard = [];
  network(false);
  // Now it waits already, and waking must not add a second one.
  sync.startSync('all');
  network(true);
  await settle();
  expect(heard).toEqual(['start all', 'complete all']);
});

test('after a stop nothing of the former user runs, reports or comes back', async () => {
  let fail = () => {};
  const work = (unit: string) =>
    unit === 'next user'
      ? Promise.resolve()
      : new Promise<void>((_, reject) => {
          fail = () => reject(new Error('signed out meanwhile'));
        });
  sync.configureSync(work, settings);
  sync.startSync('chat');
  sync.startSync('all');
  await settle();
  sync.stopSync();
  heard = [];
  sync.startSync('next user');
  // The first user's unit fails only after the stop. Its run is no longer the current one, so the
  // engine drops the result: no error event, no retry.
  fail();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(heard).toEqual(['start next user', 'complete next user']);
});
