// What a phone does about messages that it has missed: a long past, lost pushes, a broken line.
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import { SyncSource } from '#app/sync/Velaro_MSync/staticLists';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { changeGroup, startGroup } from './groups';
import { deleteMessage } from './messages';
import { moment } from './moments';
import { markRead } from './reading';
import { Message } from './tables';
import { applications, type ChatPhone, chatPhone } from './testing';
import { write } from './writing';

/**
 * Runs one phone against a test server while another user writes, and checks which messages the
 * phone ends up with. Messages are mostly plain numbers, so a gap shows at once in what `shown`
 * returns. `watch` counts and loses answers, and clearing `phone.pushes` loses pushes. Every test
 * gets an emptied phone and a new group, whose id the helpers read from the shared `id`.
 */
const server = startTestServer();
afterAll(server.close);
const { sanne, jamila } = demoUsers;
let phone: ChatPhone;
let id: number;

/**
 * Both ends are included, and the numbers are texts: 1 to 3 gives '1', '2' and '3'.
 */
const span = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => `${from + i}`);
/**
 * One after the other, so that the numbers follow the order of writing. The GUID is made of the
 * group and the text, which lets a test name a message as `${id}-2`; a text can therefore be used
 * once per group.
 */
async function say(texts: string[]) {
  for (const Message of texts)
    await write(jamila, {
      GUID: `${id}-${Message}`,
      ConversationId: id,
      MessageTypeId: MessageType.text,
      Message,
    });
}
/**
 * Keeps only texts made of digits, so other messages in the group do not disturb the comparison.
 */
const shown = async () =>
  (await phone.messages(id)).map((row) => row.Message).filter((text) => /^\d+$/.test(text));
/**
 * Starting from the null date asks for everything, whatever the phone synced before.
 */
const syncAll = async () =>
  Boolean(await phone.app.SyncChat({ LastSynchronizationDateTime: nullDateTime, ...applications }));
/** Counts the calls for messages, and loses the answers that the test picks. */
function watch(loses: (call: number) => boolean = () => false) {
  // Only answers are counted. A lost one was already worked off by the server, and just the phone
  // does not know it.
  const seen = { calls: 0 };
  phone.unsteady(async (path, what) => {
    if (!path.endsWith('SyncConversationMessages') || what === 'request') return true;
    return !loses(++seen.calls);
  });
  return seen;
}

beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  phone = await chatPhone(server, sanne);
  // Small pieces let a few dozen messages stand for a long past.
  Object.assign(phone.app.pieces, { first: 10, next: 10 });
  vi.spyOn(console, 'error').mockImplementation(() => {}); // the phone logs every loss
});
beforeEach(async () => {
  // Undoes the losses that an earlier test set up, before the phone is used again.
  phone.unsteady(async () => true);
  phone.pushes.length = 0;
  await phone.app.CleanLocalStorage();
  id = (await startGroup(jamila, demoStores.utrecht, { ConversationTitle: 'Lampen', userIds: [sanne] })).id;
});

test('a long past comes newest first, and after a break goes on from there', async () => {
  await say(span(1, 35));
  // Calls 1 and 2 bring 26 to 35 and 16 to 25. Calls 3 and 4 are lost, so the last sync answers
  // false and 1 to 15 are still missing.
  const lost = watch((call) => call === 3 || call === 4);
  expect(await phone.syncMessages(id)).toBe(true);
  expect(await shown()).toEqual(span(26, 35));
  expect([await phone.syncMessages(id), await phone.syncMessages(id)]).toEqual([true, false]);
  expect([await shown(), lost.calls]).toEqual([span(16, 35), 4]);

  // Something new arrives while the past is incomplete: the full sync has to fetch 36 and also
  // close the gap below 16.
  await say(['36']);
  expect(await syncAll()).toBe(true);
  expect(await shown()).toEqual(span(1, 36));
});

test('a piece that holds nothing for this phone does not come again and again', async () => {
  // With pieces of one, the withdrawn message fills a whole piece, and the phone gets an answer
  // without messages.
  Object.assign(phone.app.pieces, { first: 1, next: 1 });
  await say(span(1, 3));
  await phone.syncMessages(id);
  // The new ChangedOn makes the server find the message again, though this member may not see it.
  // The phone hears nothing of it and keeps the 3 that it already had.
  const hidden = { IsWithdrawn: true, MessageStatusId: MessageStatus.delete, ChangedOn: moment() };
  await Message.update(hidden, { GUID: `${id}-3` });
  watch((call) => call > 200); // ends what would go on for ever
  const isDone = await syncAll();
  // Put back before the check, since a failing `expect` would otherwise leave pieces of one to the
  // tests that follow.
  Object.assign(phone.app.pieces, { first: 10, next: 10 });
  expect([isDone, await shown()]).toEqual([true, span(1, 3)]);
});

test('whoever asks for the same meanwhile shares the call', async () => {
  await say(span(1, 5));
  const seen = watch();
  // Four requests start before the first answer is in, and one call has to serve them all.
  await Promise.all([1, 2, 3, 4].map(() => phone.syncMessages(id)));
  expect([await shown(), seen.calls]).toEqual([span(1, 5), 1]);
});

