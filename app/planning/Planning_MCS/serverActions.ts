// What the phone asks the server about the planning. Every answer is about the signed-in user.
import { integer, list, longInteger, serverModule } from '#app/platform';
import { LocalPlanningCountersRec, LocalUserStorePlanningFeaturesRec } from './records';

const action = serverModule('Planning_MCS', 10);

/** The user's counts in a store, by default the one in session. */
export const Sync_PlanningCounters = action(
  'Sync_PlanningCounters',
  'DEvNw0NUvx4nYGqsiNnvc0',
  { StoreId: longInteger },
  { LocalPlanningCountersList: list(LocalPlanningCountersRec) },
);
export const SyncStores = action(
  'SyncStores',
  'skcx91e78m5SmiuccsMZ2T',
  {},
  { UserStorePlanningFeaturess: list(LocalUserStorePlanningFeaturesRec) },
);

// the user's counts in the store of one item; without an item, in the store in session

export const Wrapper_GetCounterTotalLeaveRequest = action(
  'Wrapper_GetCounterTotalLeaveRequest',
  'cgU8XSCq2mBxZJt7teF2um',
  { LeaveRequestId: longInteger },
  { CountLeaveRequest: integer, StoreId: longInteger },
);
export const Wrapper_GetCounterTotalSchedule = action(
  'Wrapper_GetCounterTotalSchedule',
  'rDabZnbHSnRVbuXh_B4c4A',
  { WeeklyTimetableId: longInteger },
  { StoreId: longInteger, CountSchedule: integer },
);
export const Wrapper_GetCounterTotalShiftRequest = action(
  'Wrapper_GetCounterTotalShiftRequest',
  'N4tH3dFtCFjYDtSD1ELuKH',
  { ShiftRequestId: longInteger },
  {
    StoreId: longInteger,
    CountInbox: integer,
    CountMyShiftRequests: integer,
    CountManager: integer,
    TotalCount: integer,
  },
);
