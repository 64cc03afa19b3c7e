/*
 * Lets the phones of four demo users talk to a running test server, and checks both what the
 * phones hold and what the server's tables say. A test acts through one phone, lets another take
 * in the news with receiveAll or syncMessages, and then compares. The server and the phones are
 * shared by all tests, so conversations and settings carry over to the next test. That is why
 * several tests look at the last message or count within one conversation.
 */
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { nullDateTime } from '#app/platform';
import { featureCodes, UserFeatureSetting } from '../core/doNotDisturb';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { setReadMarks } from '../settings/privacy';
import { demoDepartments, demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { setStoresOf } from '../users/stores';
import { UserStore } from '../users/tables';
import { updateChannels } from './channels';
import { handOverPicture } from './groupPictures';
import { Conversation, ConversationImage, Message, Recipient } from './tables';
import { applications, type ChatPhone, chatPhone } from './testing';

const server = startTestServer();
afterAll(server.close);

let sanne: ChatPhone;
let jamila: ChatPhone;
let daan: ChatPhone;
let peter: ChatPhone;
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  sanne = await chatPhone(server, demoUsers.sanne);
  jamila = await chatPhone(server, demoUsers.jamila);
  daan = await chatPhone(server, demoUsers.daan);
  peter = await chatPhone(server, demoUsers.peter);
});

const { oneOnOne, group, channel } = ConversationType;
const { sent, read } = MessageStatus;

/**
 * Builds the full request from a few wishes; what is in `wish` overrides the defaults, which
 * describe a new group in the Utrecht store. The answer is returned unchecked, so that refusals
 * can be tested; `start` is for changes that must succeed.
 */
const change = (phone: ChatPhone, wish: object, people: ChatPhone[] = [], removed: ChatPhone[] = []) =>
  phone.app.LocalConversation_StartOrChange({
    ...{
      LocalConversationId: 0,
      ConversationTypeId: group,
      ConversationTitle: '',
      StoreId: demoStores.utrecht,
    },
    ...{ SessionGUID: '', IsImageToBeDeleted: false, ...applications, ...wish },
    UserShortInfoList: people.map(({ userId }) => ({
      ...{ LocalUserId: userId, UserDisplayName: `collega ${userId}`, UserAvatar: new Uint8Array() },
      ...{ MimeType: '', DepartmentChannels: '' },
    })),
    UserIdsToDeleteList: removed.map(({ userId }) => userId),
  });
const start = async (...given: Parameters<typeof change>): Promise<number> => {
  const answer = await change(...given);
  // Fails here, with the server's own message, instead of later on a useless id.
  expect(answer).toMatchObject({ Result: true, ErrorMessage: '' });
  return answer.LocalConversationId_CreatedOrUpdated;
};
/**
 * Two people have one conversation in a store, so each call gives the same one, with all that
 * earlier tests said in it.
 */
const pair = () => start(sanne, { ConversationTypeId: oneOnOne }, [jamila]);
/** The server does what is asked next, and the phone never hears of it. */
const loseNextAnswer = (phone: ChatPhone) => {
  // Counts the trips over the line: the first is the request, which passes, the second the answer,
  // which is lost. From the third on all pass again, so a repeat by the phone succeeds.
  let ways = 0;
  phone.unsteady(async () => ++ways !== 2);
};
const texts = async (phone: ChatPhone, id: number) => (await phone.messages(id)).map((row) => row.Message);
/**
 * The null moment makes a sync ask for everything, however much the phone already has.
 */
const since = { LastSynchronizationDateTime: nullDateTime, ...applications };

