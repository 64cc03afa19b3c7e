// A server of 100,000 messages and one phone's chat, in a process of their own. Prints its figures as JSON.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ProcessNotification } from '#app/chat/Chatting_MCS/pushes';
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { SyncChat, SyncLocalConversations_FilterDateTime } from '#app/chat/Chatting_MCS/sync';
import { LocalConversationMessage } from '#app/chat/Chatting_MCS/tables';
import { PushNotificationField_GetNotificationFields as fieldsOf } from '#app/libraries/DOvuri_Lib/notifications';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import { useTransport } from '#app/platform/calls/serverCall';
import { readSession } from '#app/platform/calls/session';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { openDatabase } from '#server/core/database';
import { useDataFolder } from '#server/core/dataFolder';
import { createServer } from '#server/core/http';
import { listenForPushes } from '#server/core/pushes';
import { callerOf, cookieName } from '#server/core/sessions';
import '#server/features';
import { Conversation, Member, Message, Recipient } from '#server/chat/tables';
import { write } from '#server/chat/writing';
import { makeDemoSettings } from '#server/libraries/demo';
import { demoStores, demoUsers, makeDemoUsers } from '#server/users/demo';

const week = 7 * 86_400_000;
const weekAgo = new Date(Date.now() - week).toISOString();
const people = Object.values(demoUsers).slice(0, 8);
const [me, colleague] = people;
const mine = 40; // conversations, of 200

const folder = mkdtempSync(join(tmpdir(), 'velaro-'));
useDataFolder(folder);
const close = openDatabase(join(folder, 'velaro.db'));
const http = createServer({ inSession: Infinity, without: Infinity });
await makeDemoSettings();
await makeDemoUsers();
// the measure numbers its conversations itself
await Conversation.deleteAll();
await Member.deleteAll();

/** Fills each conversation with this many messages, spread over a time. */
async function fill(from: number, until: number, amount: (conversation: number) => number) {
  for (let conversation = 1; conversation <= 200; conversation++) {
    const members = conversation <= mine ? people : people.slice(1);
    const total = amount(conversation);
    const messages = Array.from({ length: total }, (_, i) => {
      const CreatedOn = new Date(from + ((until - from) * (i + conversation / 200)) / total).toISOString();
      return Message.rec({
        GUID: crypto.randomUUID(),
        ConversationId: conversation,
        MessageTypeId: MessageType.text,
        MessageStatusId: MessageStatus.sent,
        Message: `Bericht ${i}: de levering van vandaag staat in het magazijn, wie helpt er met uitpakken?`,
        CreatedBy: members[i % members.length],
        CreatedOn,
        ChangedOn: CreatedOn,
      });
    });
    await Message.createOrUpdateAll(messages);
    const stored = await Message.rows((q) =>
      q.where('ConversationId', '=', conversation).where('CreatedOn', '>=', new Date(from).toISOString()),
    );
    await Recipient.createOrUpdateAll(
      stored.flatMap(({ Id, CreatedBy, CreatedOn }) =>
        members
          .filter((member) => member !== CreatedBy)
          .map((UserId) => ({
            ...{ Id: 0, MessageId: Id, ConversationId: conversation, SenderId: CreatedBy, UserId },
            ...{ IsReadInPrivate: false, IsRead: until < Date.now() - week / 2, ChangedOn: CreatedOn },
          })),
      ),
    );
    await Member.update({ ChangedOn: new Date(until).toISOString() }, { ConversationId: conversation });
  }
}

const start = Date.now() - 10 * week;
for (let i = 1; i <= 200; i++) {
  const MembersChangedOn = new Date(start).toISOString();
  await Conversation.create(
    Conversation.rec({
      Id: i,
      ...{ StoreId: demoStores.utrecht, ConversationTypeId: ConversationType.group, Name: `Groep ${i}` },
      MembersChangedOn,
    }),
  );
  for (const UserId of i <= mine ? people : people.slice(1))
    await Member.create(
      Member.rec({
        ConversationId: i,
        UserId,
        JoinedOn: MembersChangedOn,
        ChangedOn: MembersChangedOn,
        IsListed: true,
      }),
    );
}
await fill(start, Date.now() - week - 3_600_000, (i) => (i <= mine ? 225 : 506));

// the phone
let cookie = '';
const keep = (token?: string) => {
  cookie = `${cookieName}=${token}`;
};
await (await callerOf(undefined, keep)).signIn(me);
useTransport(async (method, path, body) => {
  const headers = { cookie, 'x-velaro': '1', ...(body && { 'content-type': 'application/json' }) };
  const reply = await http.inject({ method: method as 'GET', url: `/${path}`, payload: body, headers });
  return { status: reply.statusCode, text: reply.payload };
});
store.connect((await openMemory()).engine.run);
await readSession();

const figures: Record<string, number> = {};
async function measure(name: string, run: () => Promise<unknown>) {
  const began = performance.now();
  if (!(await run())) throw new Error(`${name} failed`);
  figures[name] = performance.now() - began;
}
const applications = { ApplicationId: 'Velaro', DesktopApplicationId: 'KOVA' };
const since = (LastSynchronizationDateTime: string) => ({ LastSynchronizationDateTime, ...applications });

await measure('first sync of a new phone', () => SyncChat(since(nullDateTime)));
await fill(Date.now() - week, Date.now() - 600_000, (i) => (i <= mine ? 25 : 56));
await measure('headers after a week away', () => SyncLocalConversations_FilterDateTime(since(weekAgo)));
await measure('everything after a week away', () => SyncChat(since(weekAgo)));
await measure('a sync without news', () => SyncChat(since(new Date().toISOString())));

const arrivals: number[] = [];
for (let i = 0; i < 50; i++) {
  const GUID = crypto.randomUUID();
  const arrived = new Promise<void>((done) => {
    const end = listenForPushes(me, async (push) => {
      end();
      await ProcessNotification({ ...fieldsOf(push.ExtraData), ...applications });
      done();
    });
  });
  const began = performance.now();
  await write(colleague, {
    GUID,
    ConversationId: 1 + (i % mine),
    MessageTypeId: MessageType.text,
    Message: 'Hoi',
  });
  await arrived;
  if (!(await LocalConversationMessage.count((q) => q.where('Id', '=', GUID))))
    throw new Error('it is not there');
  arrivals.push(performance.now() - began);
}
arrivals.sort((a, b) => a - b);
figures['a pushed message'] = arrivals[25];
console.log(JSON.stringify(figures));

await http.close();
close();
rmSync(folder, { recursive: true, force: true });
process.exit(0);
