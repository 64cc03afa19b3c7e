import { list, longInteger, serverModule } from '#app/platform';
import { LocalUserStoreRec } from './records';

const action = serverModule('UserManagement_CS', 10);

export const SyncUserStores = action(
  'SyncUserStores',
  'R_ONGD8H4-t0l-bBR2mkfQ',
  { StoreId_InSession: longInteger },
  { LocalUserStores: list(LocalUserStoreRec) },
);