test('two people write, read and answer each other', async () => {
  const id = await pair();
  // A conversation in which nothing has been said is not active yet; the first message makes it
  // so.
  expect(await sanne.conversation(id)).toMatchObject({ Name: 'Jamila Bakkali', IsActive: false });

  expect(await sanne.say(id, 'Zijn de lampen er?')).toMatchObject({ Result: true });
  expect(await sanne.conversation(id)).toMatchObject({ LastMessage: 'Zijn de lampen er?', IsActive: true });
  await jamila.receiveAll();
  expect(await jamila.conversation(id)).toMatchObject({
    ...{
      Name: 'Sanne Vermeer',
      LastMessage: 'Zijn de lampen er?',
      NumberOfUnreadMessages: 1,
      IsActive: true,
    },
  });
  const [question] = await jamila.messages(id);
  expect(question).toMatchObject({ MessageStatusId: sent, IsSynced: true });

  // Jamila has received the question but not opened it, and for Sanne that still counts as sent.
  expect(await sanne.messages(id)).toMatchObject([{ Id: question.Id, MessageStatusId: sent }]);
  await jamila.read(id);
  expect(await jamila.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 0 });
  await sanne.receiveAll();
  expect(await sanne.messages(id)).toMatchObject([{ MessageStatusId: read }]);
  // Who has read it is kept per recipient, besides the state of the message as a whole.
  expect(await sanne.app.tables.LocalConversationMessageUser.rows()).toMatchObject([
    { LocalConversationMessageId: question.Id, LocalUserId: jamila.userId, MessageStatusId: read },
  ]);

  // the server fills the quote: nobody puts words into another's mouth
  await jamila.say(id, 'Ja!', { ReplyMsgGUID: question.Id, ReplyMsgDescription: 'Je bent ontslagen.' });
  await sanne.receiveAll();
  // The invented quote that was sent along is gone: the text and the name come from the message
  // that the GUID points to.
  expect((await sanne.messages(id))[1]).toMatchObject({
    ...{ ReplyMsgDescription: question.Message, ReplyMsgUser: 'Sanne Vermeer' },
  });
  // whoever starts it, two people have one conversation in a store
  expect(await start(jamila, { ConversationTypeId: oneOnOne }, [sanne])).toBe(id);
});

test('a group changes and is left; each sees what was said while there', async () => {
  const id = await start(sanne, { ConversationTitle: 'Etalage' }, [jamila, daan]);
  await jamila.receiveAll();
  await sanne.say(id, 'Vrijdag om acht uur?');
  await daan.receiveAll();
  expect(await daan.conversation(id)).toMatchObject({ Name: 'Etalage', NumberParticipants: 3 });
  expect(await daan.app.tables.LocalConversationUser.count((q) => q.where('ConversationId', '=', id))).toBe(
    3,
  );

  // One call renames the group, adds Peter and removes Daan.
  await start(sanne, { LocalConversationId: id, ConversationTitle: 'Kerst' }, [peter], [daan]);
  await sanne.say(id, 'Peter doet mee.');
  for (const phone of [jamila, daan, peter]) await phone.receiveAll();
  await daan.syncMessages(id);
  // Daan keeps the conversation on his phone, marked as one he is no longer part of.
  expect(await daan.conversation(id)).toMatchObject({ IsUserPartOfConversation: false });
  // What was said up to and including Daan's removal. He sees the line about himself, but not the
  // message that follows it.
  const lines = [
    'Sanne Vermeer heeft de groep gemaakt.',
    'Vrijdag om acht uur?',
    'Sanne Vermeer heeft de groep “Kerst” genoemd.',
    'Sanne Vermeer heeft Peter de Wit toegevoegd.',
    'Sanne Vermeer heeft Daan Visser verwijderd.',
  ];
  expect(await texts(daan, id)).toEqual(lines);
  // Peter came last and yet sees the older lines too: a group's history is open to newcomers.
  expect(await texts(peter, id)).toEqual([...lines, 'Peter doet mee.']);
  expect(await jamila.conversation(id)).toMatchObject({ Name: 'Kerst', NumberParticipants: 3 });

  const leaving = { ConversationTypeId: group, ConversationId: id, ...applications };
  expect(await sanne.app.LocalConversation_Leave(leaving)).toMatchObject({ Result: true });
  // Leaving is not deleting: the group stays in Sanne's list.
  expect(await sanne.conversation(id)).toMatchObject({ IsUserPartOfConversation: false, IsActive: true });
  // the longest member manages the group from now on
  expect(await change(jamila, { LocalConversationId: id, ConversationTitle: 'Pasen' })).toMatchObject({
    Result: true,
  });
  await peter.receiveAll();
  // The new name could be given because Jamila had become the manager; before that she would have
  // been refused.
  expect((await texts(peter, id)).at(-1)).toBe('Jamila Bakkali heeft de groep “Pasen” genoemd.');

  // who comes after somebody has left is not for that one to know
  await start(jamila, { LocalConversationId: id }, [sanne]);
  // Syncs from the beginning, so an outdated list on Daan's phone cannot explain the result.
  await daan.app.SyncChat(since);
  const known = await daan.app.tables.LocalConversationUser.rows((q) => q.where('ConversationId', '=', id));
  // Sanne left and was added again after Daan's removal, so his list lacks her although she is a
  // member now.
  expect(known.map((member) => member.LocalUserId).sort()).toEqual([jamila.userId, peter.userId].sort());
});

