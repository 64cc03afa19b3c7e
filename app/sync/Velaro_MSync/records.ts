import { dateTime, longInteger, type RecordOf, record, reference, staticListRec, text } from '#app/platform';

/** When one kind of data was last synced. */
export const LocalLastSynchonizationDateTimeRec = record('LocalLastSynchonizationDateTimeRec', {
  SyncSourceId: reference,
  /** By the phone's clock, as the moment when the app was last opened. */
  LastSyncDateTime: dateTime,
  /** The server's moment up to which its news is here; the null date when that is not known. */
  AnsweredOn: dateTime,
});
export type LocalLastSynchonizationDateTimeRec = RecordOf<typeof LocalLastSynchonizationDateTimeRec>;

/** When the app was last opened. */
export const LocalLastAppAccessRec = record('LocalLastAppAccessRec', { Id: longInteger, DateTime: dateTime });
export type LocalLastAppAccessRec = RecordOf<typeof LocalLastAppAccessRec>;

export const SyncUnitRec = staticListRec('SyncUnitRec', { Description: text });
export const SyncSourceRec = staticListRec('SyncSourceRec');
