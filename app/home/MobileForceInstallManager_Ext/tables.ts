import { localTable } from '#app/platform/store';
import { LocalAppVersionsRec } from './records';

export const LocalAppVersions = localTable('LocalAppVersions', LocalAppVersionsRec);
