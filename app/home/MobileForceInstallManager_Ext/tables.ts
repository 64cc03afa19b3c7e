/*
 * Declares the phone's table of known app versions, one LocalAppVersionsRec per row.
 */
import { localTable } from '#app/platform/store/store';
import { LocalAppVersionsRec } from './records';

export const LocalAppVersions = localTable('LocalAppVersions', LocalAppVersionsRec);
