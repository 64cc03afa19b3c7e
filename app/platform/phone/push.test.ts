import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type PushMessage, PushMessageRec } from '../calls/pushMessage';
import { fromService } from './pushService';

/** The browser's side of the server's event stream. */
class Stream {
  static readonly CLOSED = 2;
  static opened: Stream[] = [];
  readyState = 1;
  onmessage = (_event: { data: string; lastEventId: string }) => {};
  onerror = () => {};
  addEventListener() {}
  constructor(readonly address: string) {
    Stream.opened.push(this);
  }
  close() {
    this.readyState = Stream.CLOSED;
  }
  refuse() {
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
  expect(Stream.opened[1].address).toMatch(/\/moduleservices\/events\?after=17$/);
  Stream.opened[1].refuse();
  await vi.advanceTimersByTimeAsync(3000);
  expect(Stream.opened).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(1000);
  expect(Stream.opened).toHaveLength(3);
  await push.unregisterFromPushes();
  expect(Stream.opened[2].readyState).toBe(Stream.CLOSED);
  await vi.advanceTimersByTimeAsync(120_000);
  expect(Stream.opened).toHaveLength(3);
});

test('what the push service hands over becomes the same message', () => {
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
