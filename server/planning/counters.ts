// How much news somebody has: the items with an unread notification that the user's own lists of a store show.
// What no list shows does not count, or its badge could never be cleared.
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { LocalPlanningCountersRec } from '#app/planning/Planning_MCS/records';
import {
  Counter_GetTotalShiftRequest,
  Wrapper_LeaveRequestReadNotification,
  Wrapper_ScheduleReadNotification,
  Wrapper_ShiftRequestReadNotification,
  Wrapper_ShiftRequestReadNotificationAndCount,
} from '#app/planning/Planning_MCS/requestActions';
import {
  Sync_PlanningCounters,
  Wrapper_GetCounterTotalLeaveRequest,
  Wrapper_GetCounterTotalSchedule,
  Wrapper_GetCounterTotalShiftRequest,
} from '#app/planning/Planning_MCS/serverActions';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { type Caller, serve, signedIn } from '../core/actions';
import { markNotificationsRead, unreadEntitiesOf } from '../core/notifications';
import { isManagerIn } from '../users/actor';
import { storeFor, worksIn } from '../users/stores';
import { featuresOf } from './features';
import { expireShiftRequests } from './shiftExpiry';
import {
  LeaveRequest,
  ShiftRequest,
  ShiftRequestUser,
  WeeklyTimetable,
  WeeklyTimetableDepartment,
} from './tables';

/**
 * Counts requests, not notifications: two unread ones about the same request add 1. An item of
 * somebody else or of another store falls out, even with unread news about it.
 */
async function leaveCount(userId: number, StoreId: number): Promise<number> {
  if (!(await featuresOf(StoreId)).IsLeaveRequestAvailable) return 0;
  const news = await unreadEntitiesOf(userId, ModuleType.leaveRequest, StoreId);
  return LeaveRequest.count((q) =>
    q.where('Id', 'in', news).where('UserId', '=', userId).where('StoreId', '=', StoreId),
  );
}

async function scheduleCount(userId: number, StoreId: number): Promise<number> {
  const news = await unreadEntitiesOf(userId, ModuleType.schedule, StoreId);
  // a week without shifts cannot be opened
  const parts = await WeeklyTimetableDepartment.rows((q) => q.where('WeeklyTimetableId', 'in', news));
  // A week has a row for each department in it. Rows for weeks 8, 8 and 9 make 2, and a week with
  // news but no row adds nothing.
  return new Set(parts.map(({ WeeklyTimetableId }) => WeeklyTimetableId)).size;
}

/** Somebody's part in a request decides the counter, and the request's status whether it counts there. */
async function shiftCounts(userId: number, StoreId: number) {
  // Comes before the reading, because the status of a request decides below whether it counts.
  await expireShiftRequests();
  const news = await unreadEntitiesOf(userId, ModuleType.shiftRequest, StoreId);
  const requests = await ShiftRequest.rows((q) => q.where('Id', 'in', news).where('StoreId', '=', StoreId));
  // Only the rows that name this user: being asked is what puts a request in the inbox.
  const asked = await ShiftRequestUser.rows((q) =>
    q.where('ShiftRequestId', 'in', news).where('UserId', '=', userId),
  );
  const { IsShiftTakeOverAvailable: hasLists } = await featuresOf(StoreId);
  const isManager = await isManagerIn(userId, StoreId);
  type Flag = 'CountsForInbox' | 'CountsForMyShiftRequest' | 'CountsForManagerInbox';
  // Takes a flag of the status and a test of the user's part, and counts the requests that pass
  // both. A status that is not in the list counts nowhere.
  const count = (flag: Flag, isPart: (request: (typeof requests)[number]) => boolean) =>
    requests.filter((request) => {
      const status = ShiftRequestStatus.row(request.ShiftRequestStatusId);
      return status?.UsedInCounters && status[flag] && isPart(request);
    }).length;
  const CountInbox = count(
    'CountsForInbox',
    ({ Id }) => hasLists && asked.some((one) => one.ShiftRequestId === Id),
  );
  const CountMyShiftRequests = count(
    'CountsForMyShiftRequest',
    ({ CreatedBy }) => hasLists && CreatedBy === userId,
  );
  // Does not depend on hasLists: a manager's inbox counts even where the store has taking over
  // switched off. Being named on the request is not enough, the user must also be a manager there
  // now.
  const CountManager = count(
    'CountsForManagerInbox',
    ({ UserId_Manager }) => isManager && UserId_Manager === userId,
  );
  return { CountInbox, CountMyShiftRequests, CountManager };
}

/**
 * The three are simply added, so 2, 1 and 1 make 4. A request in which somebody has two parts is
 * in the total twice.
 */