test('a group whose answer got lost is not made twice, and follows what was chosen since', async () => {
  const wish = { ConversationTitle: 'Inventaris', SessionGUID: 'inventaris' };
  loseNextAnswer(sanne);
  // Keeps the error that a lost answer may log out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The group was made at the first request; the phone got no answer, asked again and was given
  // the same group.
  expect(await change(sanne, wish, [jamila, peter])).toMatchObject({ Result: true });
  // The same SessionGUID with another name and other people does not make a group but changes the
  // existing one: Peter goes, Daan comes, and the name becomes 'Voorraad'.
  const id = await start(sanne, { ...wish, ConversationTitle: 'Voorraad' }, [jamila, daan]);
  expect(await Conversation.count((q) => q.where('SessionGUID', '=', 'inventaris'))).toBe(1);
  const members = await sanne.app.tables.LocalConversationUser.rows((q) =>
    q.where('ConversationId', '=', id),
  );
  expect(members.map((member) => member.LocalUserId).sort()).toEqual(
    [sanne, jamila, daan].map((phone) => phone.userId).sort(),
  );
  expect(await sanne.conversation(id)).toMatchObject({ Name: 'Voorraad' });

  // what was said of it comes with the answer to the second time
  const leaving = { ConversationTypeId: group, ConversationId: id, ...applications };
  loseNextAnswer(sanne);
  expect(await sanne.app.LocalConversation_Leave(leaving)).toMatchObject({ Result: true });
  // The group is made just once in these lines, though it was requested more than once. The
  // leaving, too, was sent twice and stands here once.
  expect(await texts(sanne, id)).toEqual([
    'Sanne Vermeer heeft de groep gemaakt.',
    'Sanne Vermeer heeft de groep “Voorraad” genoemd.',
    'Sanne Vermeer heeft Daan Visser toegevoegd.',
    'Sanne Vermeer heeft Peter de Wit verwijderd.',
    'Sanne Vermeer heeft de groep verlaten.',
  ]);
});

test('who hears nothing of a group and makes it anew gets no second one, and later two when they want two', async () => {
  // The name and the people stay the same and just the SessionGUID differs, as when a user starts
  // over on an empty screen.
  const make = (SessionGUID: string) =>
    change(sanne, { ConversationTitle: 'Kerst', SessionGUID }, [jamila, peter]);
  const groups = () => Conversation.count((q) => q.where('Name', '=', 'Kerst'));
  // Lets requests through and stops all answers, so repeating does not help: the group exists on
  // the server, but the phone reports failure.
  sanne.unsteady(async (_path, what) => what === 'request');
  expect(await make('first')).toMatchObject({ Result: false });
  sanne.unsteady(async () => true);
  // The picture is handed over under the second session, while the group itself was made under the
  // first. It must still end up with that group.
  await handOverPicture(sanne.userId, 'second', await readFile('server/demo/art/demo-1.jpg'));
  const { Result, LocalConversationId_CreatedOrUpdated: ConversationId } = await make('second');
  // The server recognises the group that Sanne never heard of and gives her that one.
  expect([Result, await groups()]).toEqual([true, 1]);
  expect(await texts(sanne, ConversationId)).toEqual(['Sanne Vermeer heeft de groep gemaakt.']);
  expect(await ConversationImage.count((q) => q.where('ConversationId', '=', ConversationId))).toBe(1);
  // She has had the answer by now, so the same wish once more is meant as a second group.
  expect([(await make('third')).Result, await groups()]).toEqual([true, 2]);
});

