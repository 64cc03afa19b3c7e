// The counts behind the planning badge: a sync replaces them all, a push those of one kind.
import { currentUserId } from '#app/platform';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import type { LocalPlanningCountersRec } from './records';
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

export async function SyncPlanningCounters(): Promise<void> {
  const { LocalPlanningCountersList } = await Sync_PlanningCounters({});
  await LocalPlanningCounters.replaceAll(LocalPlanningCountersList);
}

/** Rows of an older app version say nothing of their store. */
export async function LocalPlanningCountersFIXUpdateStoreId(StoreId: number): Promise<void> {
  await LocalPlanningCounters.update({ StoreId }, { StoreId: 0 });
}

// after a push, or after reading: 0 asks for the store in session

export async function ProcessNotification_LeaveRequest(LeaveRequestId: number) {
  const { CountLeaveRequest, StoreId } = await Wrapper_GetCounterTotalLeaveRequest({ LeaveRequestId });
  await keep(StoreId, { CountLeaveRequest });
  return { CountLeaveRequest, StoreId };
}

export async function ProcessNotification_Schedule(WeeklyTimetableId: number) {
  const { CountSchedule, StoreId } = await Wrapper_GetCounterTotalSchedule({ WeeklyTimetableId });
  await keep(StoreId, { CountSchedule });
  return { CountShedule: CountSchedule, StoreId };
}

export async function ProcessNotification_ShiftRequest(ShiftRequestId: number) {
  const { StoreId, CountInbox, CountMyShiftRequests, CountManager } =
    await Wrapper_GetCounterTotalShiftRequest({ ShiftRequestId });
  await keep(StoreId, { CountInbox, CountMyShiftRequests, CountManager });
  // the badge counts lists with news, not items
  const lists = [CountInbox, CountMyShiftRequests, CountManager].filter((count) => count > 0);
  return { TotalShiftRequestCount: lists.length, StoreId };
}

async function keep(StoreId: number, counts: Partial<LocalPlanningCountersRec>) {
  if (!StoreId || (await LocalPlanningCounters.update(counts, { UserId: currentUserId(), StoreId }))) return;
  // a new row would show the other counts as 0
  const inSession = await LocalUserStore.first((q) => q.where('IsInSession', '=', true));
  if (inSession?.StoreId === StoreId) await SyncPlanningCounters();
}
