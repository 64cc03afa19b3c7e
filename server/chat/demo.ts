// The conversations of the demonstration. They were held through the functions that the app's calls run, some time ago.
import { randomUUID } from 'node:crypto';
import { createReadStream } from 'node:fs';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { storeFile } from '../core/files';
import { uploadDemoVideo } from '../media/demo';
import { demoDepartments, demoStores, demoUsers } from '../users/demo';
import { ago } from '../users/demoMoments';
import { announceFile, takeFile } from './attachments';
import { updateChannels } from './channels';
import { startOneOnOne } from './conversations';
import { startGroup } from './groups';
import { sendVideo } from './messages';
import { markRead } from './reading';
import { ChannelGuest, Conversation } from './tables';
import { write } from './writing';

const { utrecht } = demoStores;
const { sanne, jamila, daan, peter, emre, lotte, naomi } = demoUsers;

/**
 * `ago` is given hours here, so 90 minutes becomes 1.5.
 */
const minutesAgo = (minutes: number) => ago(minutes / 60);
/**
 * In minutes, like the times below: `5 * day + 40` is 7240 minutes ago, 40 minutes before `5 *
 * day`.
 */
const day = 24 * 60;

/** Who said what, how many minutes ago; answers the message's GUID. */
async function say(
  ConversationId: number,
  userId: number,
  minutes: number,
  Message: string,
  ReplyMsgGUID = '',
) {
  // Each message gets a GUID of its own; `write` is given the past moment in place of now.
  const wish = { ConversationId, Message, ReplyMsgGUID, MessageTypeId: MessageType.text, GUID: randomUUID() };
  return (await write(userId, wish, minutesAgo(minutes))).GUID;
}

/** Pictures of the shop, by number, sent together. */
async function show(LocalConversationId: number, userId: number, minutes: number, pictures: number[]) {
  // One picture is no group, so only two or more share a GUID.
  const GroupImageGUID = pictures.length > 1 ? randomUUID() : '';
  const guids: string[] = [];
  for (const [i, n] of pictures.entries()) {
    // Each picture is dated one second after the one before, which keeps their order when sorted
    // by `CreatedOn`. With 38 minutes and seven pictures the last is at 38 - 6/60 = 37.9 minutes
    // ago.
    const [ConversationMessageGUID, at] = [randomUUID(), minutesAgo(minutes - i / 60)];
    const [FileName, MIMEType] = [`winkel-${n}.jpg`, 'image/jpeg'];
    const announced = { LocalConversationId, ConversationMessageGUID, FileName, MIMEType, GroupImageGUID };
    // The message is announced first, then the file is stored, and `takeFile` joins the two by the
    // message's GUID. Both steps get the same moment.
    await announceFile(userId, { ...announced, Message: '', FileSize: 0 }, at);
    const file = await storeFile(
      createReadStream(new URL(`../demo/art/demo-${n}.jpg`, import.meta.url)),
      { Name: FileName, Kind: 'upload', UserId: userId, IsParked: true },
      [{ types: [MIMEType], maxSize: Infinity }],
    );
    await takeFile(ConversationMessageGUID, file, true, at);
    guids.push(ConversationMessageGUID);
  }
  // In the order of `pictures`, so that a caller can quote one by its place.
  return guids;
}

