import { integer, list, longInteger, serverModule } from '#app/platform';
import { RosterLineRec, ScheduleStrRec } from '../records';

const action = serverModule('Planning_MCW', 10);
const ofWeekList = { at: 'ScheduleFlow/WB_ScheduleList', kind: 'DataAction' } as const;

/** One row, also while this week has no roster. */
export const GetCurrWeekWeeklyTimetableByStoreId = action(
  'GetCurrWeekWeeklyTimetableByStoreId',
  'h7TnC2wYx9EoJ4sKb1GfQg',
  { StoreId: longInteger },
  { ScheduleList: list(ScheduleStrRec) },
  ofWeekList,
);
/** The latest week first. */
export const GetWeeklyTimetablesByStoreId = action(
  'GetWeeklyTimetablesByStoreId',
  'Rb6dM0aUv3XiW8pLe2ZyTw',
  { StoreId: longInteger },
  { ScheduleList: list(ScheduleStrRec) },
  ofWeekList,
);
/** The user's own shifts first, then those of the colleagues; both by their start. */
export const GetSchedulesByWeeklyTimetableId = action(
  'GetSchedulesByWeeklyTimetableId',
  'k5FsP1jNq7BcH3tDg9VmXA',
  { WeeklyTimetableId: longInteger, MaxRecords: integer },
  { List: list(RosterLineRec) },
  { at: 'ScheduleFlow/WB_ScheduleView', kind: 'ScreenDataSet' },
);
