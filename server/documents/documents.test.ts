// Several people with phones of their own look at the same documents.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { FileSharingOption } from '#app/documents/DocumentSharing_CS/staticLists';
import { startTestServer } from '../core/testing';
import '../features';
import { updateChannels } from '../chat/channels';
import { Conversation } from '../chat/tables';
import { makeDemoSettings } from '../settings/demo';
import { demoDepartments, demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { Role } from '../users/tables';
import { makeDemoDocuments } from './demo';
import { shareDocument } from './sharing';
import { Document } from './tables';

const server = startTestServer();
afterAll(server.close);
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  await makeDemoDocuments();
});

const { sanne, jamila, daan, emre, lotte } = demoUsers;
const phoneOf = async (userId: number) =>
  (
    await server.person(userId, async () => ({
      ...(await import('#app/documents/DocumentSharing_MCW/serverActions')),
      ...(await import('#app/libraries/DOvuri_Lib/serverActions')),
    }))
  ).app;

const names = (files: { FileName_Display: string }[]) => files.map((file) => file.FileName_Display);

test('everybody has favourites of their own, in both lists by name', async () => {
  const [hers, his] = [await phoneOf(sanne), await phoneOf(daan)];
  const before = await hers.GetFiles({});
  expect(names(before.FavoriteFiles)).toEqual(['Openen en sluiten', 'Schoonmaakrooster']);
  expect(before.Files).toHaveLength(8);
  expect((await his.GetFiles({})).FavoriteFiles).toEqual([]);

  const [{ FileGUID }] = before.Files;
  for (const IsFavourite of [true, true]) await hers.Wrapper_SetFavourite({ FileGUID, IsFavourite });
  const { FileGUID: last } = before.FavoriteFiles[1];
  await hers.Wrapper_SetFavourite({ FileGUID: last, IsFavourite: false });
  const after = await hers.GetFiles({});
  expect(names(after.FavoriteFiles)).toEqual(['Etalage voorjaar', 'Openen en sluiten']);
  expect(after.Files.filter((file) => file.IsFavourite)).toEqual(after.FavoriteFiles);
});
