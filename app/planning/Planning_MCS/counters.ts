// The counts behind the planning badge: a sync replaces them all, a push those of one kind.
import { currentUserId } from '#app/platform';
import { inTurn } from '#app/platform/turns';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { LocalPlanningCountersRec } from './records';
import {
  Sync_PlanningCounters,
  Wrapper_GetCounterTotalLeaveRequest,
  Wrapper_GetCounterTotalSchedule,
  Wrapper_GetCounterTotalShiftRequest,
} from './serverActions';
import { LocalPlanningCounters } from './tables';

export const LocalPlanningCounters_CreateOrUpdate = (
  LocalPlanningCountersRec: LocalPlanningCountersRec,
): Promise<void> => LocalPlanningCounters.createOrUpdate(LocalPlanningCountersRec);

/** Counts are asked for and written one after the other: an answer that is overtaken would bring back old ones. */
const counting = <T>(run: () => Promise<T>) => inTurn('planning counters', run);

/** Counts all the news of a store anew; 0 asks for the store in session. */
export const SyncPlanningCounters = (StoreId = 0): Promise<void> => counting(() => replaceCounters(StoreId));

async function replaceCounters(StoreId: number): Promise<void> {
  const { LocalPlanningCountersList } = await Sync_PlanningCounters({ StoreId });
  await LocalPlanningCounters.replaceAll(LocalPlanningCountersList);
}

/** The counts of a store; the phone itself keeps those of one store only. */
export const countsOf = (StoreId: number): Promise<LocalPlanningCountersRec> =>
  counting(async () => {
    const kept = await LocalPlanningCounters.first((q) => q.where('StoreId', '=', StoreId));
    if (kept) return kept;
    const { LocalPlanningCountersList } = await Sync_PlanningCounters({ StoreId });
    // an older server answers those of the session
    return LocalPlanningCountersList.find((row) => row.StoreId === StoreId) ?? LocalPlanningCountersRec();
  });

/** Rows of an older app version say nothing of their store. */
export async function LocalPlanningCountersFIXUpdateStoreId(StoreId: number): Promise<void> {
  await LocalPlanningCounters.update({ StoreId }, { StoreId: 0 });
}

// after a push, or after reading: 0 asks for the store in session

export const ProcessNotification_LeaveRequest = (LeaveRequestId: number) =>
  counting(async () => {
    const { CountLeaveRequest, StoreId } = await Wrapper_GetCounterTotalLeaveRequest({ LeaveRequestId });
    await keep(StoreId, { CountLeaveRequest });
    return { CountLeaveRequest, StoreId };
  });

export const ProcessNotification_Schedule = (WeeklyTimetableId: number) =>
  counting(async () => {
    const { CountSchedule, StoreId } = await Wrapper_GetCounterTotalSchedule({ WeeklyTimetableId });
    await keep(StoreId, { CountSchedule });
    return { CountShedule: CountSchedule, StoreId };
  });

export const ProcessNotification_ShiftRequest = (ShiftRequestId: number) =>
  counting(async () => {
    const { StoreId, CountInbox, CountMyShiftRequests, CountManager } =
      await Wrapper_GetCounterTotalShiftRequest({ ShiftRequestId });
    await keep(StoreId, { CountInbox, CountMyShiftRequests, CountManager });
    // the badge counts lists with news, not items
    const lists = [CountInbox, CountMyShiftRequests, CountManager].filter((count) => count > 0);
    return { TotalShiftRequestCount: lists.length, StoreId };
  });

async function keep(StoreId: number, counts: Partial<LocalPlanningCountersRec>) {
  if (!StoreId || (await LocalPlanningCounters.update(counts, { UserId: currentUserId(), StoreId }))) return;
  // a new row would show the other counts as 0
  const inSession = await LocalUserStore.first((q) => q.where('IsInSession', '=', true));
  if (inSession?.StoreId === StoreId) await replaceCounters(StoreId);
}
