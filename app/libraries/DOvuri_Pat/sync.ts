import { startSync } from '#app/platform/calls/sync';
import type { LocalActionSheetCallerRec } from './records';
import { ServerDataSync } from './serverActions';
import { LocalActionSheetCaller } from './tables';

/** Puts these texts in the place of all action sheets that the phone holds. */
export const SyncLocalStaticEntities = (sheets: LocalActionSheetCallerRec[]): Promise<void> =>
  LocalActionSheetCaller.replaceAll(sheets);

export const TriggerOfflineDataSync = ({ SyncUnit = '', DiscardPendingSyncUnits = false } = {}): void =>
  startSync(SyncUnit, DiscardPendingSyncUnits);

export const OfflineDataSync = async (SyncUnit: string): Promise<void> => {
  await ServerDataSync({ SyncUnit });
};
