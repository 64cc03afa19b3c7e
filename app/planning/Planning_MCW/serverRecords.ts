// Rows of the planning's queries and small structures that belong to the model and that no block reads.
import { ConversationDepartmentRec, ConversationUserRec } from '#app/chat/Chatting_MCS/serverRecords';
import { BooleanValueRec, NotificationRec } from '#app/libraries/DOvuri_Lib/records';
import { UserBinaryDataRec } from '#app/libraries/DOvuri_Lib/serverRecords';
import {
  binary,
  boolean,
  dateTime,
  decimal,
  type Fields,
  integer,
  longInteger,
  record,
  text,
} from '#app/platform';
import { UserStoreRec } from '#app/users/UserManagement_CS/storeRecords';
import { UserExtendedRec, UserRec } from '#app/users/UserManagement_CS/userRecords';
import * as core from '../Planning_MCS/records';
import { UserDisplayStrRec } from './records';

/**
 * This record and the three after it are named outright through `record`; the rows further down
 * get their names from `row`.
 */
export const ShiftRequestUserDisplayRec = record('ShiftRequestUserDisplayRec', {
  Name: text,
  IsUserInShiftRequest: boolean,
  UserId: integer,
  BinaryData: binary,
  MimeType: text,
  FirstLetter: text,
});
export const ShiftRequestDisplayStatusRec = record('ShiftRequestDisplayStatusRec', {
  ShiftRequestStatusId: integer,
});
/**
 * `StoreId` is text here, while the roster actions declare it as a long integer.
 */
export const OnAfterFetch_GeneralSettingsJobApp_Rec = record('OnAfterFetch_GeneralSettingsJobApp_Rec', {
  UserId: integer,
  StoreId: text,
});
/**
 * Wraps a single date-time as a record, so that it can be a named part of a row, as `Birthdate` is
 * below.
 */
export const DateTmeStrRec = record('DateTmeStrRec', { DateTime: dateTime });

/** A row is called after the types of its attributes; such a name ends at 126 characters. */
const row = <F extends Fields>(parts: F, types = Object.keys(parts).join('')) =>
  record(`${types.slice(0, 120)}Record`, parts);

/**
 * These short names matter beyond brevity: used as shorthand keys they become both the attribute
 * names and, through `row`, parts of the record names. Renaming one renames the records built with
 * it.
 */
const [User, UserBinaryData] = [UserRec, UserBinaryDataRec];
const [Availability, RequestType] = [core.AvailabilityRec, core.RequestTypeRec];
const [LeaveRequest, LeaveRequestStatus] = [core.LeaveRequestRec, core.LeaveRequestStatusRec];
const [ShiftRequest, ShiftRequestStatus] = [core.ShiftRequestRec, core.ShiftRequestStatusRec];
const [ShiftRequestUser, WeeklyTimetable] = [core.ShiftRequestUserRec, core.WeeklyTimetableRec];
/**
 * Spread into several rows, always as these three neighbours in this order. Where `row` derives
 * the name from the keys, the order here is the order in the name.
 */
const asked = { ShiftRequestStatus, ShiftRequest, ShiftRequestUser };

// what the tabs' counts add up: a mark is 1 when the row belongs to that tab

export const IntegerIntegerIntegerShiftRequestStatusShiftRequestShiftRequestUserRecord = row(
  { Available: integer, Inbox: integer, NotAvailable: integer, ...asked },
  'IntegerIntegerIntegerShiftRequestStatusShiftRequestShiftRequestUser',
);
/**
 * The types are passed separately because the keys would give a different name: `Archive` and
 * `Relevant` are attributes, while the name must say Integer twice.
 */
export const IntegerIntegerShiftRequestStatusShiftRequestRecord = row(
  { Archive: integer, Relevant: integer, ShiftRequestStatus, ShiftRequest },
  'IntegerIntegerShiftRequestStatusShiftRequest',
);
/**
 * Same two marks as the availability row below, so leave and extra availability can be counted
 * alike.
 */
export const IntegerIntegerLeaveRequestRecord = row(
  { Archive: integer, Requested: integer, LeaveRequest },
  'IntegerIntegerLeaveRequest',
);
export const IntegerIntegerAvailabilityRecord = row(
  { Archive: integer, Requested: integer, Availability },
  'IntegerIntegerAvailability',
);
/**
 * Carries marks for answered and inbox together; the next record has the inbox mark alone.
 */
export const IntegerIntegerShiftRequestRecord = row(
  { AnsweredValue: integer, InboxValue: integer, ShiftRequest },
  'IntegerIntegerShiftRequest',
);
export const IntegerShiftRequestRecord = row({ InboxValue: integer, ShiftRequest }, 'IntegerShiftRequest');
/**
 * Holds the total of the inbox marks. It is a long integer, although each mark is an integer.
 */
export const LongIntegerRecord = row({ InboxValueSum: longInteger }, 'LongInteger');

// leave and extra availability

