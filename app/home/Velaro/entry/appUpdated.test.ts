// @vitest-environment happy-dom
import { beforeAll, expect, test, vi } from 'vitest';
import { LocalConversation } from '#app/chat/Chatting_MCS/tables';
import { LocalPlanningCountersRec } from '#app/planning/Planning_MCS/records';
import { LocalPlanningCounters } from '#app/planning/Planning_MCS/tables';
import { clientVariables } from '#app/platform/records/clientVariables';
import { text } from '#app/platform/records/records';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';

// One store in memory serves every start; a later start only gets new modules on top of the same
// rows.
beforeAll(async () => store.connect((await openMemory()).engine.run));

/** The app starts; `Version` ran here last. */
async function startAfter(Version: string) {
  // Asked anew at each use, so that the wait below sees what the freshly imported module has
  // written.
  const version = () => clientVariables('appVersion', { Version: text });
  version().Version = Version;
  // Without this the second start would find `isChecked` still true and do nothing.
  vi.resetModules();
  (await import('#app/platform/store/store')).store.connect((statements) => store.runTogether(statements));
  const { whenAppUpdated } = await import('./appUpdated');
  whenAppUpdated();
  // `whenAppUpdated` returns before its work is done. It writes the version last, so a changed
  // version means that the migrations are over.
  await vi.waitFor(() => expect(version().Version).not.toBe(Version));
}

test('after an update, and only then, what an older version left without a store goes to the one in session', async () => {
  await LocalUserStore.create(LocalUserStoreRec({ Id: 1, StoreId: 3, IsInSession: true }));
  await LocalConversation.createOrUpdateAll([
    LocalConversation.rec({ Id: 1 }),
    LocalConversation.rec({ Id: 2, StoreId: 2 }),
  ]);
  await LocalPlanningCounters.create(LocalPlanningCountersRec({ UserId: 7 }));
  const stores = async () => (await LocalConversation.rows((q) => q.orderBy('Id'))).map((row) => row.StoreId);
  // An empty version means that none was recorded: the start only notes the present one, and
  // conversation 1 keeps store 0.
  await startAfter('');
  expect(await stores()).toEqual([0, 2]);
  await startAfter('0.9.0');
  // From 0.9.0 the migrations do run: conversation 1 goes from 0 to store 3, while conversation 2
  // already had store 2 and keeps it.
  expect(await stores()).toEqual([3, 2]);
  expect((await LocalPlanningCounters.first())?.StoreId).toBe(3);
});
