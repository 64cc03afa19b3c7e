// The store in session, as the home module's variables hold it.
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { variables } from './variables';

/** Sets the variables from the local store list. An empty list changes nothing. */
export async function Client_SetStoreVariables(): Promise<void> {
  const stores = await LocalUserStore.rows((q) => q.orderBy('IsInSession', 'desc'));
  if (stores.length === 0) return;
  variables.SelectedStoreID = stores[0].StoreId;
  variables.SelectedStoreName = stores[0].StoreName;
  variables.TotalUserStores = stores.length;
}

export function CleanClientVars(): void {
  variables.SelectedStoreID = 0;
  variables.SelectedStoreName = '';
  variables.TotalUserStores = 0;
}