export const LeaveRequestLeaveRequestStatusBooleanValueRecord = row({
  LeaveRequest,
  LeaveRequestStatus,
  BooleanValue: BooleanValueRec,
});
/**
 * No second argument is needed, since each key equals the name of its type. Joined in this order
 * the keys give the 79 characters before "Record", well under the cut at 120.
 */
export const UserRequestTypeLeaveRequestReactionLeaveRequestLeaveRequestStatusUserBinaryDataRecord = row({
  User,
  RequestType,
  LeaveRequestReaction: core.LeaveRequestReactionRec,
  LeaveRequest,
  LeaveRequestStatus,
  UserBinaryData,
});
/**
 * The order of the keys is part of the name: putting `RequestType` first would rename the record.
 */
export const AvailabilityStatusAvailabilityRequestTypeRecord = row({
  AvailabilityStatus: core.AvailabilityStatusRec,
  Availability,
  RequestType,
});

// taking over a shift

export const BooleanValueUserDisplayStrDateTmeStrRecord = row(
  { IsSelected: BooleanValueRec, UserDisplayStr: UserDisplayStrRec, Birthdate: DateTmeStrRec },
  'BooleanValueUserDisplayStrDateTmeStr',
);
export const ShiftRequestShiftRequestUserStatusShiftRequestUserRecord = row({
  ShiftRequest,
  ShiftRequestUserStatus: core.ShiftRequestUserStatusRec,
  ShiftRequestUser,
});
/**
 * The spread keeps its place between the other keys, so the name reads User, ShiftRequestStatus,
 * ShiftRequest, ShiftRequestUser, UserBinaryData.
 */
export const UserShiftRequestStatusShiftRequestShiftRequestUserUserBinaryDataRecord = row({
  User,
  ...asked,
  UserBinaryData,
});
/**
 * The previous row plus a notification; a change to the shared part reaches both.
 */
export const UserShiftRequestStatusShiftRequestShiftRequestUserUserBinaryDataNotificationRecord = row({
  User,
  ...asked,
  UserBinaryData,
  Notification: NotificationRec,
});
/**
 * The key tells the user's role, so the name, which says just User, has to be given.
 */
export const UserShiftRequestShiftRequestUserRecord = row(
  { CreatedBy_User: User, ShiftRequest, ShiftRequestUser },
  'UserShiftRequestShiftRequestUser',
);
export const UserShiftRequestUserExtendedUserBinaryDataRecord = row({
  User,
  ShiftRequest,
  UserExtended: UserExtendedRec,
  UserBinaryData,
});
/**
 * Three users in different roles stand side by side. Object keys must differ, hence the role
 * prefixes, while the given name repeats User three times. It has 92 characters and is not cut.
 */
export const UserUserUserShiftRequestReactionShiftRequestStatusShiftRequestShiftRequestUserUserBinaryDataRecord =
  row(
    {
      CreatedBy_User: User,
      Manager_User: User,
      Selected_User: User,
      ShiftRequestReaction: core.ShiftRequestReactionRec,
      ...asked,
      UserBinaryData,
    },
    'UserUserUserShiftRequestReactionShiftRequestStatusShiftRequestShiftRequestUserUserBinaryData',
  );

// rosters

export const WeeklyTimetableBooleanValueBooleanValueRecord = row(
  { WeeklyTimetable, HasSchedule: BooleanValueRec, HasUnreadNotifications: BooleanValueRec },
  'WeeklyTimetableBooleanValueBooleanValue',
);
/**
 * Joins the chat's records to the roster's. The keys add up to 95 characters, so the name stays
 * whole.
 */
export const ConversationUserConversationDepartmentScheduleWeeklyTimetableDepartmentWeeklyTimetableUserStoreRecord =
  row({
    ConversationUser: ConversationUserRec,
    ConversationDepartment: ConversationDepartmentRec,
    Schedule: core.ScheduleRec,
    WeeklyTimetableDepartment: core.WeeklyTimetableDepartmentRec,
    WeeklyTimetable,
    UserStore: UserStoreRec,
  });
/**
 * The one name here that is cut. The types come to 136 characters; the first 120 end in "Depa",
 * and with "Record" that makes the 126 of the limit. The constant's own name is cut at the same
 * place, so the two agree. The fields are plain values instead of nested records, which is why the
 * types are written out.
 */
export const TextTextTextTextTextTextDecimalDecimalScheduleIdentifierWeeklyTimetableDepartmentIdentifierWeeklyTimetableIdentifierDepaRecord =
  row(
    {
      UserName: text,
      DepartmentName: text,
      DayName: text,
      Date: text,
      StartTime: text,
      EndTime: text,
      Hours: decimal,
      BreakHours: decimal,
      ScheduleId: longInteger,
      WeeklyTimetableDepartmentId: longInteger,
      WeeklyTimetableId: longInteger,
      DepartmentId: longInteger,
    },
    'TextTextTextTextTextTextDecimalDecimalScheduleIdentifierWeeklyTimetableDepartmentIdentifierWeeklyTimetableIdentifierDepartmentIdentifier',
  );
