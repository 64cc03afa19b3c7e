import { longInteger, record } from '#app/platform';
import { localTable } from '#app/platform/store/store';
import { AndroidPermissionsRec, LocalMenuCounterRec, LocalUserInfoRec } from './records';

export const LocalMenuCounter = localTable('LocalMenuCounter', LocalMenuCounterRec, {
  key: ['MenuItemId', 'StoreId'],
});
export const LocalUserInfo = localTable('LocalUserInfo', LocalUserInfoRec);
/** Who signed in last. It outlives logout, as the drafts and unsent files of that user do. */
export const LocalLastUser = localTable('LocalLastUser', record('LocalLastUserRec', { Id: longInteger }));
/** The push module has a table of the same name, hence the module's name in front. */
export const AndroidPermissions = localTable('Velaro_AndroidPermissions', AndroidPermissionsRec, {
  numbered: true,
});
