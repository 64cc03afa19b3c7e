// Records that the planning works with: the rows of its two local tables, and the requests as they travel.
// What only the server speaks of stands in `serverRecords.ts`.
import {
  boolean,
  dateTime,
  integer,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  text,
} from '#app/platform';

// local tables

/** How much news a user has in one store, that of `StoreId`. */
export const LocalPlanningCountersRec = record('LocalPlanningCountersRec', {
  UserId: reference,
  CountInbox: integer,
  CountMyShiftRequests: integer,
  CountManager: integer,
  CountLeaveRequest: integer,
  CountSchedule: integer,
  StoreId: reference,
});
export type LocalPlanningCountersRec = RecordOf<typeof LocalPlanningCountersRec>;

/** What a store offers in the app, and which other application handles the rest. */
export const LocalUserStorePlanningFeaturesRec = record('LocalUserStorePlanningFeaturesRec', {
  StoreId: reference,
  IsLeaveRequestAvailable: boolean,
  LeaveRequestAppNameId: reference,
  IsShiftTakeOverAvailable: boolean,
  ShiftTakeoverAppNameId: reference,
  IsJobAppAvailable: boolean,
  IsExtraAvailabilityAvailable: boolean,
});
export type LocalUserStorePlanningFeaturesRec = RecordOf<typeof LocalUserStorePlanningFeaturesRec>;

// counts of one store

export const Counter_AllStoreLeaveRequestRec = record('Counter_AllStoreLeaveRequestRec', {
  StoreId: longInteger,
  CountLeaveRequest: integer,
});
export const Counter_AllStoreScheduleRec = record('Counter_AllStoreScheduleRec', {
  StoreId: longInteger,
  CountSchedule: integer,
});
export const Counter_AllStoreShiftRequestRec = record('Counter_AllStoreShiftRequestRec', {
  StoreId: longInteger,
  CountInbox: integer,
  CountMyShiftRequests: integer,
  CountManager: integer,
  TotalCount: integer,
});

// when a request applies

const span = { StartDateTime: dateTime, EndDateTime: dateTime, Description: text };

export const RequestTypeRec = staticListRec('RequestTypeRec');
export type RequestTypeRec = RecordOf<typeof RequestTypeRec>;
/** What the date forms edit; a whole day has no end. */
export const RequestDateSelectionRec = record('RequestDateSelectionRec', {
  RequestTypeId: reference,
  ...span,
});
export type RequestDateSelectionRec = RecordOf<typeof RequestDateSelectionRec>;

export const AvailabilityStatusRec = staticListRec('AvailabilityStatusRec');
/** An employee can work extra. */
export const AvailabilityRec = record('AvailabilityRec', {
  Id: longInteger,
  StoreId: reference,
  RequestTypeId: reference,
  ...span,
  AvailabilityStatusId: reference,
  CreatedOn: dateTime,
});
export type AvailabilityRec = RecordOf<typeof AvailabilityRec>;

// leave

export const LeaveRequestRec = record('LeaveRequestRec', {
  Id: longInteger,
  StoreId: reference,
  UserId: reference,
  RequestTypeId: reference,
  ...span,
  LeaveRequestStatusId: reference,
  CreatedOn: dateTime,
});
export type LeaveRequestRec = RecordOf<typeof LeaveRequestRec>;

export const LeaveRequestStatusRec = staticListRec('LeaveRequestStatusRec', {
  CSSClass: text,
  LeaveRequestStatusGroupId: reference,
  ColorCode: text,
});
export type LeaveRequestStatusRec = RecordOf<typeof LeaveRequestStatusRec>;
export const LeaveRequestStatusGroupRec = staticListRec('LeaveRequestStatusGroupRec');

