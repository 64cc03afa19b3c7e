// What the chooser and the information panel may ask, and who may ask it.
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { FileRec } from '#app/libraries/DOvuri_Lib/records';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { GeneralConfiguration } from '../libraries/tables';
import { makeDemoChoices } from '../settings/demo';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { User } from '../users/tables';
import { startOneOnOne } from './conversations';
import { makeDemoChat } from './demo';
import { handOverPicture } from './groupPictures';
import { changeGroup, leaveGroup, startGroup } from './groups';
import { fileURLOf, smallFileURLOf } from './messageRows';
import { standingFor } from './standing';
import { ConversationImage, Message } from './tables';

/**
 * All tests share this server and its data, so a group, picture or setting that one test changes
 * is still changed for the tests after it.
 */
const server = startTestServer();
afterAll(server.close);
const { utrecht, zeist } = demoStores;
const { sanne, jamila, daan, lotte, ruben } = demoUsers;

/**
 * Merges the actions of four modules into one object for the given user; a name that two of them
 * export would come from the later spread.
 */
const phoneOf = async (userId: number) =>
  (
    await server.person(userId, async () => ({
      ...(await import('#app/chat/Chatting_MCW/chooser/serverActions')),
      ...(await import('#app/chat/Chatting_MCW/panel/serverActions')),
      ...(await import('#app/chat/Chatting_MCW/serverActions')),
      ...(await import('#app/chat/Chatting_MCW/viewers/serverActions')),
    }))
  ).app;
let admin: Awaited<ReturnType<typeof phoneOf>>;
let member: typeof admin;
let outsider: typeof admin;
/**
 * Stays 0 until beforeAll has started the group, so it has to be read inside a test or a callback
 * and not while the file loads.
 */
let ConversationId = 0;
let picture: Uint8Array;
const group = { ConversationTitle: 'Etalage', userIds: [jamila, lotte] };
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  await makeDemoChoices();
  await makeDemoChat();
  // Makes one user inactive before the lists are asked for; the first test expects no R among its
  // letters.
  await User.update({ Is_Active: false }, { Id: ruben });
  ConversationId = (await startGroup(sanne, utrecht, group)).id;
  admin = await phoneOf(sanne);
  member = await phoneOf(jamila);
  outsider = await phoneOf(daan);
  picture = await readFile(new URL('../demo/art/demo-1.jpg', import.meta.url));
});

test('the colleagues are the active others of the store by name, and the members are marked', async () => {
  // A plus needs both flags, so a colleague who is marked only as original or only as selected
  // member would show up as a bare letter.
  const answer = await admin.GetFullUsers_ConversationParticipants({ StoreId: utrecht, ConversationId });
  const shown = answer.ConversationUser_DisplayList.map(
    (one) => one.FirstLetter + (one.IsInConversation_Original && one.IsInConversation_Selected ? '+' : ''),
  );
  // Only jamila and lotte carry a plus, being the userIds of the group; daan is listed without
  // one, and sanne, who asks, is left out.
  expect(shown).toEqual(['D', 'E', 'J+', 'L+', 'M', 'N', 'P']);
  expect(answer.UserShortInfo).toMatchObject({ LocalUserId: sanne, UserDisplayName: 'Sanne Vermeer' });
  expect((await admin.User_GetUserShortInfoForClient({})).UserShortInfo).toEqual(answer.UserShortInfo);
});

test('nobody learns about a store or a conversation that is not theirs', async () => {
  // With conversation 0 the membership check is skipped, so this refusal can only come from the
  // check on the store.
  await expect(
    outsider.GetFullUsers_ConversationParticipants({ StoreId: zeist, ConversationId: 0 }),
  ).rejects.toThrow('Je werkt niet in deze winkel.');
  const {
    GetFullUsers_ConversationParticipants,
    GetConversationById,
    GetOutOfOfficeTexts,
    GetOutOfOfficeText,
  } = outsider;
  // The store is one that daan may ask about, so the first of these gets past the store check and
  // is stopped by the membership check.
  for (const ask of [
    GetFullUsers_ConversationParticipants,
    GetConversationById,
    GetOutOfOfficeTexts,
    GetOutOfOfficeText,
  ])
    await expect(ask({ StoreId: utrecht, ConversationId })).rejects.toThrow('Je zit niet in dit gesprek.');
});

test('members are told who is away, until they leave', async () => {
  // A group of its own, because jamila leaves it below and the other tests need her in the shared
  // one.
  const { id } = await startGroup(sanne, utrecht, group);
  const away = async () =>
    (await member.GetOutOfOfficeTexts({ ConversationId: id })).UserOutOfOfficeMessageList;
  // Destructuring throws on an empty list, so at least one absent member is required; the empty
  // rest on the next line proves that lotte is the only one.
  const [{ UserId, OutOfOfficeMessage }, ...others] = await away();
  expect([UserId, others]).toEqual([lotte, []]);
  const withLotte = await startOneOnOne(sanne, lotte, utrecht);
  expect(await admin.GetOutOfOfficeText({ ConversationId: withLotte })).toEqual({
    OutOfOffice_Text: OutOfOfficeMessage,
  });
  await leaveGroup(jamila, id);
  // A former member gets an empty list, whereas somebody who was never in the conversation is
  // refused.
  expect(await away()).toEqual([]);
});

