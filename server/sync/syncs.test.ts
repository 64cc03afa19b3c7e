/*
 * Tests how a phone replaces its local copies of stores and settings by what the server has, and
 * how it remembers when each source was last synced. A test changes the server's tables directly,
 * lets the app sync, and then reads the app's local tables. Server rows stay changed between
 * tests: the store taken from a user in the first test and the setting deleted later do not come
 * back.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { nullDateTime } from '#app/platform';
import { startTestServer } from '../core/testing';
import { makeDemoSettings } from '../libraries/demo';
import { GeneralConfiguration } from '../libraries/tables';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { UserStore } from '../users/tables';
import './syncs';

const server = startTestServer();
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
});
afterAll(server.close);

const phone = (userId: number) =>
  server.person(userId, async () => ({
    ...(await import('#app/sync/Velaro_MSync/stores')),
    ...(await import('#app/sync/Velaro_MSync/settings')),
    ...(await import('#app/sync/Velaro_MSync/markers')),
    ...(await import('#app/sync/Velaro_MSync/staticLists')),
    ...(await import('#app/users/UserManagement_CS/stores')),
    ...(await import('#app/users/UserManagement_CS/tables')),
    ...(await import('#app/feed/Feed_MCS/tables')),
    ...(await import('#app/planning/Planning_MCS/tables')),
    ...(await import('#app/libraries/DOvuri_Lib/tables')),
    ...(await import('#app/libraries/DOvuri_Lib/settings')),
    ...(await import('#app/libraries/DOvuri_Lib/lastSynchronization')),
  }));

const { sanne, daan } = demoUsers;
const { utrecht, amersfoort, zeist } = demoStores;

test("the user's stores and what they offer are replaced together", async () => {
  const { app, offline } = await phone(sanne);
  const held = async () => ({
    stores: (await app.LocalUserStore.rows()).map(({ StoreId }) => StoreId).sort(),
    feed: (await app.LocalUserStoreFeedFeatures.rows()).map(({ StoreId }) => StoreId).sort(),
    planning: (await app.LocalUserStorePlanningFeatures.rows()).map(({ StoreId }) => StoreId).sort(),
  });
  // This user works in all four demo stores, so the ids 1 to 4 are expected in each of the three
  // local tables.
  const all = Object.values(demoStores);
  await app.SyncWrapper_UserStore();
  expect(await held()).toEqual({ stores: all, feed: all, planning: all });
  expect(await app.LocalUserStore.count((q) => q.where('IsInSession', '=', true))).toBe(1);

  // Removed on the server only. The failed sync must leave all three tables with the old four
  // stores; the next good one must drop the store from each, leaving 1, 2 and 3.
  await UserStore.delete({ UserId: sanne, StoreId: zeist });
  offline(true);
  await expect(app.SyncWrapper_UserStore()).rejects.toThrow();
  expect(await held()).toEqual({ stores: all, feed: all, planning: all });
  offline(false);
  await app.SyncWrapper_UserStore();
  const left = all.filter((id) => id !== zeist);
  expect(await held()).toEqual({ stores: left, feed: left, planning: left });
});

test('a user who goes to another store during the sync stays there', async () => {
  const { app } = await phone(sanne);
  const inSession = async () =>
    (await app.LocalUserStore.first((q) => q.where('IsInSession', '=', true)))!.StoreId;
  await app.SyncWrapper_UserStore();
  await app.LocalUserStore_UpdateStoreInSession(utrecht);
  // The real function is kept, so that the replacement below can still give the true answer.
  const { rows } = UserStore;
  // The switch happens while the server is already answering, so the answer is made for a phone
  // that was still in the first store. Writing it down must not put the user back there.
  const answering = vi.spyOn(UserStore, 'rows').mockImplementationOnce(async (...query) => {
    await app.LocalUserStore_UpdateStoreInSession(amersfoort);
    return rows(...query);
  });
  await app.SyncWrapper_UserStore();
  // Tells a sync that handled the switch wrongly from one in which the switch never took place.
  expect(answering).toHaveBeenCalled();
  answering.mockRestore();
  expect(await inSession()).toBe(amersfoort);
});

test('settings come whole, or those changed since; clocks may differ by minutes', async () => {
  const { app } = await phone(daan);
  const textOf = async (code: string) => (await app.LocalGeneralSetting_GetByCode(code)).TextValue;
  const change = (TextValue: string, UpdatedOn: string) =>
    GeneralConfiguration.update({ TextValue, UpdatedOn }, { Code: 'ENVIRONMENT' });
  await app.SyncWrapper_ApplicationalConfig('Velaro', '2030-01-01T12:00:00.000Z');
  const total = await GeneralConfiguration.count();
  expect(await app.LocalGeneralSetting.count()).toBe(total);
  const marker = await app.LastSynchronisationDateTime_Get(app.SyncSource.generalConfigurations);
  expect(marker).toBe('2030-01-01T12:00:00.000Z');

  // Six minutes before the marker of 12:00 is too old to be sent again, so the phone keeps its
  // text. The change at 11:56, four minutes before, does come along: the server looks back a
  // little further than the marker.
  await change('TEST', '2030-01-01T11:54:00.000Z');
  await app.Sync_LocalGeneralSettings(marker);
  expect(await textOf('ENVIRONMENT')).toBe('DEVELOPMENT');
  await change('TEST', '2030-01-01T11:56:00.000Z');
  await app.Sync_LocalGeneralSettings(marker);
  expect(await textOf('ENVIRONMENT')).toBe('TEST');
  // A partial answer must update rows in place, neither adding doubles nor dropping the settings
  // it leaves out.
  expect(await app.LocalGeneralSetting.count()).toBe(total);

  // A deleted row cannot show up among changed ones. Only a whole answer, asked for with
  // `nullDateTime`, makes it vanish from the phone.
  await GeneralConfiguration.delete({ Code: 'JOBAPP_URL' });
  await app.Sync_LocalGeneralSettings(nullDateTime);
  expect(await app.LocalGeneralSetting.count()).toBe(total - 1);
});

test('a source counts as synced when its marker is not older than the opening of the app', async () => {
  const { app } = await phone(daan);
  const { chatMessages, chatMeta } = app.SyncSource;
  const isSynced = () => app.SyncUtil_CheckSyncSourceSyncedSinceAppOpen(chatMessages);
  const mark = (LastSyncDateTime: string) =>
    app.LastSynchronisationDateTime_CreateOrUpdate({ SyncSourceId: chatMessages, LastSyncDateTime });
  const [before, opened] = ['2030-01-01T08:00:00.000Z', '2030-01-01T09:00:00.000Z'];
  await mark(opened);
  // The source has a marker, but no opening of the app is known yet, and then nothing counts as
  // synced.
  expect(await isSynced()).toBe(false);
  await app.SyncUtil_SetLastAppOpened(before);
  await app.SyncUtil_SetLastAppOpened(opened);
  expect(await isSynced()).toBe(true);
  // This equals the first opening, 08:00, and would count as synced if that were still in force;
  // the later opening must have replaced it.
  await mark(before);
  expect(await isSynced()).toBe(false);

  // an older version of the app kept one date-time for all sources
  await app.LastSynchronizationDateTime_CreateOrUpdate(opened);
  // The single old date-time goes to a source without a marker. `chatMessages` has its own and
  // keeps it, even though that one is earlier.
  await app.Sync_Fix_LastSyncDateTime();
  expect(await app.LastSynchronisationDateTime_Get(chatMeta)).toBe(opened);
  expect(await app.LastSynchronisationDateTime_Get(chatMessages)).toBe(before);

  // Clearing forgets the markers of the sources but not when the app was opened.
  await app.LastSynchronisationDateTime_Clear();
  expect(await isSynced()).toBe(false);
  expect(await app.SyncUtil_GetLastAppOpened()).toBe(opened);
});
