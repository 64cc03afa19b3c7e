// What the planning's blocks show and hand to each other; none of it is stored on the phone. Rows that no block
// reads stand in `serverRecords.ts`. A wrapper is `wrapper('Name', Rec)` and a list `Rec[]`: neither is written out.
import {
  binary,
  boolean,
  dateTime,
  decimal,
  integer,
  longInteger,
  type RecordOf,
  record,
  staticListRec,
  text,
  time,
} from '#app/platform';
import { LeaveRequestRec, LeaveRequestStatusRec, ShiftRequestRec } from '../Planning_MCS/records';

export const ScreenViewTypeRec = staticListRec('ScreenViewTypeRec');

// people

const person = { UserId: integer, UserName: text, Avatar: binary };

export const UserDisplayStrRec = record('UserDisplayStrRec', {
  ...person,
  Department: text,
  OutOfOfficeMessage: text,
});
export type UserDisplayStrRec = RecordOf<typeof UserDisplayStrRec>;

/** A manager to send a request to, or a colleague whom the manager can pick. */
export const UserSelectStrRec = record('UserSelectStrRec', {
  ...person,
  Department: text,
  IsSelected: boolean,
  IsUnderAge: boolean,
  OutOfOfficeMessage: text,
});
export type UserSelectStrRec = RecordOf<typeof UserSelectStrRec>;

/** A colleague whom a new request can go to. */
export const CollegasDisplayStrRec = record('CollegasDisplayStrRec', {
  ...person,
  MimeType: text,
  Department: text,
  FirstLetter: text,
  IsSelected: boolean,
  ShiftRequestUserId: longInteger,
  /** Whether the row matches the search. */
  Show: boolean,
  OutOfOfficeMessage: text,
});
export type CollegasDisplayStrRec = RecordOf<typeof CollegasDisplayStrRec>;

// taking over a shift

const span = { StartDateTime: dateTime, EndDateTime: dateTime };
const status = {
  ShiftRequestStatusId: integer,
  ShiftRequestStatusLabel: text,
  ShiftRequestStatusCSSClass: text,
};

/** Somebody else's request in a list; the person is its applicant. */
const requestRow = {
  ShiftRequestId: longInteger,
  CreatedBy: integer,
  UserName: text,
  UserAvatar: binary,
  ...span,
  HasUnreadNotifications: boolean,
  ...status,
  /** Whether the viewer takes the shift over. */
  IsSelected: boolean,
};
export const ShiftRequestStrRec = record('ShiftRequestStrRec', requestRow);
export type ShiftRequestStrRec = RecordOf<typeof ShiftRequestStrRec>;
export const PendingShiftRequestStrRec = record('PendingShiftRequestStrRec', requestRow);
export const ShiftRequestInboxRec = record('ShiftRequestInboxRec', requestRow);
export const ManagerShiftRequestStrRec = record('ManagerShiftRequestStrRec', requestRow);

const ownRow = { ShiftRequestId: longInteger, ...span, HasUnreadNotifications: boolean };
export const MyShiftRequestStrRec = record('MyShiftRequestStrRec', { ...ownRow, ...status });
export type MyShiftRequestStrRec = RecordOf<typeof MyShiftRequestStrRec>;
/** An own request that colleagues can still answer. */
export const MyShiftRequestTotalsRec = record('MyShiftRequestTotalsRec', {
  ...ownRow,
  CountUsersAccepted: integer,
  CountUsersPending: integer,
});
export type MyShiftRequestTotalsRec = RecordOf<typeof MyShiftRequestTotalsRec>;

/** A request as a colleague who was asked sees it. */
export const ShiftRequestDetailStrRec = record('ShiftRequestDetailStrRec', {
  ShiftRequestId: longInteger,
  Avatar_CreatedBy: binary,
  UserName_CreatedBy: text,
  Department_CreatedBy: text,
  ...span,
  Description: text,
  ShiftRequestUserStatusId: integer,
  IsSelected: boolean,
  ShiftRequestStatusId: integer,
  ShiftRequestStatusLabel: text,
  ShiftRequestStatusCSS: text,
});
export type ShiftRequestDetailStrRec = RecordOf<typeof ShiftRequestDetailStrRec>;

