// The counts behind the planning badge: a sync replaces them all, a push those of one kind.
import { currentUserId } from '#app/platform';
import { inTurn } from '#app/platform/turns';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import type { LocalPlanningCountersRec } from './records';
import { Counter_GetTotalShiftRequest } from './requestActions';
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

export const SyncPlanningCounters = (): Promise<void> => counting(replaceCounters);

async function replaceCounters(): Promise<void> {
  const { LocalPlanningCountersList } = await Sync_PlanningCounters({});
  await LocalPlanningCounters.replaceAll(LocalPlanningCountersList);
}

/** Counts a store's take-over requests anew; a row that is of another store is replaced whole. */
export const recountShiftRequests = (StoreId: number): Promise<void> =>
  counting(async () => {
    const { TotalCount: _, ...counts } = await Counter_GetTotalShiftRequest({ StoreId });
    if (!(await LocalPlanningCounters.update(counts, { UserId: currentUserId(), StoreId })))
      await replaceCounters();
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
  if (inSession?.StoreId === StoreId) await replaceCounters();
}
