// When each kind of data was last synced, and when the app was last opened. The null date stands for never.
import { LastSynchronizationDateTime_Get } from '#app/libraries/DOvuri_Lib/lastSynchronization';
import { type DateTime, isNullDateTime, nullDateTime } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { LocalLastSynchonizationDateTimeRec } from './records';
import { SyncSource } from './staticLists';
import { LocalLastAppAccess, LocalLastSynchonizationDateTime } from './tables';

export const LastSynchronisationDateTime_Clear = (): Promise<void> =>
  LocalLastSynchonizationDateTime.deleteAll();

const markerOf = (SyncSourceId: number) =>
  LocalLastSynchonizationDateTime.firstOrEmpty((q) => q.where('SyncSourceId', '=', SyncSourceId));

export const LastSynchronisationDateTime_Get = async (SyncSourceId: number): Promise<DateTime> =>
  (await markerOf(SyncSourceId)).LastSyncDateTime;

/** Older versions kept only the phone's own time, which may be hours ahead of the server's. */
const margin = 24 * 3_600_000;

/** From where the server is asked for news. */
export async function newsSince(SyncSourceId: number): Promise<DateTime> {
  const { AnsweredOn, LastSyncDateTime } = await markerOf(SyncSourceId);
  if (!isNullDateTime(AnsweredOn) || isNullDateTime(LastSyncDateTime)) return AnsweredOn;
  return new Date(Date.parse(LastSyncDateTime) - margin).toISOString();
}

/** For whoever has synced this source: with the time at which the sync began. */
export const LastSynchronisationDateTime_CreateOrUpdate = (
  marker: Partial<LocalLastSynchonizationDateTimeRec>,
): Promise<void> =>
  LocalLastSynchonizationDateTime.createOrUpdate(LocalLastSynchonizationDateTimeRec(marker));

export const SyncUtil_SetLastAppOpened = (DateTime: DateTime): Promise<void> =>
  LocalLastAppAccess.createOrUpdate({ Id: 1, DateTime });

export const SyncUtil_GetLastAppOpened = async (): Promise<DateTime> =>
  (await LocalLastAppAccess.first())?.DateTime ?? nullDateTime;

export async function SyncUtil_CheckSyncSourceSyncedSinceAppOpen(SyncSourceId: number): Promise<boolean> {
  const opened = await SyncUtil_GetLastAppOpened();
  const synced = await LastSynchronisationDateTime_Get(SyncSourceId);
  return !isNullDateTime(opened) && !isNullDateTime(synced) && synced >= opened;
}

/** Whether a sync event is about this unit. */
export const SyncUtil_EvaluateSyncUnit = (SyncUnitName: string, SyncUnitId: number): boolean =>
  SyncUnitName === String(SyncUnitId);

/** After an update of the app: sources without a marker go on from the one that older versions kept for all. */
export async function Sync_Fix_LastSyncDateTime(): Promise<void> {
  const LastSyncDateTime = await LastSynchronizationDateTime_Get();
  if (isNullDateTime(LastSyncDateTime)) return;
  await transaction(async (within) => {
    const marked = await LocalLastSynchonizationDateTime.rows(undefined, within);
    const missing = SyncSource.rows.filter(
      ({ Id }) => !marked.some(({ SyncSourceId }) => SyncSourceId === Id),
    );
    await LocalLastSynchonizationDateTime.createOrUpdateAll(
      missing.map(({ Id }) => LocalLastSynchonizationDateTimeRec({ SyncSourceId: Id, LastSyncDateTime })),
      within,
    );
  });
}