/**
 * The file always calls itself a JPEG, whatever bytes are given, which lets a later test show that
 * the claim does not count.
 */
const handOver = (phone: typeof admin, FileContent: Uint8Array, SessionGUID = 'run') =>
  phone.TemporaryBlobWrapper_CreateImageAndThumbnail({
    ...{ SessionGUID, ConversationId },
    File: FileRec({ FileName: 'groep.jpg', MimeType: 'image/jpeg', FileContent }),
  });

test('a group gets its picture when it is saved, and loses it when the last choice was to remove it', async () => {
  const hasPicture = async () =>
    (await ConversationImage.count((q) => q.where('ConversationId', '=', ConversationId))) > 0;
  await handOver(admin, picture, 'first');
  // Handing over only parks the picture under the session; changeGroup with the same SessionGUID
  // is what attaches it to the group.
  expect(await hasPicture()).toBe(false);
  await changeGroup(sanne, ConversationId, { ...group, SessionGUID: 'first' });
  expect(await hasPicture()).toBe(true);

  await handOver(admin, picture, 'second');
  // Empty content drops the picture parked just before and answers with the flag, which has to be
  // passed on to changeGroup for the group's present picture to go.
  const { IsImageToBeDeleted } = await handOver(admin, new Uint8Array(), 'second');
  await changeGroup(sanne, ConversationId, { ...group, SessionGUID: 'second', IsImageToBeDeleted });
  expect(await hasPicture()).toBe(false);
});

test('who was removed from a group keeps the name and the picture that it had then', async () => {
  const { id } = await startGroup(sanne, utrecht, group);
  // Looks at the group through both the standing and the picture action. Anyone but sanne is asked
  // for on jamila's phone, so it serves these two users only.
  const look = async (userId: number) => {
    const { Name, Avatar } = (await standingFor(userId, id)).LocalConversation;
    const phone = userId === sanne ? admin : member;
    const { ImageURL } = await phone.Wrapper_GetIConversationImageURL({
      ConversationId: id,
      ConversationTypeId: 0,
    });
    return [Name, Avatar.length > 0, ImageURL.length > 0];
  };
  // The title doubles as the session under which the picture is parked, so each change needs a
  // title of its own and brings a new picture with it.
  const change = async (ConversationTitle: string, UserIdsToDeleteList: number[] = []) => {
    await handOverPicture(sanne, ConversationTitle, picture);
    const SessionGUID = ConversationTitle;
    await changeGroup(sanne, id, { userIds: [], ConversationTitle, SessionGUID, UserIdsToDeleteList });
  };
  // Title, picture and removal go in one change, and jamila is expected to keep the state after
  // it: the name is Kerst, not Etalage.
  await change('Kerst', [jamila]);
  expect(await look(jamila)).toEqual(['Kerst', true, true]);
  await change('Jamila’s afscheid');
  await change('Cadeau voor Jamila');
  // Two changes later the name is still Kerst, but there is no picture: she is not shown the newer
  // one.
  expect(await look(jamila)).toEqual(['Kerst', false, false]);
  expect(await look(sanne)).toEqual(['Cadeau voor Jamila', true, true]);
  // The empty title leaves the group's name as it was, and being back in the group gives jamila
  // the current name and picture again.
  await changeGroup(sanne, id, { userIds: [jamila], ConversationTitle: '' });
  expect(await look(jamila)).toEqual(['Cadeau voor Jamila', true, true]);
});

test('a picture is refused from a mere member, and by what its bytes are', async () => {
  const refusal = async (...given: Parameters<typeof handOver>) => (await handOver(...given)).ErrorMessage;
  // The picture itself is fine, so the refusal depends on the role alone.
  expect(await refusal(member, picture)).toBe('Alleen een beheerder kan deze groep wijzigen.');
  const drawing = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>');
  expect(await refusal(admin, drawing)).toBe('Dit soort bestand kun je niet als foto gebruiken.');
  // Sixty bytes are enough to be recognised as an accepted kind, or the previous message would
  // come back, but not enough to open.
  expect(await refusal(admin, picture.slice(0, 60))).toBe('Deze afbeelding is niet te openen.');
  // This limit is not put back, so a test that hands over a picture must stand before this one.
  await GeneralConfiguration.update({ NumberValue: 0.001 }, { Code: 'KOVAIMAGEMAXSIZE' });
  expect(await refusal(admin, picture)).toBe('Deze afbeelding is te groot.');
});

test("a picture's addresses are signed for those who see its message, and broken for the others", async () => {
  const message = await Message.firstOrEmpty((q) =>
    q.where('CreatedBy', '=', jamila).where('SmallFileId', '<>', ''),
  );
  const stored = { FileURL: fileURLOf(message), LQFileURL: smallFileURLOf(message) };
  const { ImageURL, ImageURLLQ } = await admin.GetFileURLAzureAuth(stored);
  // Cuts the query with the signature off, so that "a?x=1&signature=b" becomes "a", and compares
  // in the order of stored: the full file first, the small one second.
  expect([ImageURL, ImageURLLQ].map((address) => address.replace(/\?.*signature=.+/, ''))).toEqual(
    Object.values(stored),
  );
  // Somebody outside the conversation gets empty addresses and a flag instead of an error.
  expect(await outsider.GetFileURLAzureAuth(stored)).toEqual({
    ImageURL: '',
    ImageURLLQ: '',
    IsURLBroken: true,
  });
});
