import { localTable } from '#app/platform/store/store';
import { AndroidPermissionsRec } from './records';

/** One row for each time that the user was asked; the home module has a table of the same name. */
export const AndroidPermissions = localTable('FirebaseMobile_AndroidPermissions', AndroidPermissionsRec, {
  numbered: true,
});