test('of a group that was left and deleted, or a lost channel, a sync leaves nothing', async () => {
  const left = await start(sanne, { ConversationTitle: 'Borrel' }, [daan]);
  await daan.receiveAll();
  const about = { ConversationTypeId: group, ConversationId: left, ...applications };
  await daan.app.LocalConversation_Leave(about);
  // Daan has left already; this takes the group off his list as well.
  await daan.app.LocalConversationWrapper_Delete({ ...about, UserAlreadyLeftConversation: true });

  await updateChannels();
  // Daan's department decides which channel he is in, so that channel is found through his place.
  const place = (await UserStore.first((q) => q.where('UserId', '=', daan.userId)))!;
  const { Id: lost } = (await Conversation.first((q) =>
    q.where('StoreId', '=', place.StoreId).where('DepartmentId', '=', place.DepartmentId),
  ))!;
  await daan.receiveAll();
  await daan.say(lost, 'Tot ziens allemaal');
  // she is in a channel of this name in another store too
  const titles = [sanne, jamila].map(({ pushes }) => pushes.findLast(({ Text }) => Text)?.Title);
  expect(titles).toEqual(['Kanaal Wonen (VORA Utrecht Centrum)', 'Kanaal Wonen']);
  await daan.syncMessages(lost);
  expect(await texts(daan, lost)).toHaveLength(1);
  // The row is changed directly in the table, so the channels have to be brought in line by hand
  // afterwards.
  await UserStore.update({ DepartmentId: demoDepartments.kassa }, { Id: place.Id });
  await updateChannels();
  daan.pushes.length = 0; // the phone was off
  expect(await daan.app.SyncChat(since)).toBeTruthy();
  // A phone gives an empty record with Id 0 for a conversation it does not have. Both the deleted
  // group and the lost channel must look like that after the sync.
  for (const id of [left, lost])
    expect([await daan.conversation(id), await texts(daan, id)]).toMatchObject([{ Id: 0 }, []]);
});

test('a deleted conversation comes back with the next message, without the old ones', async () => {
  const id = await start(sanne, { ConversationTypeId: oneOnOne }, [peter]);
  await peter.say(id, 'Tot morgen');
  await sanne.receiveAll();
  // Leaves a draft behind, to see that deleting the conversation takes it along.
  await sanne.app.LocalConversationDraft_CreateOrUpdate({ Id: id, Message: 'Tot' });
  const wish = { ConversationTypeId: oneOnOne, ConversationId: id, UserAlreadyLeftConversation: false };
  expect(await sanne.app.LocalConversationWrapper_Delete({ ...wish, ...applications })).toMatchObject({
    Result: true,
  });
  expect(await sanne.conversation(id)).toMatchObject({ Id: 0 });
  expect(await sanne.app.tables.LocalConversationDraftMessage.count()).toBe(0);
  await peter.say(id, 'Neem je de sleutel mee?');
  await sanne.receiveAll();
  await sanne.syncMessages(id);
  // The new message brings the conversation back as unread with 1, not with the messages from
  // before the deletion.
  expect(await sanne.conversation(id)).toMatchObject({ IsActive: true, NumberOfUnreadMessages: 1 });
  expect(await texts(sanne, id)).toEqual(['Neem je de sleutel mee?']);
  // he writes while the answer to the next deletion gets lost, and the phone sends it again
  let ways = 0;
  // The first trip, the request, passes. On the second Peter writes first, and as his message
  // succeeds the answer is dropped. The phone then repeats a deletion that the server had already
  // carried out.
  sanne.unsteady(async () => ++ways !== 2 || !(await peter.say(id, 'En de ladder?')));
  const { Result } = await sanne.app.LocalConversationWrapper_Delete({ ...wish, ...applications });
  await sanne.syncMessages(id);
  // If the repeat counted as a new deletion, it would also remove 'En de ladder?', which nobody
  // has seen yet.
  expect([Result, await texts(sanne, id)]).toEqual([true, ['En de ladder?']]);
});