/** The viewer's own answer to a request. */
export const ShiftTakeoverRequestStrDetailsRec = record('ShiftTakeoverRequestStrDetailsRec', {
  ShiftRequestUserStatusId: integer,
  ShiftRequestUserId: longInteger,
  ShiftRequestStatusId: integer,
  Description: text,
});
export type ShiftTakeoverRequestStrDetailsRec = RecordOf<typeof ShiftTakeoverRequestStrDetailsRec>;

/** How many colleagues gave one answer. */
export const TextLongIntegerIntegerShiftRequestUserStatusIdentifierRecord = record(
  'TextLongIntegerIntegerShiftRequestUserStatusIdentifierRecord',
  { DisplayText: text, Count: longInteger, Order: integer, ShiftRequestUserStatusId: integer },
);

/** A request in its form, with the times of day kept apart. */
export const TimeTimeShiftRequestRecord = record('TimeTimeShiftRequestRecord', {
  EndTime: time,
  StartTime: time,
  ShiftRequest: ShiftRequestRec,
});
export type TimeTimeShiftRequestRecord = RecordOf<typeof TimeTimeShiftRequestRecord>;

// leave and extra availability

export const BooleanLeaveRequestLeaveRequestStatusRecord = record(
  'BooleanLeaveRequestLeaveRequestStatusRecord',
  {
    HasUnreadNotifications: boolean,
    LeaveRequest: LeaveRequestRec,
    LeaveRequestStatus: LeaveRequestStatusRec,
  },
);
export type BooleanLeaveRequestLeaveRequestStatusRecord = RecordOf<
  typeof BooleanLeaveRequestLeaveRequestStatusRecord
>;

export const AvailabilityStrRec = record('AvailabilityStrRec', {
  AvailabilityId: longInteger,
  RequestType_Id: integer,
  RequestType_Label: text,
  CreatedOn: dateTime,
  ...span,
  Description: text,
});
export type AvailabilityStrRec = RecordOf<typeof AvailabilityStrRec>;

// rosters

/** One week of a store. */
export const ScheduleStrRec = record('ScheduleStrRec', {
  WeeklyTimeTableId: longInteger,
  WeekNumber: integer,
  Year: integer,
  HasUnreadNotifications: boolean,
  HasSchedule: boolean,
});
export type ScheduleStrRec = RecordOf<typeof ScheduleStrRec>;

/** One line of a roster. The server writes its texts, in Dutch time. */
export const RosterLineRec = record(
  'TextTextTextTextTextTextTextDecimalDecimalBooleanScheduleIdentifierWeeklyTimetableDepartmentIdentifierWeeklyTimetableIdeRecord',
  {
    UserName: text,
    DepartmentName: text,
    DayName: text,
    Date: text,
    StartTime: text,
    EndTime: text,
    Remark: text,
    Hours: decimal,
    BreakHours: decimal,
    IsOwn: boolean,
    ScheduleId: longInteger,
    WeeklyTimetableDepartmentId: longInteger,
    WeeklyTimetableId: longInteger,
  },
);
export type RosterLineRec = RecordOf<typeof RosterLineRec>;

// how many requests the tabs of a list hold

/** Of the requests that colleagues sent. */
export const LongIntegerLongIntegerLongIntegerRecord = record('LongIntegerLongIntegerLongIntegerRecord', {
  AvailableSum: longInteger,
  InboxSum: longInteger,
  NotAvailableSum: longInteger,
});
/** Of the own requests. */
export const LongIntegerLongInteger1Record = record('LongIntegerLongInteger1Record', {
  ArchiveSum: longInteger,
  RelevantSum: longInteger,
});
/** Of leave, or of extra availability. */
export const LongIntegerLongInteger2Record = record('LongIntegerLongInteger2Record', {
  TotalArchive: longInteger,
  TotalRequested: longInteger,
});
/** Of the manager's requests. */
export const LongIntegerLongIntegerRecord = record('LongIntegerLongIntegerRecord', {
  AnsweredValueSum: longInteger,
  InboxValueSum: longInteger,
});
