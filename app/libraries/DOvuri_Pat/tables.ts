import { localTable } from '#app/platform/store/store';
import { LocalActionSheetCallerRec } from './records';

/** The texts of the action sheets; `SyncLocalStaticEntities` writes them. */
export const LocalActionSheetCaller = localTable('LocalActionSheetCaller', LocalActionSheetCallerRec);
