import { localTable } from '#app/platform/store/store';
import { LocalLastAppAccessRec, LocalLastSynchonizationDateTimeRec } from './records';

/** One row for each sync source that was ever synced. */
export const LocalLastSynchonizationDateTime = localTable(
  'LocalLastSynchonizationDateTime',
  LocalLastSynchonizationDateTimeRec,
  { key: ['SyncSourceId'] },
);
/** One row, number 1. */
export const LocalLastAppAccess = localTable('LocalLastAppAccess', LocalLastAppAccessRec);
