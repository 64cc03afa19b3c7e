// Several people with phones of their own look at the same documents.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { FileSharingOption } from '#app/documents/DocumentSharing_CS/staticLists';
import { OS_KOVA_Manager } from '#app/libraries/DOvuri_Lib/roles';
import { updateChannels } from '../chat/channels';
import { Conversation } from '../chat/tables';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { demoDepartments, demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { Role } from '../users/tables';
import { makeDemoDocuments } from './demo';
import { pdfOf } from './demoPdf';
import { shareDocument } from './sharing';
import { Document } from './tables';

const server = startTestServer();
afterAll(server.close);
// Order matters: the documents need the users who share and mark them.
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  await makeDemoDocuments();
  await updateChannels();
});

const { sanne, jamila, daan, emre, lotte } = demoUsers;
/**
 * Gives the app's own server actions as this user's phone calls them, so the tests go through the
 * server's checks.
 */
const phoneOf = async (userId: number) =>
  (
    await server.person(userId, async () => ({
      ...(await import('#app/documents/DocumentSharing_MCW/serverActions')),
      ...(await import('#app/libraries/DOvuri_Lib/serverActions')),
    }))
  ).app;
const names = (files: { FileName_Display: string }[]) => files.map((file) => file.FileName_Display);

test('everybody has favourites of their own, in both lists and by name', async () => {
  const [hers, his] = [await phoneOf(sanne), await phoneOf(daan)];
  const before = await hers.GetFiles({});
  // Seven documents for everybody and the key plan, which Sanne sees because she belongs to Zeist.
  expect(before.Files).toHaveLength(8);
  expect(names(before.FavoriteFiles)).toEqual(['Openen en sluiten', 'Schoonmaakrooster']);

  const mark = (FileGUID: string, IsFavourite: boolean) =>
    hers.Wrapper_SetFavourite({ FileGUID, IsFavourite });
  // Marking twice must give one favourite, not two.
  await mark(before.Files[0].FileGUID, true);
  await mark(before.Files[0].FileGUID, true);
  // The second favourite is the rota; the first stays.
  await mark(before.FavoriteFiles[1].FileGUID, false);
  const after = await hers.GetFiles({});
  expect(names(after.FavoriteFiles)).toEqual(['Etalage voorjaar', 'Openen en sluiten']);
  // Both lists must agree on the files, their contents and their order.
  expect(after.Files.filter((file) => file.IsFavourite)).toEqual(after.FavoriteFiles);
  // Sanne's marks do not show on Daan's phone.
  expect((await his.GetFiles({})).FavoriteFiles).toEqual([]);
});

const { everyone, store, channel, role } = FileSharingOption;
/**
 * A channel's id is not fixed in the demonstration, so it is looked up by its store and
 * department.
 */
const idOfChannel = async () => {
  const { utrecht: StoreId } = demoStores;
  const [found] = await Conversation.rows((q) =>
    q.where('StoreId', '=', StoreId).where('DepartmentId', '=', demoDepartments.kassa),
  );
  return found.Id;
};
const idOfRole = async () =>
  (await Role.first((q) => q.where('Identity', '=', OS_KOVA_Manager.identity)))!.Id;

// Each row names the kind of audience, how to find its id and who may read. The id is a function
// because this table is built before `beforeAll` has filled the database.
test.each([
  ['everyone', everyone, async () => 0, [sanne, jamila, daan, emre]],
  ['a store', store, async () => demoStores.zeist, [sanne]],
  ['a channel', channel, idOfChannel, [emre]],
  ['a role', role, idOfRole, [jamila]],
  ['nobody any more', everyone, async () => 0, []],
])('a document for %s is there for them alone', async (name, FileSharingOptionId, idOf, readers) => {
  const audience = { FileSharingOptionId, Id_List: [await idOf()], Description_SharedWith: name };
  const GUID = await shareDocument(lotte, `Voor ${name}.pdf`, pdfOf(name, []), audience);
  // Without readers the document is first shared with everyone and then hidden, so the hiding
  // alone must keep people out.
  if (readers.length === 0) await Document.update({ IsVisible: false }, { FileGUID: GUID });

  for (const userId of [sanne, jamila, daan, emre]) {
    const phone = await phoneOf(userId);
    const mayRead = readers.includes(userId);
    // Comes before the lists are read, so a person who may not read also tries to mark what they
    // cannot see.
    const marked = await phone.Wrapper_SetFavourite({ FileGUID: GUID, IsFavourite: true });
    // Five ways to reach a document: the list, its address, its details, its content and marking
    // it. All of them must follow the same rule, or one would reveal what another hides.
    const isThere = [
      names((await phone.GetFiles({})).Files).includes(`Voor ${name}`),
      (await phone.File_GetURL({ GUID })).URL !== '',
      (await phone.File_GetByGUID({ GUID })).FileEditStr.FileName_Original !== '',
      (await phone.AzureBlobStorage_GetFile({ FileURL: GUID })).Result,
      marked.Result,
    ];
    // Compares the whole list at once, so a failure shows which of the ways differs.
    expect(isThere).toEqual(isThere.map(() => mayRead));
    // Gone and not shared give the same words, so the message does not tell whether the document
    // exists.
    expect(marked.ErrorMessage).toBe(
      mayRead ? '' : 'Dit document is er niet meer, of is niet met je gedeeld.',
    );
  }
});

test('an address opens the document in any browser for five minutes, and then says why not', async () => {
  const phone = await phoneOf(sanne);
  // Relies on the first test, which leaves Sanne with favourites.
  const [{ FileGUID }] = (await phone.GetFiles({})).FavoriteFiles;
  const { URL: address } = await phone.File_GetURL({ GUID: FileGUID });
  // Sends no more than a browser would, without anything of the phone's session: the address alone
  // must give access.
  const visit = () => server.http.inject({ url: address, headers: { accept: 'text/html,*/*' } });
  expect((await visit()).statusCode).toBe(200);
  // One second past the 300 that an address lasts. Only the date moves, so real timers keep
  // running and the request can finish.
  vi.setSystemTime(Date.now() + 301_000);
  const late = await visit();
  // The late answer is already in, so the clock can go back before the checks, and a failing check
  // leaves no wrong time behind.
  vi.useRealTimers();
  // Somebody in a browser must get a sentence to read, so the refusal is plain text and not JSON.
  expect([late.statusCode, late.headers['content-type']]).toEqual([403, 'text/plain; charset=utf-8']);
  expect(late.payload).toBe('Deze link is verlopen. Open het bestand opnieuw in de app.');
});
