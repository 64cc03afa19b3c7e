// The store in session, as the home module's variables hold it.
import { TriggerOfflineDataSync } from '#app/libraries/DOvuri_Pat/sync';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { LocalUserStore_UpdateStoreInSession } from '#app/users/UserManagement_CS/stores';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { variables } from '../variables';

/** Sets the variables from the local store list. An empty list changes nothing. */
export async function Client_SetStoreVariables(): Promise<void> {
  const stores = await LocalUserStore.rows((q) => q.orderBy('IsInSession', 'desc'));
  if (stores.length === 0) return;
  variables.SelectedStoreID = stores[0].StoreId;
  variables.SelectedStoreName = stores[0].StoreName;
  variables.TotalUserStores = stores.length;
}

/** Makes another of the user's stores the one in session; the sync tells the server. */
export async function enterStore(StoreId: number): Promise<void> {
  await LocalUserStore_UpdateStoreInSession(StoreId);
  await Client_SetStoreVariables();
  TriggerOfflineDataSync({ SyncUnit: String(SyncUnit.allData) });
}

export function CleanClientVars(): void {
  variables.SelectedStoreID = 0;
  variables.SelectedStoreName = '';
  variables.TotalUserStores = 0;
}