export async function makeDemoChat() {
  // Each conversation must be started before its first message, so the minutes given here are
  // larger than those of the messages that follow.
  const withSanne = (userId: number, minutes: number) =>
    startOneOnOne(sanne, userId, utrecht, minutesAgo(minutes));

  const toDaan = await withSanne(daan, 6 * day);
  const asked = await say(toDaan, sanne, 5 * day + 40, 'Kun jij zaterdag mijn vroege dienst doen?');
  const agreed = await say(toDaan, daan, 5 * day, 'Is goed, ik neem hem over');

  const toPeter = await withSanne(peter, 6 * day);
  const wondered = await say(toPeter, sanne, 4 * day + 90, 'Wanneer staat het nieuwe rooster erop?');
  const promised = await say(toPeter, peter, 4 * day, 'Ik zet je rooster zo online.');

  const toLotte = await withSanne(lotte, 3 * day);
  const begged = await say(
    toLotte,
    lotte,
    day + 200,
    'Heb je een foto van de nieuwe zithoek voor het nieuws?',
  );
  await show(toLotte, sanne, day + 150, [5]);

  // This has to come before the lookup below, which counts on the channel of that store and
  // department being there.
  await updateChannels(minutesAgo(30 * day));
  const { kassa, wonen } = demoDepartments;
  const channel = (await Conversation.first((q) =>
    q.where('StoreId', '=', utrecht).where('DepartmentId', '=', kassa),
  ))!;
  // in Utrecht the people of the shop floor help out at the counter
  await ChannelGuest.create({ ConversationId: channel.Id, DepartmentId: wonen });
  // Runs once more because the guest department was not yet there the first time, and still well
  // before the first message in the channel.
  await updateChannels(minutesAgo(29 * day));
  const rules = await say(
    channel.Id,
    peter,
    day + 60,
    'Nieuwe retourregels vanaf 1 januari: met kassabon 30 dagen, zonder bon alleen ruilen.',
  );

  const toEmre = await withSanne(emre, 2 * day);
  const offered = await say(toEmre, emre, 50, 'Zaterdag om 9 uur samen de etalage doen?');
  const fine = await say(toEmre, sanne, 46, 'Top, tot zaterdag!');

  // The group gets its own date, 20 days back, so its start lies before everything said in it.
  const team = await startGroup(
    sanne,
    utrecht,
    { ConversationTitle: 'Team Wonen Utrecht', userIds: [jamila, daan, naomi] },
    minutesAgo(20 * day),
  );
  const plan = await say(team.id, sanne, day + 30, 'Morgen bouwen we het woonplein om. Wie is er vroeg?');
  await say(team.id, jamila, 41, 'Ik ben er al. De oude tafels zijn weg.');
  // The upload goes before `sendVideo`, which refers to the video by the same file name.
  await uploadDemoVideo(jamila, 'woonplein.mp4');
  const clip = { ConversationMessageGUID: randomUUID(), FileName: 'woonplein.mp4', MIMEType: 'video/mp4' };
  const words = { LocalConversationId: team.id, Message: 'Zo ziet het er nu uit.', FileSize: 0 };
  await sendVideo(jamila, { ...clip, ...words }, minutesAgo(40));
  await say(team.id, naomi, 36, 'Mooi! Vergeet de nooduitgang niet vrij te houden.');
  await say(team.id, daan, 30, 'Ik sta bij het magazijn.');
  await say(team.id, daan, 29, 'de nieuwe lampen zijn binnen, wie helpt met uitpakken?');

  const toJamila = await withSanne(jamila, 10 * day);
  const morning = await say(toJamila, jamila, 39, 'Goedemorgen! De eerste tafel staat. Zo goed?');
  // Picture 2 is shown twice on purpose of the list itself: the number only chooses the artwork,
  // and each showing is a message with its own GUID.
  const pictures = await show(toJamila, jamila, 38, [2, 1, 4, 3, 5, 6, 2]);
  const nice = 'Prachtig. Zet de tafellampen vooraan, die zijn in de aanbieding.';
  // Quotes the first picture of the seven by the GUID that `show` gave back.
  const praised = await say(toJamila, sanne, 31, nice, pictures[0]);
  await say(toJamila, jamila, 4, 'Doe ik.');
  await say(toJamila, jamila, 3, 'Kun jij de prijskaartjes meenemen?');

  // What is left out stays unread for Sanne: the five later messages of the team, and Jamila's
  // last two of 4 and 3 minutes ago.
  await markRead(sanne, [agreed, promised, begged, rules, offered, morning, ...pictures]);
  // The others' reading decides whether Sanne's own messages show as read. Lotte is not in this
  // list, so the picture sent to her stays at sent. The first of each row is the reader, the rest
  // are the messages.
  for (const [reader, ...seen] of [
    [daan, asked, plan],
    [peter, wondered],
    [emre, fine],
    [jamila, praised, plan],
  ] as const)
    await markRead(reader, seen);
}