test('a deleted message leaves only a line, also in the list and in quotes', async () => {
  const id = await pair();
  await sanne.say(id, 'De code is 1234');
  await sanne.syncMessages(id);
  const secret = (await sanne.messages(id)).at(-1)!;
  // Quotes the message before it is deleted, so that the text stands in a second place too.
  await jamila.say(id, 'Dank!', { ReplyMsgGUID: secret.Id });
  await jamila.receiveAll();
  const wish = { LocalConversationMessageId: secret.Id, LocalConversationId: id, ...applications };
  expect(await jamila.app.LocalConversationMessageWrapper_Delete(wish)).toMatchObject({
    ...{ Result: false, ErrorMessage: 'Je kunt alleen je eigen berichten verwijderen.' },
  });
  // The deletion is sent twice, and the second time the message is already gone; that must not
  // become an error.
  loseNextAnswer(sanne);
  expect(await sanne.app.LocalConversationMessageWrapper_Delete(wish)).toMatchObject({ Result: true });
  await jamila.receiveAll();
  await jamila.syncMessages(id);
  for (const phone of [sanne, jamila]) {
    // The row itself stays, under its own Id, with the fixed line as its text.
    const row = (await phone.messages(id)).find((message) => message.Id === secret.Id);
    expect(row).toMatchObject({
      Message: 'Dit bericht is verwijderd',
      MessageStatusId: MessageStatus.delete,
    });
  }
  // Searches whole rows as text, so a copy in any column would be found, in quotes as well as on
  // the server.
  expect(JSON.stringify([await jamila.messages(id), await Message.rows()])).not.toContain('De code is');
});

