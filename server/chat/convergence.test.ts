// Whatever people do and the line loses, delays or doubles: after its next sync every phone holds what the server does.
// `SEED=17 npx vitest run server/chat/convergence` repeats a run; `RUNS=500` goes on with the seeds after it.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { CONST_GetRemoveMesage } from '#app/chat/Chatting_MCS/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import type { PushMessage } from '#app/platform/calls/pushMessage';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { setReadMarks } from '../settings/privacy';
import { demoDepartments, demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { UserStore } from '../users/tables';
import { takeFile } from './attachments';
import { updateChannels } from './channels';
import { startOneOnOne } from './conversations';
import { startGroup } from './groups';
import { ArrivedFile, Conversation, Member, Message, Recipient } from './tables';
import { applications, type ChatPhone, chatPhone } from './testing';
import { type Chance, chance, muchAtOnce } from './testingLine';

/**
 * A seed that is missing, not a number or 0 becomes 1.
 */
const firstSeed = Number(process.env.SEED) || 1;
/**
 * SEED=17 alone gives [17], SEED=17 with RUNS=3 gives 17, 18 and 19, and with neither set the
 * seeds are 1 to 6.
 */
const seeds = Array.from(
  { length: Number(process.env.RUNS) || (process.env.SEED ? 1 : 6) },
  (_, i) => firstSeed + i,
);

const { utrecht } = demoStores;
const { wonen, kassa } = demoDepartments;
const { sanne, jamila, daan } = demoUsers;
const people = [sanne, jamila, daan];

const server = startTestServer();
afterAll(server.close);
const phones: ChatPhone[] = [];
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  // Sanne gets two phones, at 0 and 3, so that two devices of one user are compared as well. The
  // order matters: jamila's phone is taken as phones[1] further on.
  for (const userId of [...people, sanne]) phones.push(await chatPhone(server, userId));
  for (const { app, userId } of phones) {
    const { LocalUserInfo, LocalUser_KOVA } = app.home;
    await LocalUserInfo.create(LocalUserInfo.rec({ Id: 1 }));
    await LocalUser_KOVA.create(LocalUser_KOVA.rec({ Id: userId }));
  }
  // Only Date is replaced, so real timers and promises go on working while the clock stands still
  // until wait moves it.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(console, 'error').mockImplementation(() => {}); // the phones log every loss
});

const wait = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
/**
 * Rejects when the line loses the call; a caller that expects losses has to catch that itself.
 */
const sync = (phone: ChatPhone) => phone.app.home.OfflineDataSync(String(SyncUnit.chatMessages));

/**
 * Channel membership follows the department, so the channels are brought up to date right after
 * the move.
 */
async function moveTo(UserId: number, DepartmentId: number) {
  await UserStore.update({ DepartmentId }, { UserId, StoreId: utrecht });
  await updateChannels();
}

/** A conversation of two, a group and a channel, and phones that know nothing yet. */
async function beginAnew() {
  // The clock is not reset between seeds, it only moves forward, so whatever a new run writes is
  // dated after the previous run.
  wait(3600);
  for (const table of [Conversation, Member, Message, Recipient, ArrivedFile]) await table.deleteAll();
  await setReadMarks(jamila, true);
  await UserStore.deleteAll();
  for (const UserId of people)
    await UserStore.create({ Id: 0, UserId, StoreId: utrecht, DepartmentId: wonen });
  await updateChannels();
  // All conversations were just deleted and only updateChannels has made any since, so the first
  // one is the channel. Starting the pair or the group earlier would break this.
  const channel = (await Conversation.first())!.Id;
  const pair = await startOneOnOne(sanne, jamila, utrecht);
  const group = await startGroup(sanne, utrecht, { ConversationTitle: 'Lampen', userIds: [jamila, daan] });
  for (const phone of phones) {
    // Emptied in place, because pushes of the previous seed would speak of conversations that are
    // gone.
    phone.pushes.length = 0;
    await phone.app.CleanLocalStorage();
    await phone.app.home.LastSynchronisationDateTime_Clear();
  }
  return { channel, pair, group: group.id };
}

