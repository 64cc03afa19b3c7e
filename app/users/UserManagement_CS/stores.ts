// The phone's list of the user's stores, and which of them the user works in now.
import { transaction } from '#app/platform/store/store';
import type { LocalUserStoreRec } from './records';
import { LocalUserStore } from './tables';

export const LocalUserStore_CreateOrUpdate = (LocalUserStores: LocalUserStoreRec[] = []): Promise<void> =>
  LocalUserStore.createOrUpdateAll(LocalUserStores);

export const LocalUserStore_DeleteAll = (): Promise<void> => LocalUserStore.deleteAll();

/** Makes this the one store in session; a store that the user doesn't work for changes nothing. */
export const LocalUserStore_UpdateStoreInSession = (StoreId: number): Promise<void> =>
  transaction(async (within) => {
    if (!(await LocalUserStore.count((q) => q.where('StoreId', '=', StoreId), within))) return;
    await LocalUserStore.update({ IsInSession: false }, { IsInSession: true }, within);
    await LocalUserStore.update({ IsInSession: true }, { StoreId }, within);
  });
