// What the server keeps of the planning.
import {
  AvailabilityRec,
  LeaveRequestReactionRec,
  LeaveRequestRec,
  ScheduleRec,
  ShiftRequestRec,
  ShiftRequestUserRec,
  WeeklyTimetableDepartmentRec,
  WeeklyTimetableRec,
} from '#app/planning/Planning_MCS/records';
import { StorePlanningSettingHistoryRec } from '#app/planning/Planning_MCS/serverRecords';
import { boolean, record, reference } from '#app/platform';
import { table } from '../core/database';

export const LeaveRequest = table('LeaveRequest', LeaveRequestRec, {
  numbered: true,
  indexes: [
    ['UserId', 'StoreId'],
    ['LeaveRequestStatusId', 'StartDateTime'],
  ],
});
export const LeaveRequestReaction = table('LeaveRequestReaction', LeaveRequestReactionRec, {
  numbered: true,
  indexes: [['LeaveRequestId']],
});

/**
 * The stored row is the shared AvailabilityRec with UserId set on top. The fields are spread
 * rather than listed, so a field added to that record becomes a column here as well.
 */
export const Availability = table(
  'Availability',
  record('Availability', { ...AvailabilityRec.fields, UserId: reference }),
  { numbered: true, indexes: [['UserId', 'StoreId']] },
);

/**
 * The first index suits the search for an owner's other requests in one store, which filters on
 * both fields. A change of status matches on the number and on the status as it was read, so of
 * two steps at once only one finds its row.
 */
export const ShiftRequest = table('ShiftRequest', ShiftRequestRec, {
  numbered: true,
  indexes: [
    ['CreatedBy', 'StoreId'],
    ['UserId_Manager', 'StoreId'],
    ['ShiftRequestStatusId', 'StartDateTime'],
  ],
});
/** The colleagues who were asked, with their answers. */
export const ShiftRequestUser = table('ShiftRequestUser', ShiftRequestUserRec, {
  numbered: true,
  indexes: [['ShiftRequestId'], ['UserId', 'ShiftRequestUserStatusId', 'ShiftRequestId']],
});

/**
 * Three levels that hang together by number: a schedule names its department row, which names its
 * week. Both lower tables are indexed by that parent.
 */
export const WeeklyTimetable = table('WeeklyTimetable', WeeklyTimetableRec, {
  numbered: true,
  indexes: [['StoreId', 'Year', 'WeekNumber']],
});
export const WeeklyTimetableDepartment = table('WeeklyTimetableDepartment', WeeklyTimetableDepartmentRec, {
  numbered: true,
  indexes: [['WeeklyTimetableId']],
});
export const Schedule = table('Schedule', ScheduleRec, {
  numbered: true,
  indexes: [['WeeklyTimetableDepartmentId']],
});

/**
 * It has no number of its own: store and setting together are the key, so a pair has one row.
 */
export const StorePlanningSetting = table(
  'StorePlanningSetting',
  record('StorePlanningSetting', {
    StoreId: reference,
    PlanningSettingId: reference,
    Value: boolean,
    /** The application that handles the feature. */
    ApplicationNameId: reference,
  }),
  { key: ['StoreId', 'PlanningSettingId'] },
);
export const StorePlanningSettingHistory = table(
  'StorePlanningSettingHistory',
  StorePlanningSettingHistoryRec,
  { numbered: true },
);