/** What may happen on a phone, each as often as it stands here. */
function deeds({ random, oneOf }: Chance, rooms: Awaited<ReturnType<typeof beginAnew>>) {
  // Shared by all phones, as is the counter below: a file that one phone announced may come in
  // during a step of another. The counter makes every text different, so that mixed-up messages
  // show in the comparison.
  const uploads: (() => Promise<void>)[] = [];
  let written = 0;
  return (phone: ChatPhone): (() => Promise<unknown>)[] => {
    const { app, userId } = phone;
    // Daan is not in the conversation of two, so it is left out for him. A new choice is made each
    // time the list of deeds is built.
    const id = oneOf(userId === daan ? [rooms.group, rooms.channel] : Object.values(rooms));
    const about = { ConversationId: id, ConversationTypeId: 0, ...applications };
    const anyMessage = async () => oneOf(await phone.messages(id));
    // May be nobody, and may be someone who already is or is not in the group, so that changes
    // without effect occur too.
    const somebody = () => (random(3) ? [oneOf(people)] : []);
    // When random gives 0 it is a reply to some message that this phone holds; if it holds none,
    // the reply id is empty and it becomes an ordinary message.
    const say = async () =>
      phone.say(
        id,
        `bericht ${written++}`,
        random(3) ? {} : { ReplyMsgGUID: (await anyMessage())?.Id ?? '' },
      );
    const read = () => phone.read(id, random(3) > 0);
    const syncAll = () => sync(phone).catch(() => {});
    const change = () =>
      phone.changeGroup(rooms.group, random(2) ? `Groep ${written++}` : '', somebody(), somebody());
    async function sendFile() {
      const [Id, MimeType] = [crypto.randomUUID(), 'application/pdf'];
      // Queued before the message is sent and under the same Id, so the file can come in long
      // after the message, or even when sending the message failed.
      uploads.push(() =>
        takeFile(Id, {
          Id,
          MimeType,
          Name: 'rooster.pdf',
          UserId: userId,
          Size: 1,
          Kind: 'upload',
          Place: '',
          IsParked: true,
          CreatedOn: nullDateTime,
        }),
      );
      await phone.sendFile(id, Id, { MIMEType: MimeType }).catch(() => {});
    }
    async function removeOwn() {
      const own = (await phone.messages(id)).filter((message) => message.CreatedBy === userId);
      if (own.length) await phone.remove(oneOf(own));
    }
    // With nothing waiting, splice returns an empty array and the deed does nothing.
    const upload = async () => uploads.splice(random(uploads.length), 1)[0]?.();
    // Repetition is the weight: of the 29 entries five are say, so a message is written in about
    // one step in six.
    return [
      ...[say, say, say, say, say, read, read, read, read, syncAll, syncAll, syncAll, syncAll],
      ...[change, change, sendFile, sendFile, upload, upload, removeOwn, removeOwn],
      () => phone.syncMessages(id),
      () => app.home.Sync_ConversationHeaders(),
      () => app.SyncLocalConversations({ LastSynchronizationDateTime: nullDateTime, ...applications }),
      () => app.LocalConversation_Leave({ ...about, ConversationId: rooms.group }),
      () => app.LocalConversationWrapper_Delete({ ...about, UserAlreadyLeftConversation: false }),
      () => moveTo(userId, oneOf([wonen, kassa])),
      () => moveTo(daan, oneOf([wonen, kassa])),
      async () => {
        // reading in private, while the others go on
        await setReadMarks(jamila, false);
        // Always jamila's own phone, whichever phone drew this deed, because it is her setting
        // that is switched off and on around it.
        await phones[1].read(rooms.pair);
        await setReadMarks(jamila, true);
      },
    ];
  };
}

