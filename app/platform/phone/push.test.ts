/*
 * Runs the push code against a stubbed `EventSource`, a mocked messaging plug-in and a fake clock,
 * so that refusals, dead lines and late tokens can be staged without waiting. What a test sends
 * enters by a `Stream`, passes through the real delivery code and ends at a recording listener.
 * The module is loaded anew before each test because it keeps its state in module variables; the
 * hoisted `held` and `service` outlive that, so their values carry over to later tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type PushMessage, PushMessageRec } from '../calls/pushMessage';
import { fromService } from './pushService';

/** A call's answer brings another pass. */
const held = vi.hoisted(() => ({ pass: 1 }));
vi.mock('../calls/access', () => ({ withPass: (address: string) => `/pass/${held.pass}${address}` }));
// A refusal makes this call before the retry is due, so the next address carries pass 2. The
// addresses expected below need the count still at 1 when their test starts.
vi.mock('../calls/serverCall', () => ({ callServer: async () => void held.pass++ }));
/** The phone's own push service. */
const service = vi.hoisted(() => ({ token: '', tell: (_given: { token: string }) => {} }));
vi.mock('./plugins', () => ({
  Messaging: {
    async getToken() {
      // Registration catches this and falls back to the event stream.
      if (!service.token) throw new Error('not ready');
      return { token: service.token };
    },
    async addListener(_event: string, listener: typeof service.tell) {
      service.tell = listener;
    },
  },
}));

/** The browser's side of the server's event stream. */
class Stream {
  static readonly OPEN = 1;
  static readonly CLOSED = 2;
  static opened: Stream[] = [];
  readyState = 1;
  onmessage = (_event: { data: string; lastEventId: string }) => {};
  onerror = () => {};
  listeners: Record<string, (event: { lastEventId: string }) => void> = {};
  addEventListener(name: string, listener: Stream['listeners'][string]) {
    this.listeners[name] = listener;
  }
  constructor(readonly address: string) {
    Stream.opened.push(this);
  }
  close() {
    this.readyState = Stream.CLOSED;
  }
  tell(name: 'ready' | 'beat') {
    this.listeners[name]({ lastEventId: '1' });
  }
  refuse() {
    // Must come before `onerror`, which leaves a stream that is not CLOSED to the browser's own
    // retry.
    this.close();
    this.onerror();
  }
  send(push: Partial<PushMessage>, position = '1') {
    this.onmessage({
      data: JSON.stringify(PushMessageRec.write(PushMessageRec(push))),
      lastEventId: position,
    });
  }
}

let push: typeof import('./push');
const screen = (name: string, heard: string[]) => ({
  received: ({ Text }: PushMessage) => void heard.push(`${name} received ${Text}`),
  silent: ({ Id }: PushMessage) => void heard.push(`${name} silent ${Id}`),
  clicked: ({ Text }: PushMessage) => void heard.push(`${name} clicked ${Text}`),
});