const comment = {
  Comment: text,
  CreatedBy: reference,
  CreatedOn: dateTime,
  UpdatedBy: reference,
  UpdatedOn: dateTime,
};
export const LeaveRequestReactionRec = record('LeaveRequestReactionRec', {
  Id: longInteger,
  LeaveRequestId: reference,
  ...comment,
});
export type LeaveRequestReactionRec = RecordOf<typeof LeaveRequestReactionRec>;

// taking over a shift

export const ShiftRequestRec = record('ShiftRequestRec', {
  Id: longInteger,
  StoreId: reference,
  ...span,
  ShiftRequestStatusId: reference,
  CreatedBy: reference,
  CreatedOn: dateTime,
  /** The manager whom the applicant chose. */
  UserId_Manager: reference,
  /** The colleague whom the manager picked. */
  UserId_Selected: reference,
});
export type ShiftRequestRec = RecordOf<typeof ShiftRequestRec>;

export const ShiftRequestStatusRec = staticListRec('ShiftRequestStatusRec', {
  CSSClass: text,
  UsedInCounters: boolean,
  CountsForInbox: boolean,
  CountsForMyShiftRequest: boolean,
  CountsForManagerInbox: boolean,
  ColorCode: text,
});
export type ShiftRequestStatusRec = RecordOf<typeof ShiftRequestStatusRec>;

/** A colleague who was asked, with the answer. */
export const ShiftRequestUserRec = record('ShiftRequestUserRec', {
  Id: longInteger,
  ShiftRequestId: reference,
  UserId: reference,
  ShiftRequestUserStatusId: reference,
});
export type ShiftRequestUserRec = RecordOf<typeof ShiftRequestUserRec>;
export const ShiftRequestUserStatusRec = staticListRec('ShiftRequestUserStatusRec', { DisplayText: text });
export type ShiftRequestUserStatusRec = RecordOf<typeof ShiftRequestUserStatusRec>;

/** A colleague whom the applicant chose, or took out again. */
export const ShiftRequest_User_CreateRec = record('ShiftRequest_User_CreateRec', {
  IsUserInShiftRequest: boolean,
  UserId: integer,
});
export type ShiftRequest_User_CreateRec = RecordOf<typeof ShiftRequest_User_CreateRec>;
/** How many colleagues gave one answer. */
export const ShiftRequestUserCounterByStatusRec = record('ShiftRequestUserCounterByStatusRec', {
  ShiftRequestUserStatusId: integer,
  NumberOfUsers: longInteger,
});
export type ShiftRequestUserCounterByStatusRec = RecordOf<typeof ShiftRequestUserCounterByStatusRec>;

export const ShiftRequestReactionRec = record('ShiftRequestReactionRec', {
  Id: longInteger,
  ShiftRequestId: reference,
  ...comment,
});

// rosters

/** One roster week of a store. */
export const WeeklyTimetableRec = record('WeeklyTimetableRec', {
  Id: longInteger,
  StoreId: reference,
  WeekNumber: integer,
  Year: integer,
});
export type WeeklyTimetableRec = RecordOf<typeof WeeklyTimetableRec>;
export const WeeklyTimetableDepartmentRec = record('WeeklyTimetableDepartmentRec', {
  Id: longInteger,
  WeeklyTimetableId: reference,
  DepartmentId: reference,
});
export type WeeklyTimetableDepartmentRec = RecordOf<typeof WeeklyTimetableDepartmentRec>;
/** Somebody's shift. */
export const ScheduleRec = record('ScheduleRec', {
  Id: longInteger,
  WeeklyTimetableDepartmentId: reference,
  UserId: reference,
  StartDateTime: dateTime,
  EndDateTime: dateTime,
  BreakMinutes: integer,
  Description: text,
});
export type ScheduleRec = RecordOf<typeof ScheduleRec>;

// settings of a store

export const PlanningSettingRec = record('PlanningSettingRec', {
  Id: integer,
  Label: text,
  Description: text,
  DefaultValue: boolean,
  Order: integer,
  Is_Active: boolean,
});
export const ApplicationNameRec = staticListRec('ApplicationNameRec');
