import { localTable } from '#app/platform/store/store';
import { LocalADALUserRec } from './records';

export const LocalADALUser = localTable('LocalADALUser', LocalADALUserRec, { numbered: true });
