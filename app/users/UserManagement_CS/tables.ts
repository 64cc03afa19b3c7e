import { localTable } from '#app/platform/store/store';
import { LocalUserStoreRec } from './records';

export const LocalUserStore = localTable('LocalUserStore', LocalUserStoreRec);