/**
 * Sorting makes the order of rows irrelevant, while a missing or doubled row still shows. Joining
 * turns undefined into an empty text, so a message without a quote matches an empty description on
 * the phone.
 */
const sorted = (lines: unknown[][]) => lines.map((line) => line.join(' | ')).sort();

async function onPhone({ app: { tables } }: ChatPhone) {
  // The columns stand in the same order as in onServer; a column added to one has to be added to
  // the other at the same place.
  return {
    conversations: sorted(
      (await tables.LocalConversation.rows()).map((row) => [
        row.Id,
        row.IsActive,
        row.IsUserPartOfConversation,
        row.NumberOfUnreadMessages,
        row.LastMessageDateTime,
      ]),
    ),
    messages: sorted(
      (await tables.LocalConversationMessage.rows()).map((row) => [
        row.ConversationId,
        row.CreatedOn,
        row.Message,
        row.MessageStatusId,
        row.FileURL !== '',
        row.ReplyMsgDescription,
        row.IsSynced,
      ]),
    ),
    members: sorted(
      (await tables.LocalConversationUser.rows()).map((row) => [
        row.ConversationId,
        row.LocalUserId,
        row.IsAdmin,
      ]),
    ),
    recipients: sorted(
      (await tables.LocalConversationMessageUser.rows()).map((row) => [
        row.LocalConversationMessageId,
        row.LocalUserId,
        row.MessageStatusId,
      ]),
    ),
  };
}

/** Worked out from the server's tables, without the code that answers phones. */
async function onServer(userId: number): Promise<Awaited<ReturnType<typeof onPhone>>> {
  const { processing, sent, read } = MessageStatus;
  const [allMembers, allMessages, allRecipients] = [
    await Member.rows(),
    await Message.rows((q) => q.orderBy('CreatedOn')),
    await Recipient.rows(),
  ];
  const isIn = (member: Member) => member.LeftOn === nullDateTime;
  // Reading in private counts for the reader but stays hidden from everybody else, the sender
  // included.
  const isRead = (row: Recipient) => row.IsRead && (row.UserId === userId || !row.IsReadInPrivate);
  const lines = {
    conversations: [] as unknown[][],
    messages: [] as unknown[][],
    members: [] as unknown[][],
    recipients: [] as unknown[][],
  };
  // Somebody who left keeps the conversation as long as it is listed; once it is neither joined
  // nor listed, the phone must not have it at all.
  for (const me of allMembers.filter((one) => one.UserId === userId && (isIn(one) || one.IsListed))) {
    const id = me.ConversationId;
    // Dates are compared as texts, and '9999' sorts after every real one, so a present member has
    // no upper limit.
    const until = isIn(me) ? '9999' : me.LeftOn;
    // A message at the very moment of clearing is gone, one at the moment of leaving still counts.
    // Messages of others are left out while processing or when withdrawn; one's own remain.
    const messages = allMessages
      .filter((one) => one.ConversationId === id && one.CreatedOn > me.ClearedOn && one.CreatedOn <= until)
      .filter((one) => one.CreatedBy === userId || (one.MessageStatusId !== processing && !one.IsWithdrawn));
    let unread = 0;
    for (const message of messages) {
      const isMine = message.CreatedBy === userId;
      const got = allRecipients.filter(
        (row) => row.MessageId === message.Id && (isMine || row.UserId === userId),
      );
      // For one's own message all recipients count, for another's only one's own row. Without any
      // rows every gives true, so such a message counts as read.
      const isUnread = !got.every(isRead);
      if (isUnread && !isMine) unread++;
      const isPlain = message.MessageStatusId === sent || message.MessageTypeId === MessageType.automatic;
      // With two recipients of whom one has read it, a sent message stays sent; it turns to read
      // once both have. A status such as delete is kept, unless the message is automatic.
      const status = isPlain && !isUnread ? read : message.MessageStatusId;
      // Searched among all messages and not only the visible ones, so a quote survives when the
      // quoted message was cleared. If that one was deleted, the removal text takes its place.
      const quoted = allMessages.find((one) => one.GUID === message.ReplyMsgGUID);
      const quote =
        quoted?.MessageStatusId === MessageStatus.delete ? CONST_GetRemoveMesage() : quoted?.Message;
      lines.messages.push([
        id,
        message.CreatedOn,
        message.Message,
        status,
        message.FileId !== '',
        quote,
        true,
      ]);
      // Who has read a message is known only on the phones of its sender.
      if (isMine)
        for (const row of got) lines.recipients.push([message.GUID, row.UserId, isRead(row) ? read : sent]);
    }
    // The messages were read in order of CreatedOn, so the last one is the newest; with none left
    // the date is nullDateTime.
    lines.conversations.push([id, me.IsListed, isIn(me), unread, messages.at(-1)?.CreatedOn ?? nullDateTime]);
    // Somebody who left does not learn of members who joined afterwards, but those who have left
    // since do disappear from the list.
    for (const one of allMembers)
      if (one.ConversationId === id && isIn(one) && one.JoinedOn <= until)
        lines.members.push([id, one.UserId, one.IsAdmin]);
  }
  const { conversations, messages, members, recipients } = lines;
  return {
    conversations: sorted(conversations),
    messages: sorted(messages),
    members: sorted(members),
    recipients: sorted(recipients),
  };
}