const withTotal = (counts: Awaited<ReturnType<typeof shiftCounts>>) => ({
  ...counts,
  TotalCount: counts.CountInbox + counts.CountMyShiftRequests + counts.CountManager,
});

/** The store of an item, of the session when none is asked for; 0 where the caller does not work. */
async function storeOf({ userId, storeId }: Caller, id: number, item?: { StoreId: number }): Promise<number> {
  // With an id the item alone decides. If it is not found, the result is 0 and not the session's
  // store, so a stale id never shows the numbers of another store.
  const found = id ? item?.StoreId : storeId;
  return found && (await worksIn(userId, found)) ? found : 0;
}

serve(Sync_PlanningCounters, signedIn, async ({ StoreId: wanted }, { userId, storeId }) => {
  const StoreId = wanted || storeId;
  // A store where the caller does not work gives an empty answer and no refusal, so a phone that
  // syncs gets no error.
  if (!(await worksIn(userId, StoreId))) return {};
  // Here the shift counters stay apart; the total is added only in the actions that go through
  // withTotal.
  const counts = {
    UserId: userId,
    StoreId,
    CountLeaveRequest: await leaveCount(userId, StoreId),
    CountSchedule: await scheduleCount(userId, StoreId),
    ...(await shiftCounts(userId, StoreId)),
  };
  return { LocalPlanningCountersList: [LocalPlanningCountersRec(counts)] };
});

// The id serves only to find the store. The count that comes back covers all the caller's leave
// requests there, and without a store the answer is empty.
serve(Wrapper_GetCounterTotalLeaveRequest, signedIn, async ({ LeaveRequestId }, caller) => {
  const item = await LeaveRequest.first((q) => q.where('Id', '=', LeaveRequestId));
  const StoreId = await storeOf(caller, LeaveRequestId, item);
  return StoreId ? { StoreId, CountLeaveRequest: await leaveCount(caller.userId, StoreId) } : {};
});
serve(Wrapper_GetCounterTotalSchedule, signedIn, async ({ WeeklyTimetableId }, caller) => {
  const item = await WeeklyTimetable.first((q) => q.where('Id', '=', WeeklyTimetableId));
  const StoreId = await storeOf(caller, WeeklyTimetableId, item);
  return StoreId ? { StoreId, CountSchedule: await scheduleCount(caller.userId, StoreId) } : {};
});
serve(Wrapper_GetCounterTotalShiftRequest, signedIn, async ({ ShiftRequestId }, caller) => {
  const item = await ShiftRequest.first((q) => q.where('Id', '=', ShiftRequestId));
  const StoreId = await storeOf(caller, ShiftRequestId, item);
  return StoreId ? { StoreId, ...withTotal(await shiftCounts(caller.userId, StoreId)) } : {};
});
// The store comes from storeFor and not from an item, so there is no case with an empty answer
// here.
serve(Counter_GetTotalShiftRequest, signedIn, async ({ StoreId }, caller) =>
  withTotal(await shiftCounts(caller.userId, await storeFor(caller, StoreId))),
);

// reading

export const readAbout = async (userId: number, ModuleTypeId: number, EntityId: number) =>
  // without an item this would mean every notification that is about none
  EntityId ? markNotificationsRead(userId, { ModuleTypeId, EntityId }) : 0;

// Marks only the caller's own notifications, so the id needs no check of whose request it is. An
// id of 0 marks nothing.
serve(Wrapper_LeaveRequestReadNotification, signedIn, async ({ LeaveRequestId }, { userId }) => {
  await readAbout(userId, ModuleType.leaveRequest, LeaveRequestId);
  return {};
});
serve(Wrapper_ScheduleReadNotification, signedIn, async ({ WeeklyTimetableId }, { userId }) => {
  await readAbout(userId, ModuleType.schedule, WeeklyTimetableId);
  return {};
});
serve(Wrapper_ShiftRequestReadNotification, signedIn, async ({ ShiftRequestId }, { userId }) => {
  await readAbout(userId, ModuleType.shiftRequest, ShiftRequestId);
  return {};
});
serve(Wrapper_ShiftRequestReadNotificationAndCount, signedIn, async (inputs, caller) => {
  const StoreId = await storeFor(caller, inputs.StoreId);
  // Read first and counted after: the other way round, the request just opened would still be in
  // CountManager and the badge would lag one behind.
  await readAbout(caller.userId, ModuleType.shiftRequest, inputs.ShiftRequestId);
  const { CountManager } = await shiftCounts(caller.userId, StoreId);
  return { CountManager };
});