beforeEach(async () => {
  vi.useFakeTimers();
  vi.stubGlobal('EventSource', Stream);
  vi.stubGlobal('document', { visibilityState: 'visible' });
  Stream.opened = [];
  // Otherwise the marks of delivered pushes would survive, and a second "received a" in a later
  // test would be dropped as a duplicate.
  vi.resetModules();
  push = await import('./push');
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('the newest screen hears each push once; without a screen it waits for the next one', async () => {
  const heard: string[] = [];
  await push.registerForPushes();
  const [stream] = Stream.opened;
  stream.send({ Id: 'a', Text: 'Hoi' });
  const endList = push.listenForPushes(screen('list', heard));
  const endDetail = push.listenForPushes(screen('detail', heard));
  stream.send({ Id: 'b', IsSilent: true });
  // Same kind and Id as the one before, so its mark "silent b" is already known and it is dropped.
  stream.send({ Id: 'b', IsSilent: true });
  endDetail();
  stream.send({ Id: 'c', Text: 'Dag' });
  endList();
  expect(heard).toEqual(['list received Hoi', 'detail silent b', 'list received Dag']);
});

test('a refused stream opens again, later each time, from where it was; signing out ends it', async () => {
  await push.registerForPushes();
  Stream.opened[0].send({ Id: 'a' }, '17');
  Stream.opened[0].refuse();
  await vi.advanceTimersByTimeAsync(2000);
  expect(Stream.opened.map(({ address }) => address)).toEqual([
    expect.stringMatching(/^\/pass\/1\//),
    expect.stringMatching(/^\/pass\/2\/.*\/events\?after=17$/),
  ]);
  // No "ready" has come since the first refusal, so the wait doubles from 2000 to 4000 ms: 3000 is
  // too early, 1000 more is just enough.
  Stream.opened[1].refuse();
  await vi.advanceTimersByTimeAsync(3000);
  expect(Stream.opened).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(1000);
  expect(Stream.opened).toHaveLength(3);
  await push.unregisterFromPushes();
  expect(Stream.opened[2].readyState).toBe(Stream.CLOSED);
  // Longer than the longest wait of 60 seconds, so a timer left running after signing out would
  // show up as a fourth stream.
  await vi.advanceTimersByTimeAsync(120_000);
  expect(Stream.opened).toHaveLength(3);
});

test('a stream without a beat opens anew; whoever listens hears of every break once it is over', async () => {
  let breaks = 0;
  const stop = push.onStreamReopened(() => breaks++);
  await push.registerForPushes();
  Stream.opened[0].tell('ready');
  // A beat restarts a deadline of 2.5 times `streamBeat`; the counts below need that to be above
  // 20 seconds and at most 25.
  for (let beats = 0; beats < 5; beats++) {
    await vi.advanceTimersByTimeAsync(20_000);
    Stream.opened[0].tell('beat');
  }
  expect([Stream.opened.length, breaks]).toEqual([1, 0]);
  await vi.advanceTimersByTimeAsync(25_000);
  expect([Stream.opened.length, breaks]).toEqual([2, 0]);
  expect(Stream.opened[0].readyState).toBe(Stream.CLOSED);
  await vi.advanceTimersByTimeAsync(25_000); // still no line
  // Two streams in a row were given up, but a break is told when "ready" comes, so they count as
  // one.
  Stream.opened[2].tell('ready');
  expect(breaks).toBe(1);
  Stream.opened[2].tell('ready'); // the browser itself came back
  expect(breaks).toBe(2);
  stop();
  Stream.opened[2].tell('ready');
  expect(breaks).toBe(2);
});

test('while the push service gives no token the server keeps the one it has, and hears of the next', async () => {
  vi.stubGlobal('Capacitor', { PluginHeaders: [{ name: 'FirebaseMessaging' }] });
  const heard = vi.fn();
  push.onNewPushToken(heard);
  expect((await push.registerForPushes()).value).toBe('');
  expect(Stream.opened).toHaveLength(1); // until then pushes come while the app is open
  service.token = 'token';
  // The phone is registered under the stream's token, which differs from this one, so the listener
  // is called.
  service.tell({ token: 'token' });
  expect(heard).toHaveBeenCalledOnce();
  expect((await push.registerForPushes()).value).toBe('token');
  expect(Stream.opened[0].readyState).toBe(Stream.CLOSED);
});

test('what the push service hands over becomes the same message', () => {
  // The number 4 must become the text "4", while a string gets no extra quotes.
  const data = { click_action: '/Velaro/FeedList', ModuleTypeId: '2', StoreId: 4, aps: { alert: 'x' } };
  expect(fromService({ id: 'a', title: 'Nieuws', body: 'Een bericht', data })).toEqual(
    PushMessageRec({
      Id: 'a',
      Title: 'Nieuws',
      Text: 'Een bericht',
      Deeplink: '/Velaro/FeedList',
      ExtraData: [
        { Key: 'ModuleTypeId', Value: '2' },
        { Key: 'StoreId', Value: '4' },
      ],
    }),
  );
  expect(fromService({ id: 'b', data: {} }).IsSilent).toBe(true);
});
