// What the conversation screen and its message list ask of the server, and who gets no answer.
import { randomUUID } from 'node:crypto';
import { createReadStream } from 'node:fs';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { OutOfOfficeMessageType } from '#app/users/OutofOffice_CS/staticLists';
import { announceFile, takeFile } from '../chat/attachments';
import { startOneOnOne } from '../chat/conversations';
import { leaveGroup, startGroup } from '../chat/groups';
import { transaction } from '../core/database';
import { addressOf, storeFile } from '../core/files';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { setVideoSharing } from '../media/videoSharing';
import { setOutOfOffice } from '../settings/outOfOffice';
import { setReadMarks } from '../settings/privacy';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { setStoresOf } from '../users/stores';
import { User, UserStore } from '../users/tables';

const server = startTestServer();
afterAll(server.close);
// One test moves the date ahead; putting it back here works even when that test fails halfway.
afterEach(() => void vi.useRealTimers());
const { utrecht } = demoStores;
const load = async () => ({
  ...(await import('#app/chat/Chatting_MCW/serverActions')),
  ...(await import('#app/chat/Chatting_MCW/addresses')),
  ...(await import('#app/chat/Chatting_MCW/panel/serverActions')),
  ...(await import('#app/home/Velaro/ConversationFlow/serverActions')),
  ...(await import('#app/sync/UserOnline_MCW/serverActions')),
});
type App = Awaited<ReturnType<typeof load>>;
/**
 * Empty until beforeAll has run, whatever the type says, so use these only inside tests and
 * functions, not while the file loads.
 */
let [sanne, jamila, daan]: App[] = [];
let [LocalConversationId, withDaan] = [0, 0];
let FileURL = '';

/**
 * Sends a picture as sanne in three steps that must keep this order: announce the message, store
 * the file as parked, and tie the two together by the GUID. Answers the address of the file.
 * Pictures with the same GroupImageGUID belong together.
 */
async function sendPicture(conversation: number, FileName: string, GroupImageGUID = ''): Promise<string> {
  const [UserId, GUID, MIMEType] = [demoUsers.sanne, randomUUID(), 'image/jpeg'];
  const about = { FileName, MIMEType, GroupImageGUID, Message: '', FileSize: 0 };
  await announceFile(UserId, { LocalConversationId: conversation, ConversationMessageGUID: GUID, ...about });
  const file = await storeFile(
    createReadStream(new URL('../demo/art/demo-1.jpg', import.meta.url)),
    { Name: FileName, Kind: 'upload', UserId, IsParked: true },
    [{ types: [MIMEType], maxSize: Infinity }],
  );
  await takeFile(GUID, file, true);
  return addressOf(file);
}

beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  sanne = (await server.person(demoUsers.sanne, load)).app;
  jamila = (await server.person(demoUsers.jamila, load)).app;
  daan = (await server.person(demoUsers.daan, load)).app;
  LocalConversationId = await startOneOnOne(demoUsers.sanne, demoUsers.jamila, utrecht);
  withDaan = await startOneOnOne(demoUsers.sanne, demoUsers.daan, utrecht);
  // The quote and the tag in this name would break out of a link on the download page if they were
  // not escaped there.
  FileURL = await sendPicture(LocalConversationId, '"><b>kast.jpg', 'together');
  await sendPicture(LocalConversationId, 'lamp.jpg', 'together');
  // Has the same group id as the two pictures above but sits in another conversation, so a page
  // that went by the group id alone would show it too.
  await sendPicture(withDaan, 'geheim.jpg', 'together');
});

/** As a browser without a session. */
const open = (address: string) => server.http.inject({ url: address.replace(/^https?:\/\/[^/]+/, '') });
/**
 * What a test wishes comes last and so replaces the usual values. FileURL is read at each call,
 * after beforeAll has filled it.
 */
const pageFor = async (app: App, wish: object = {}) => {
  const usual = {
    FileURL,
    LocalConversationId,
    FileName: '',
    MimeType: '',
    IsImage: true,
    BaseDeeplink: '',
    gGUID: '',
  };
  return (await app.Download_GetChatDownloadPreviewLink({ ...usual, ...wish })).FilePreviewDownloadURL;
};

