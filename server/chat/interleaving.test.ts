// Pushes, syncs, sends and read marks of three people cross each other in random order on a slow line.
// `SEED=… npx vitest run server/chat/interleaving` repeats a run.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { LocalConversationMessageRec } from '#app/chat/Chatting_MCS/records';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { startOneOnOne } from './conversations';
import { startGroup } from './groups';
import { applications, type ChatPhone, chatPhone } from './testing';
import { chance, muchAtOnce } from './testingLine';

/**
 * Without SEED, or with 0, a random seed is taken. It is logged before the traffic starts, so that
 * a failed run can be repeated.
 */
const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
/**
 * The steps and the line draw from the same dice, so one seed settles both.
 */
const dice = chance(seed);
const { random, oneOf } = dice;

const server = startTestServer();
afterAll(server.close);
let phones: ChatPhone[];
let conversations: number[];
beforeAll(async () => {
  console.info(`seed ${seed}`);
  await makeDemoSettings();
  await makeDemoUsers();
  const { sanne, jamila, daan } = demoUsers;
  const pair = await startOneOnOne(sanne, jamila, demoStores.utrecht);
  const group = await startGroup(sanne, demoStores.utrecht, {
    ConversationTitle: 'Lampen',
    userIds: [jamila, daan],
  });
  // The order matters: rooms gives Daan everything after the first, as he isn't in the one-on-one
  // conversation, and the last test takes the two apart by place.
  conversations = [pair, group.id];
  phones = [];
  for (const userId of [sanne, jamila, daan]) phones.push(await chatPhone(server, userId));
  for (const phone of phones) await phone.app.SyncChat(since);
});

/**
 * Stays a minute before the file was loaded, so each sync asks again from before both
 * conversations were made.
 */
const since = { LastSynchronizationDateTime: new Date(Date.now() - 60_000).toISOString(), ...applications };
const rooms = (phone: ChatPhone) =>
  phone.userId === demoUsers.daan ? conversations.slice(1) : conversations;

/**
 * Numbers the texts, so that no two are alike, and counts them for the last test. It runs on
 * through both tests.
 */
let written = 0;
/** What was read on a phone, and must stay so. */
const read = new Map<ChatPhone, Set<string>>();

const isSentFrom = (phone: ChatPhone) => (message: LocalConversationMessageRec) =>
  message.CreatedBy === phone.userId && message.MessageTypeId === MessageType.text;

async function somethingOn(phone: ChatPhone): Promise<unknown> {
  const id = oneOf(rooms(phone));
  switch (random(10)) {
    case 0:
    case 1:
    case 2: {
      const words = `bericht ${written++}`;
      // One GUID for all attempts: if just the answer was lost, the next attempt names the same
      // message instead of a new one.
      const ConversationMessageGUID = crypto.randomUUID();
      while (!(await phone.say(id, words, { ConversationMessageGUID })).Result); // tapped again until it is sent
      return;
    }
    case 3:
    case 4: {
      // Taken before reading. A message that comes in meanwhile may not be covered by the read
      // mark, and must not be expected to stay read.
      const seen = await phone.messages(id);
      await phone.read(id, random(3) > 0);
      const mine = read.get(phone) ?? new Set();
      for (const message of seen) mine.add(message.Id);
      return read.set(phone, mine);
    }
    case 5: {
      const own = (await phone.messages(id)).filter(isSentFrom(phone));
      return own.length && phone.remove(oneOf(own));
    }
    case 9:
      return phone.syncMessages(id);
    case 6:
      return phone.app.SyncChat(since);
    case 7:
      return phone.app.SyncLocalConversations(since);
    default:
      return phone.app.SyncLocalConversations_FilterDateTime(since);
  }
}

const traffic = (steps: number, loses: number) =>
  muchAtOnce(phones, dice, {
    ...{ steps, loses },
    step: () => somethingOn(oneOf(phones)),
    // splice(0) takes the waiting pushes off each phone, so that none is handed over twice.
    receive: () => phones.flatMap((phone) => phone.pushes.splice(0).map((push) => phone.app.receive(push))),
  });

/**
 * Holds each phone against itself: its unread counter must equal the messages from others that it
 * still shows as sent. The user and conversation stand in the comparison so that a failure names
 * them.
 */
async function check() {
  for (const phone of phones)
    for (const id of rooms(phone)) {
      const messages = await phone.messages(id);
      const unread = messages.filter(
        (message) => message.CreatedBy !== phone.userId && message.MessageStatusId === MessageStatus.sent,
      );
      const { NumberOfUnreadMessages, LastMessageDateTime } = await phone.conversation(id);
      expect([phone.userId, id, NumberOfUnreadMessages]).toEqual([phone.userId, id, unread.length]);
      // the list is never behind the conversation
      expect(LastMessageDateTime >= (messages.at(-1)?.CreatedOn ?? '')).toBe(true);
      // Nothing that was once read on this phone may be unread again, for instance through a late
      // push or an older sync.
      expect(unread.filter((message) => read.get(phone)?.has(message.Id))).toEqual([]);
    }
}

/** A sender sees a message as read exactly when all others have read it. */
async function checkSenders() {
  for (const id of conversations) {
    const here = phones.filter((phone) => rooms(phone).includes(id));
    // Gathered from all phones before any sender is looked at. If Jamila has read a message of
    // Sanne's in the group and Daan hasn't, it lands here and must still be “sent” on Sanne's
    // phone.
    const unread = new Set<string>();
    for (const phone of here)
      for (const message of await phone.messages(id))
        if (message.CreatedBy !== phone.userId && message.MessageStatusId === MessageStatus.sent)
          unread.add(message.Id);
    for (const phone of here)
      for (const { Id, CreatedBy, MessageStatusId } of await phone.messages(id))
        if (CreatedBy === phone.userId && MessageStatusId !== MessageStatus.delete)
          expect([Id, MessageStatusId]).toEqual([
            Id,
            unread.has(Id) ? MessageStatus.sent : MessageStatus.read,
          ]);
  }
}

test('nothing gets lost between pushes, syncs, sends and read marks', async () => {
  await traffic(150, 0);
  await check();
});

test('nor when requests and answers get lost, once the next sync is through', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {}); // the phones log every loss
  await traffic(150, 10);
  // A sync makes up for the pushes and answers that got lost; receiveAll then handles the pushes
  // still waiting. checkSenders compares phones with each other, so it needs both done on all
  // three.
  for (const phone of phones) expect(await phone.app.SyncChat(since)).toBeTruthy();
  for (const phone of phones) await phone.receiveAll();
  await check();
  await checkSenders();
  const [sanne, jamila, daan] = phones;
  const texts = async (phone: ChatPhone, id: number) => (await phone.messages(id)).map((row) => row.Message);
  const [pair, group] = conversations;
  expect(await texts(jamila, pair)).toEqual(await texts(sanne, pair));
  expect(await texts(daan, group)).toEqual(await texts(sanne, group));
  // Sanne is in both conversations, so her phone should hold every text, including the removed
  // ones.
  const all = [...(await sanne.messages(pair)), ...(await sanne.messages(group))].filter(
    (message) => message.MessageTypeId === MessageType.text,
  );
  // Fewer than were written means a loss, more means a double. The count includes the texts of the
  // first test.
  expect(all.length).toBe(written);
  const left = all.filter((message) => message.MessageStatusId !== MessageStatus.delete);
  // Each text has its own number, so two equal ones among those not removed would be one message
  // that arrived twice.
  expect(new Set(left.map((message) => message.Message)).size).toBe(left.length);
});