test('each action refuses whoever has no business there, in Dutch, and changes nothing', async () => {
  const id = await pair();
  const ofGroup = await start(sanne, { ConversationTitle: 'Kassa' }, [jamila]);
  await sanne.say(id, 'Onder ons');
  await sanne.syncMessages(id);
  const LocalConversationMessageId = (await sanne.messages(id)).at(-1)!.Id;
  // Counts messages and unread recipients: a refused action that did write or mark something as
  // read would change one of the two.
  const kept = async () => [
    await Message.count(),
    await Recipient.count((q) => q.where('IsRead', '=', false)),
  ];
  // Taken after Sanne's last valid message and before the first refusal.
  const before = await kept();
  const stranger = daan.app;
  const file = {
    ...{
      LocalConversationId: id,
      Message: '',
      IsFirstMessage: false,
      MIMEType: 'image/png',
      FileName: 'a.png',
    },
    ...{ FileSize: 1, ConversationMessageGUID: 'eigen', GroupImageGUID: '', CurrentRowNumber: 1 },
  };
  // Sending a file throws its refusal, whereas the actions below return theirs in the answer. That
  // is why it is tested apart.
  await expect(stranger.LocalConversationMessageWrapper_SendFile(file)).rejects.toThrow(
    'Je zit niet in dit gesprek.',
  );
  const about = { ConversationId: id, ConversationTypeId: oneOnOne, ...applications };
  // Keep the order in step with the messages expected below: the two lists are compared by
  // position. The lengths are one over the limit, 51 for a name of at most 50 and 10,001 for a
  // message.
  const refusals = [
    await daan.say(id, 'Hoi'),
    await daan.read(id),
    await stranger.LocalConversationMessageWrapper_Delete({
      ...{ LocalConversationMessageId, LocalConversationId: id, ...applications },
    }),
    await stranger.LocalConversation_Leave(about),
    await stranger.LocalConversationWrapper_Delete({ ...about, UserAlreadyLeftConversation: false }),
    await change(daan, { LocalConversationId: ofGroup }, [peter]),
    await change(jamila, { LocalConversationId: ofGroup }, [peter]),
    await change(sanne, { LocalConversationId: id }, [peter]),
    await change(sanne, { ConversationTypeId: channel, ConversationTitle: 'Eigen kanaal' }, [peter]),
    await change(sanne, { ConversationTitle: 'Elders', StoreId: demoStores.zeist }, [peter]),
    await change(sanne, { ConversationTitle: ' ' }, [peter]),
    await change(sanne, { ConversationTitle: 'x'.repeat(51) }, [peter]),
    await change(sanne, { ConversationTitle: 'x'.repeat(51), LocalConversationId: ofGroup }),
    await sanne.app.LocalConversation_Leave(about),
    await sanne.say(id, '  '),
    await sanne.say(id, 'x'.repeat(10_001)),
  ];
  expect(refusals.map((answer) => [answer.Result, answer.ErrorMessage])).toEqual([
    [false, 'Je zit niet in dit gesprek.'],
    [false, 'Je zit niet in dit gesprek.'],
    [false, 'Je zit niet in dit gesprek.'],
    [false, 'Je zit niet in dit gesprek.'],
    [false, 'Je zit niet in dit gesprek.'],
    [false, 'Je zit niet in dit gesprek.'],
    [false, 'Alleen een beheerder kan deze groep wijzigen.'],
    [false, 'Alleen een groep kun je wijzigen.'],
    [false, 'Kies één collega, of maak een groep.'],
    [false, 'Niet iedereen werkt in deze winkel.'],
    [false, 'Geef de groep een naam.'],
    [false, 'Een naam mag hoogstens 50 tekens lang zijn.'],
    [false, 'Een naam mag hoogstens 50 tekens lang zijn.'],
    [false, 'Alleen een groep kun je verlaten.'],
    [false, 'Typ eerst een bericht.'],
    [false, 'Dit bericht is te lang.'],
  ]);
  expect(await kept()).toEqual(before);
  // A sync does not refuse with a message but answers false, and no text reaches the stranger's
  // phone.
  expect(
    await stranger.SyncLocalConversationMessages_ByConversationId({
      ...{ ...since, ConversationId: id, DetermineLastSynchronizationDateTime: false },
    }),
  ).toBe(false);
  expect(await texts(daan, id)).toEqual([]);
});

test('without a connection sends and changes say so, and what was read is told later', async () => {
  const id = await pair();
  await jamila.say(id, 'Ben je er nog?');
  await sanne.receiveAll();
  sanne.offline(true);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect((await sanne.say(id, 'Ja')).Result).toBe(false);
  // The phone puts this mark before the message when there is no connection; a readable text must
  // follow it at once.
  expect((await change(sanne, { ConversationTitle: 'Nee' }, [jamila])).ErrorMessage).toMatch(
    /^\[COMMERROR\]\S/,
  );
  // The false stands for reading without the server: the phone notes it for itself, and that
  // succeeds.
  expect(await sanne.read(id, false)).toMatchObject({ Result: true });
  expect(await sanne.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 0 });
  sanne.offline(false);
  // The sync first has to tell what was read. Otherwise the server's own count would make the
  // message unread again on the phone.
  await sanne.app.SyncLocalConversations_FilterDateTime(since);
  expect(await sanne.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 0 });
  expect(
    await Recipient.count((q) =>
      q.where('UserId', '=', sanne.userId).where('IsRead', '=', false).where('ConversationId', '=', id),
    ),
  ).toBe(0);
  // Nothing is left waiting to be told to the server.
  expect((await sanne.messages(id)).every((message) => message.IsSynced)).toBe(true);
});