test('one push of sixty comes through, and brings the others', async () => {
  await syncAll();
  await say(span(1, 61));
  const whenBehind = vi.fn();
  // Only the last push arrives. It brings the newest piece, 52 to 61, and reports once that the
  // phone is behind, because 1 to 51 are still missing.
  await phone.app.receive(phone.pushes.at(-1)!, whenBehind);
  expect([await shown(), whenBehind.mock.calls.length]).toEqual([span(52, 61), 1]);
  await syncAll();
  expect(await shown()).toEqual(span(1, 61));
});

test.each<[string, () => Promise<unknown>]>([
  ['a new name', () => changeGroup(jamila, id, { ConversationTitle: 'Kasten', userIds: [] })],
  ['a deletion', () => deleteMessage(jamila, `${id}-2`)],
  [
    'a read mark for what was written on another phone',
    async () => {
      // This message is written outside the phone under test, which then hears of a read mark for
      // something it does not have.
      const own = { GUID: `${id}-own`, ConversationId: id, MessageTypeId: MessageType.text };
      await write(sanne, { ...own, Message: 'Ik kom' });
      await markRead(jamila, [own.GUID]);
    },
  ],
])('pushes that got lost are noticed, also when %s lies between', async (_what, happens) => {
  await syncAll();
  await say(span(1, 2));
  // Here the pushes for 1 and 2 get lost; what happens next does reach the phone.
  phone.pushes.length = 0;
  await happens();
  await phone.receiveAll();
  await say(['3']);
  await phone.receiveAll();
  // One of the cases deletes 2, so only 1 and 3 are required. That 1 is there proves that the loss
  // was noticed.
  expect(await shown()).toEqual(expect.arrayContaining(['1', '3']));
});

test('a phone whose clock is fast gets every conversation, also after an update of the app', async () => {
  const { Sync_ConversationHeaders, LastSynchronisationDateTime_CreateOrUpdate, newsSince } = phone.app.home;
  const SyncSourceId = SyncSource.chatConversationHeaders;
  // One hour in milliseconds.
  const ahead = 3_600_000;
  const move = (by: number) => vi.setSystemTime(Date.now() + by);
  const isHere = async () => (await phone.conversation(id)).Id === id;
  async function syncOnPhone() {
    move(ahead);
    // Phone and server share one clock in this test, so it is set back when a request leaves and
    // forward when the answer comes. `move` returns something truthy, so no call is lost.
    phone.unsteady(async (_path, what) => Boolean(move(what === 'request' ? -ahead : ahead)));
    await Sync_ConversationHeaders();
    move(-ahead);
  }
  // Only Date is faked; timers go on running, which the real requests may need.
  vi.useFakeTimers({ toFake: ['Date'] });
  await syncOnPhone();
  const group = { ConversationTitle: 'Kasten', userIds: [sanne] };
  id = (await startGroup(jamila, demoStores.utrecht, group)).id;
  // Ten minutes is more than the five that reachBack allows, yet less than the hour that the phone
  // is ahead. A sync from the phone's own time would miss the new group.
  move(600_000);
  await syncOnPhone();
  expect(await isHere()).toBe(true);

  // older versions kept the phone's own time alone
  await phone.app.CleanLocalStorage();
  await LastSynchronisationDateTime_CreateOrUpdate({
    SyncSourceId,
    LastSyncDateTime: new Date(Date.now() + ahead).toISOString(),
  });
  expect(await newsSince(SyncSourceId)).not.toBe(nullDateTime); // hundreds of conversations take a slow line minutes
  await syncOnPhone();
  expect(await isHere()).toBe(true);
  vi.useRealTimers();
});

test('a push that could not be worked off says so', async () => {
  await say(['1']);
  const whenBehind = vi.fn();
  phone.offline(true);
  await phone.app.receive(phone.pushes.at(-1)!, whenBehind);
  phone.offline(false);
  expect(whenBehind).toHaveBeenCalledOnce();
  // The same push works once the line is back, and the count stays at one.
  await phone.app.receive(phone.pushes.at(-1)!, whenBehind);
  expect(whenBehind).toHaveBeenCalledOnce();
});

test('an older phone, which asks for every past at once, does not hold up others', async () => {
  const load = () => import('#app/chat/Chatting_MCS/serverActions');
  const [older, other] = [(await server.person(sanne, load)).app, (await server.person(jamila, load)).app];
  const answered: string[] = [];
  const past = { ...older.SyncConversationMessages.inputs(), ConversationId: id };
  const pasts = span(1, 5).map(() => older.SyncConversationMessages(past).then(() => answered.push('past')));
  // The unknown id makes this request fail, and the failure is what gets noted.
  const asked = other
    .ConversationMessageUser_GetAllByMessageId({ ConversationMessageId: 'x' })
    .catch(() => answered.push('other'));
  await Promise.all([...pasts, asked]);
  // Six answers take the places 0 to 5; below 5 means that at least one past was still being
  // worked on.
  expect(answered.indexOf('other')).toBeLessThan(5);
});