test("the download page offers one conversation's files, as text, for ten minutes", async () => {
  const address = await pageFor(sanne, { gGUID: 'together', BaseDeeplink: 'nl.vora.velaro://Velaro' });
  const { body } = await open(address);
  // The page writes & as &#38; inside its links; it has to be turned back before the address can
  // be opened.
  const links = [...body.matchAll(/<a download href="([^"]+)"/g)].map(([, link]) =>
    link.replaceAll('&#38;', '&'),
  );
  // Two files and not three: the third picture with this group id is in the conversation with
  // daan.
  expect(await Promise.all(links.map(async (link) => (await open(link)).statusCode))).toEqual([200, 200]);
  expect(body).not.toMatch(/<b>|geheim/);
  expect(body).toContain(
    `nl.vora.velaro://Velaro/ConversationDetail?LocalConversationId=${LocalConversationId}`,
  );
  // 601 seconds is one second past the ten minutes. Only Date is faked, so the server's own timers
  // go on as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 601_000 });
  expect((await open(address)).body).toContain('verlopen');
});

// The second address contains the app's own address further on, so a check that finds it just
// anywhere would not be enough.
test.each(['javascript:alert(1)//', 'https://elders.example/nl.vora.velaro://Velaro'])(
  'no link back to %s',
  async (BaseDeeplink) => {
    expect((await open(await pageFor(jamila, { BaseDeeplink }))).body).not.toContain('Terug naar');
  },
);

test('a signed address is for members; others get the placeholder', async () => {
  expect((await open(await jamila.AzureBlobStorage_GetSASURI(FileURL))).statusCode).toBe(200);
  expect(await daan.AzureBlobStorage_GetSASURI(FileURL)).toContain('img_not_found');
});

// The order of the steps is the point here: one picture before the leaving and one after it, so
// that only the moment of leaving tells them apart.
test('who has left a group opens its earlier files, and no later one', async () => {
  const group = { ConversationTitle: 'Etalage', userIds: [demoUsers.jamila] };
  const { id } = await startGroup(demoUsers.sanne, utrecht, group);
  const earlier = await sendPicture(id, 'toen.jpg');
  await leaveGroup(demoUsers.jamila, id);
  const later = await sendPicture(id, 'daarna.jpg');
  expect((await open(await jamila.AzureBlobStorage_GetSASURI(earlier))).statusCode).toBe(200);
  expect(await jamila.AzureBlobStorage_GetSASURI(later)).toContain('img_not_found');
});

test('somebody outside a conversation learns nothing of it', async () => {
  const ConversationId = LocalConversationId;
  // Waits for all the answers, refused or not. In the second and third wish the caller does belong
  // to the conversation with daan, but the file comes from the other one: file and conversation
  // have to match.
  const asked = await Promise.allSettled([
    pageFor(daan),
    pageFor(daan, { LocalConversationId: withDaan }),
    pageFor(sanne, { LocalConversationId: withDaan, gGUID: 'together' }),
    daan.GetUserStatus({ LocalConversationId }),
    daan.GetIsVideoSharingEnabled({ LocalConversationId }),
    daan.ConversationUserLastAction_GetIsHealedByConvId({ ConversationId }),
  ]);
  // Filters instead of counting, so that a failure prints what was told.
  expect(asked.filter(({ status }) => status === 'fulfilled')).toEqual([]);
  const picture = { ConversationId, ConversationTypeId: 0 };
  // This call does not refuse but answers without an address, so it cannot stand in the list
  // above.
  expect(await daan.Wrapper_GetIConversationImageURL(picture)).toMatchObject({ Result: false, ImageURL: '' });
  expect((await sanne.Wrapper_GetIConversationImageURL(picture)).ImageURL).toContain(
    `/photos/${demoUsers.jamila}`,
  );
});