async function expectNoDifference(when: string) {
  // The number in a failure is the place in phones: 0 and 3 are sanne's, 1 is jamila's and 2 is
  // daan's.
  for (const [i, phone] of phones.entries())
    expect(await onPhone(phone), `phone ${i} ${when}`).toEqual(await onServer(phone.userId));
}

test.each(seeds)('every phone ends with what the server holds (seed %i)', async (seed) => {
  // Every choice in the run is drawn from this one source, so an extra draw anywhere gives
  // existing seeds a different course.
  const dice = chance(seed);
  const { random, oneOf } = dice;
  const deedsOn = deeds(dice, await beginAnew());
  const loses = oneOf([0, 10, 25]);
  // so small that a past of some messages is a long one
  const sizes = [1, 2, 5, 20, 500];
  // Each phone draws its own two sizes, so phones that fetch piece by piece run beside phones that
  // get everything in one go.
  for (const { app } of phones) Object.assign(app.pieces, { first: oneOf(sizes), next: oneOf(sizes) });
  const late: [ChatPhone, PushMessage][] = [];
  await muchAtOnce(phones, dice, {
    ...{ steps: 80, loses },
    step() {
      wait(oneOf([0, 1, 20, 400])); // also further than a sync reaches back
      return oneOf(deedsOn(oneOf(phones)))();
    },
    receive() {
      // Unless random gives a value other than 0, one push is let go from a random place in the
      // waiting list, so late ones also overtake each other.
      const arriving = random(10) ? [] : late.splice(random(late.length), 1);
      for (const phone of phones)
        for (const push of phone.pushes.splice(0)) {
          // at once, late, both or never
          if (random(4) === 0) late.push([phone, push]);
          // Drawn apart from the line above, so a push can be taken both times or neither. With
          // loses at 25 it arrives at once in 3/4 × 75/100, about 56 of 100 cases.
          if (random(4) > 0 && random(100) >= loses) arriving.push([phone, push]);
        }
      return arriving.map(([phone, push]) => phone.app.receive(push));
    },
  });

  wait(400);
  // the first round tells the server what was read without it
  for (const phone of [...phones, ...phones]) await sync(phone);
  await expectNoDifference('after its sync');
  // No sync follows here, so a push that is out of date must by itself leave the phone as it was.
  for (const [phone, push] of late) await phone.app.receive(push);
  await expectNoDifference('after the late pushes');
});
