import { beforeAll, expect, test } from 'vitest';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalUserStoreRec } from './records';
import { Format_StoreNameWithoutPrefix } from './storeName';
import { LocalUserStore_CreateOrUpdate, LocalUserStore_UpdateStoreInSession } from './stores';
import { LocalUserStore } from './tables';

beforeAll(async () => store.connect((await openMemory()).engine.run));

test('exactly one store is in session, and a foreign one changes nothing', async () => {
  await LocalUserStore_CreateOrUpdate([
    LocalUserStoreRec({ Id: 1, StoreId: 10, IsInSession: true }),
    LocalUserStoreRec({ Id: 2, StoreId: 20 }),
  ]);
  const inSession = async () =>
    (await LocalUserStore.rows((q) => q.where('IsInSession', '=', true))).map(({ StoreId }) => StoreId);
  await LocalUserStore_UpdateStoreInSession(20);
  expect(await inSession()).toEqual([20]);
  await LocalUserStore_UpdateStoreInSession(30);
  expect(await inSession()).toEqual([20]);
});

test.each([
  ['VORA Centrum', 'Centrum'],
  ['VORA ', ''],
  ['VORA', 'VORA'],
  ['vora Centrum', 'vora Centrum'],
  [' VORA Centrum', ' VORA Centrum'],
  ['VORA VORA Centrum', 'VORA Centrum'],
])('"%s" shows as "%s"', (name, shown) => expect(Format_StoreNameWithoutPrefix(name)).toBe(shown));