test('presence is that of the other one; the switches are those of the store and of the caller', async () => {
  const { OnlineAPI_LogOnline_FromClient: report } = jamila;
  await report(report.inputs());
  const seenBy = async (app: App) => (await app.GetUserStatus({ LocalConversationId })).IsOnline;
  // Only jamila has reported herself. Sanne sees her as present, while jamila gets the presence of
  // sanne, who has reported nothing.
  expect([await seenBy(sanne), await seenBy(jamila)]).toEqual([true, false]);
  // Stays off for the tests after this one; the last of them needs an answer from this switch, not
  // its value.
  await setVideoSharing(utrecht, false);
  expect(await sanne.GetIsVideoSharingEnabled({ LocalConversationId })).toEqual({
    IsVideoSharingEnabled: false,
  });
  await setReadMarks(demoUsers.sanne, false);
  const shows = async (app: App) =>
    (await app.GetPrivacySetting_1on1MessageStatus({})).Server_ShowMessageStatus;
  expect([await shows(sanne), await shows(jamila)]).toEqual([false, true]);
});

test('phone number, presence and out-of-office text are for those who work in one store', async () => {
  await User.update({ IsPhoneNumberPublic: true }, { Id: demoUsers.jamila });
  const until = new Date(Date.now() + 3_600_000).toISOString();
  const away = { MessageTypeId: OutOfOfficeMessageType.manual, ManualText: 'Vrijdag terug' };
  await transaction((within) => setOutOfOffice(demoUsers.jamila, away, until, within));
  const { OnlineAPI_LogOnline_FromClient: report } = jamila;
  await report(report.inputs());
  const told = async () => ({
    ...(await sanne.GetUserStatus({ LocalConversationId })),
    ...(await sanne.GetOutOfOfficeText({ ConversationId: LocalConversationId })),
  });
  const profile = {
    IsOnline: true,
    OutOfOffice_Text: 'Vrijdag terug',
    PhoneNumber: expect.stringMatching(/\d/),
  };
  expect(await told()).toEqual(profile);
  // Keeps her places, so that they can be put back below for the rest of the file.
  const places = await UserStore.rows((q) => q.where('UserId', '=', demoUsers.jamila));
  // Leaves jamila in a store that sanne does not work in. Her settings stay as they are.
  await setStoresOf(demoUsers.jamila, [[999, 0]]);
  expect(await told()).toEqual({ IsOnline: false, OutOfOffice_Text: '', PhoneNumber: '' });
  await setStoresOf(
    demoUsers.jamila,
    places.map((place) => [place.StoreId, place.DepartmentId]),
  );
  // All three come back without being set again: they were withheld, not erased.
  expect(await told()).toEqual(profile);
});

test('a pattern replaces with its options; one that is broken or endless is refused', async () => {
  // The options come last, so they can replace the usual Replace as well.
  const replace = (Text: string, Pattern: string, options = {}) =>
    sanne.Regex_Replace(sanne.Regex_Replace.inputs({ Text, Pattern, Replace: '<$1>', ...options }));
  // The start of a line counts on both lines: Ka becomes <K> and ki becomes <k>, while the rest
  // stays. That the second line changes too shows that all matches are replaced.
  expect(await replace('Kast\nkist', '^(k).', { IgnoreCase: true, MultiLine: true })).toEqual({
    Result: '<K>st\n<k>st',
  });
  await expect(replace('a', '(')).rejects.toThrow('ongeldig');
  // The 60 letters can be divided over the nested repeats in about 2 to the power 59 ways, and the
  // closing ! makes every one of them fail.
  const endless = () => replace(`${'a'.repeat(60)}!`, '(a+)+$');
  await expect(endless()).rejects.toThrow('ingewikkeld');
  // The pattern is simple here, but the result is not: each of 10,000 matches inserts all text
  // before it 250 times, some 12.5 billion characters together.
  await expect(replace('a'.repeat(10_000), 'a', { Replace: '$`'.repeat(250) })).rejects.toThrow(
    'ingewikkeld',
  );

  const done: string[] = [];
  // Each refusal is caught and noted; uncaught, the first one would end the Promise.all below
  // early. The call of jamila starts last and must still be done first.
  const patterns = Array.from({ length: 5 }, () => endless().catch(() => done.push('pattern')));
  const other = jamila.GetIsVideoSharingEnabled({ LocalConversationId }).then(() => done.push('other'));
  await Promise.all([...patterns, other]);
  expect(done[0]).toBe('other'); // the server goes on meanwhile
});