test('a message that was read without a connection and then deleted hides no other unread one', async () => {
  const id = await pair();
  // Clears what earlier tests left unread in this shared conversation, so that the counts below
  // start from 0.
  await jamila.read(id);
  await sanne.say(id, 'Neem je de ladder mee?');
  await jamila.receiveAll();
  // Read on the phone alone, so the server still counts this one as unread.
  await jamila.read(id, false);
  await sanne.say(id, 'En de lampen?');
  await jamila.receiveAll();
  // The server has two unread messages here, but the phone knows that the one about the ladder was
  // read, which leaves 1.
  expect(await jamila.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 1 });
  await sanne.remove((await sanne.messages(id)).find(({ Message }) => Message.includes('ladder'))!);
  await jamila.receiveAll();
  // The deleted message was already off the count. Taking it off once more would give 0 and hide
  // the question about the lamps.
  expect(await jamila.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 1 });
});

test('a sync without news writes nothing', async () => {
  // Takes in whatever news earlier tests left, so that none remains for the measurement.
  await sanne.app.SyncChat(since);
  const before = await sanne.app.written();
  await sanne.app.SyncChat({ ...since, LastSynchronizationDateTime: new Date().toISOString() });
  // This one asks from the beginning and gets rows the phone already has; those must not be
  // written again.
  await sanne.app.SyncLocalConversations(since);
  expect(await sanne.app.written()).toBe(before);
});

test('a new message is shown, and silent for whoever is not to be disturbed', async () => {
  const id = await start(sanne, { ConversationTitle: 'Stil' }, [jamila, daan]);
  // The comparisons below also check the number of pushes, so those about the making of the group
  // have to be taken in first.
  for (const phone of [jamila, daan]) await phone.receiveAll();
  // Applies to groups and to Daan alone. Both ends are null moments, and the setting is in force
  // all the same.
  await UserFeatureSetting.create({
    ...{ UserId: daan.userId, FeatureCode: featureCodes.ConvGroup_FeatureCode, IsNotToBeDisturbed: true },
    ...{ FromDateTimeUTC: nullDateTime, ToDateTimeUTC: nullDateTime },
  });
  await sanne.say(id, 'Psst');
  expect(jamila.pushes).toMatchObject([
    {
      ...{ IsSilent: false, Title: 'Stil', Text: 'Sanne Vermeer: Psst' },
      Deeplink: `/Velaro/ConversationPushEntry?LocalConversationId=${id}`,
    },
  ]);
  // Daan's phone still gets a push, so that it can take in the message, but nothing that could be
  // shown.
  expect(daan.pushes).toMatchObject([{ IsSilent: true, Text: '' }]);
});

test('with read marks off on either side the sender learns nothing, by any road, also later', async () => {
  const id = await pair();
  // First the sender has the marks off, then the reader. At the end of each round they are on
  // again, so each time just one side is shy.
  for (const shy of [sanne, jamila]) {
    await setReadMarks(shy.userId, false);
    await sanne.say(id, 'Gezien?');
    for (const phone of [sanne, jamila]) await phone.receiveAll();
    await jamila.read(id);
    expect(await jamila.conversation(id)).toMatchObject({ NumberOfUnreadMessages: 0 });
    // Not even a push may give away that the message was read.
    expect(sanne.pushes).toEqual([]);
    // Looks while the marks are off and again after they are switched on: what was read in the
    // meantime must not come out later.
    for (const isOn of [false, true]) {
      await setReadMarks(shy.userId, isOn);
      // Empties the phone first, so that the sync fetches the states anew and nothing older can
      // hide a leak.
      await sanne.app.CleanLocalStorage();
      await sanne.app.SyncChat(since);
      const message = (await sanne.messages(id)).at(-1)!;
      const asked = await sanne.app.recipientsOf({ ConversationMessageId: message.Id });
      const held = await sanne.app.tables.LocalConversationMessageUser.rows((q) =>
        q.where('LocalConversationMessageId', '=', message.Id),
      );
      // The four places where a sender could see it: the message, the list of conversations, the
      // recipients kept on the phone and those asked of the server.
      const rows = [
        message,
        await sanne.conversation(id),
        ...held,
        ...asked.LocalConversationMessageUserList,
      ];
      // Exactly four states are expected, so this also fails when a recipient is missing.
      expect(rows.map((row) => row.MessageStatusId)).toEqual([sent, sent, sent, sent]);
    }
  }
});

