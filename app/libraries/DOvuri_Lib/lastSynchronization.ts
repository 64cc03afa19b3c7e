// When this phone last synchronised: one row at most, the null date for never.
import { type DateTime, nullDateTime } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { LastSynchronizationDateTimeRec } from './records';
import { LastSynchronizationDateTime } from './tables';

export const LastSynchronizationDateTime_Get = async (): Promise<DateTime> =>
  (await LastSynchronizationDateTime.first())?.LastSyncDateTime ?? nullDateTime;

export const LastSynchronizationDateTime_CreateOrUpdate = (LastSyncDateTime: DateTime): Promise<void> =>
  transaction(async (within) => {
    // Reading and writing share one transaction. The fields of the row found are carried over, so
    // that it is updated and no second one appears; on an empty table the spread adds nothing and
    // the first row is made.
    const row = await LastSynchronizationDateTime.first(undefined, within);
    await LastSynchronizationDateTime.createOrUpdate(
      LastSynchronizationDateTimeRec({ ...row, LastSyncDateTime }),
      within,
    );
  });