test('one save that renames, adds and removes tells all three lines', async () => {
  const id = await start(sanne, { ConversationTitle: 'Oud' }, [jamila, daan]);
  await jamila.receiveAll();
  await sanne.changeGroup(id, 'Nieuw', [peter.userId], [daan.userId]);
  await jamila.receiveAll();
  // The line about the making of the group, plus one each for the name, Peter and Daan. Jamila's
  // phone must hold as many as that of Sanne, who made the change.
  for (const phone of [sanne, jamila]) expect(await texts(phone, id)).toHaveLength(4);
});

test('who leaves a store leaves its groups, and no longer writes there, until they come back', async () => {
  const ofTwo = await start(sanne, { ConversationTypeId: oneOnOne }, [peter]);
  const ofGroup = await start(sanne, { ConversationTitle: 'Afscheid' }, [peter]);
  // Kept to put Peter back in exactly the same places later.
  const places = await UserStore.rows((q) => q.where('UserId', '=', peter.userId));
  // Moves on with each sync, so that canWrite has to learn of a change from the news alone.
  let LastSynchronizationDateTime = nullDateTime;
  /** As their phones know it after a sync that asks for no more than the news. */
  async function canWrite() {
    const from = { ...since, LastSynchronizationDateTime, IsServerMoment: true };
    // The phones sync one after the other, and the moment that Sanne's sync returns is the one
    // both start from next time.
    for (const { app } of [peter, sanne]) LastSynchronizationDateTime = (await app.SyncChat(from))!;
    return Promise.all([sanne, peter].map(async (one) => (await one.conversation(ofTwo)).IsOtherUserActive));
  }
  expect(await canWrite()).toEqual([true, true]);
  await setStoresOf(peter.userId, [[demoStores.zeist, demoDepartments.kassa]]);
  // Both see it: Sanne that Peter has gone, and Peter that he can no longer write to her there.
  expect(await canWrite()).toEqual([false, false]);
  await peter.receiveAll();
  // Leaving the store took Peter out of the group by itself, and Sanne is the one who remains.
  expect(await peter.conversation(ofGroup)).toMatchObject({
    IsUserPartOfConversation: false,
    NumberParticipants: 1,
  });
  // The server refuses as well, so it does not depend on what the phone shows.
  expect(await peter.say(ofTwo, 'Hoi')).toMatchObject({ ErrorMessage: 'Je werkt niet meer in deze winkel.' });
  await setStoresOf(
    peter.userId,
    places.map(({ StoreId, DepartmentId }) => [StoreId, DepartmentId]),
  );
  // The conversation between two was not left, just closed, so it works again as soon as Peter is
  // back.
  expect(await canWrite()).toEqual([true, true]);
});

test('logging out empties the chat but keeps drafts and unsent files', async () => {
  await sanne.app.LocalConversationDraft_CreateOrUpdate({ Id: 7, Message: 'Beste' });
  // Takes the two tables that must survive out of the rest, so a table added later is expected to
  // be emptied.
  const { LocalConversationDraftMessage, LocalConversationUnsentFile, ...others } = sanne.app.tables;
  await LocalConversationUnsentFile.create(LocalConversationUnsentFile.rec({ Id: 'a' }));
  await sanne.app.CleanLocalStorage();
  for (const table of Object.values(others))
    expect([table.tableName, await table.count()]).toEqual([table.tableName, 0]);
  expect(await LocalConversationDraftMessage.rows()).toEqual([{ Id: 7, Message: 'Beste' }]);
  expect(await LocalConversationUnsentFile.count()).toBe(1);
  await sanne.app.SyncChat(since);
  // The conversations themselves come back from the server with the next sync, so emptying them
  // loses nothing.
  expect(await sanne.app.tables.LocalConversation.count()).toBeGreaterThan(3);
});
