// Records of the planning server: its settings, its events, and the rows of its queries. The phone declares them
// as part of the model and reads none of them; a type is `RecordOf<typeof X>`. A wrapper or list that follows the
// rule is not written out: `wrapper('Store', StoreRec)` and `StoreRec[]` are it.
import { ConversationDepartmentRec, ConversationUserRec } from '#app/chat/Chatting_MCS/serverRecords';
import { EventStatusRec, IntegerValueRec, PushNotificationTypeRec } from '#app/libraries/DOvuri_Lib/records';
import {
  boolean,
  dateTime,
  type Fields,
  integer,
  longInteger,
  type RecordOf,
  record,
  startingAt,
  staticListRec,
  text,
} from '#app/platform';
import { StoreRec, UserStoreRec } from '#app/users/UserManagement_CS/storeRecords';
import { User_Effective_RoleRec, UserRec } from '#app/users/UserManagement_CS/userRecords';
import {
  LeaveRequestRec,
  PlanningSettingRec,
  RequestTypeRec,
  ScheduleRec,
  ShiftRequestRec,
  ShiftRequestUserRec,
  WeeklyTimetableDepartmentRec,
  WeeklyTimetableRec,
} from './records';

/**
 * Makes a record that declares nothing but its `Id`, for tables whose other fields are not spelled
 * out here. A row that includes such a record therefore gives typed access to that `Id` alone.
 */
const opaque = (name: string) => record(name, { Id: longInteger });
/** A row of a query over several tables: one whole record for each. */
const row = <F extends Fields>(parts: F) => record(`${Object.keys(parts).join('')}Record`, parts);

// settings of a store

export const PlanningSettingCheckBoxRec = staticListRec('PlanningSettingCheckBoxRec', {
  PlanningSettingId: integer,
  Description: text,
  ApplicationNameId: integer,
});
export const PlanningEntityTypeRec = staticListRec('PlanningEntityTypeRec');
/**
 * Has to stand above the rows that use it: those constants are built while the module loads, and a
 * `const` cannot be read before its own line has run.
 */
export const StorePlanningSettingRec = opaque('StorePlanningSettingRec');
/** One change of a setting. */
export const StorePlanningSettingHistoryRec = record('StorePlanningSettingHistoryRec', {
  Id: longInteger,
  StoreId: longInteger,
  StorePlanningSettingId: integer,
  ApplicationNameId: integer,
  Value: startingAt(boolean, true),
  CreatedBy: integer,
  CreatedOn: dateTime,
});

// events that become pushes

export const EventRec = record('EventRec', {
  Id: longInteger,
  ApplicationId: text,
  EventStatusId: integer,
  PushNotificationTypeId: integer,
});
/**
 * The long name spells the types of the members in their order: text, long integer, then the
 * identifiers of an event status and of a push notification type. `Count` is the long integer.
 */
export const TextLongIntegerEventStatusIdentifierPushNotificationTypeIdentifierRecord = record(
  'TextLongIntegerEventStatusIdentifierPushNotificationTypeIdentifierRecord',
  { ApplicationId: text, Count: longInteger, EventStatusId: integer, PushNotificationTypeId: integer },
);

// files and texts

export const StorePlanningBinaryRec = opaque('StorePlanningBinaryRec');
/**
 * `EntityId` is a plain long integer, so the record itself does not tell which kind of entity it
 * points to.
 */
export const PlanningCleaningEntityRec = record('PlanningCleaningEntityRec', {
  Id: longInteger,
  EntityId: longInteger,
});
export const TemporaryBlobRec = opaque('TemporaryBlobRec');
export const ShiftRequest_CreateRec = opaque('ShiftRequest_CreateRec');
/** A leave request as texts, for an export. */
export const LeaveRequestExportStrRec = record('LeaveRequestExportStrRec', {
  RequestType: text,
  StartDateTime: text,
  EndDateTime: text,
  Description: text,
  IsApprovedInExternalSystem: boolean,
  Employee: text,
  Department: text,
  CreatedOn: dateTime,
});

// rows of whole records

const [User, UserStore, Store] = [UserRec, UserStoreRec, StoreRec];
/**
 * These names without `Rec` let the rows below use shorthand members. `row` builds the record's
 * name from its keys, so `{ LeaveRequestRec }` would put `LeaveRequestRec` into both the member
 * and the name.
 */
const [LeaveRequest, ShiftRequest, ShiftRequestUser] = [
  LeaveRequestRec,
  ShiftRequestRec,
  ShiftRequestUserRec,
];
const [PlanningSetting, StorePlanningSetting] = [PlanningSettingRec, StorePlanningSettingRec];

/**
 * `row` joins the keys in the order they are written and adds `Record`: `User` and `UserStore`
 * become `UserUserStoreRecord`. Swapping the members would change the name to
 * `UserStoreUserRecord`, which no longer matches the constant.
 */
export const UserUserStoreRecord = row({ User, UserStore });
/**
 * The two chat records have no short constant above, so their keys are written out without `Rec`
 * to get the same kind of name.
 */
export const ConversationUserConversationDepartmentUserUserStoreRecord = row({
  ConversationUser: ConversationUserRec,
  ConversationDepartment: ConversationDepartmentRec,
  User,
  UserStore,
});
export const UserLeaveRequestUserStoreRecord = row({ User, LeaveRequest, UserStore });
export const UserLeaveRequestUserStoreStoreRecord = row({ User, LeaveRequest, UserStore, Store });
/**
 * `Text` is a single text and not a whole record, yet its key counts in the name like the others.
 */
export const UserRequestTypeLeaveRequestTextRecord = row({
  User,
  RequestType: RequestTypeRec,
  LeaveRequest,
  Text: text,
});
/**
 * Differs by one `User` in its name from `UserShiftRequestUserUserStoreRecord`, which holds the
 * colleague's `ShiftRequestUser` where this one holds the `ShiftRequest` itself.
 */
export const UserShiftRequestUserStoreRecord = row({ User, ShiftRequest, UserStore });
export const UserShiftRequestUserStoreStoreRecord = row({ User, ShiftRequest, UserStore, Store });
/**
 * Underscores in a key are kept, so the name starts with `User_Effective_Role` and the plain
 * `User` follows it.
 */
export const User_Effective_RoleUserShiftRequestUserStoreRecord = row({
  User_Effective_Role: User_Effective_RoleRec,
  User,
  ShiftRequest,
  UserStore,
});
export const ShiftRequestShiftRequestUserRecord = row({ ShiftRequest, ShiftRequestUser });
export const UserShiftRequestShiftRequestUserUserStoreRecord = row({
  User,
  ShiftRequest,
  ShiftRequestUser,
  UserStore,
});
export const UserShiftRequestUserUserStoreRecord = row({ User, ShiftRequestUser, UserStore });
/**
 * Of the setting this row has only the `Id`, since `StorePlanningSettingRec` is made by `opaque`;
 * the two request records come with all their declared fields.
 */
export const StorePlanningSettingShiftRequestShiftRequestUserRecord = row({
  StorePlanningSetting,
  ShiftRequest,
  ShiftRequestUser,
});
export const SchedulePlanningCleaningEntityWeeklyTimetableRecord = row({
  Schedule: ScheduleRec,
  PlanningCleaningEntity: PlanningCleaningEntityRec,
  WeeklyTimetable: WeeklyTimetableRec,
});
export const PlanningSettingPlanningSettingCheckBoxRecord = row({
  PlanningSetting,
  PlanningSettingCheckBox: PlanningSettingCheckBoxRec,
});
export const StorePlanningSettingUserStoreRecord = row({ StorePlanningSetting, UserStore });
export const EventPushNotificationTypeEventStatusRecord = row({
  Event: EventRec,
  PushNotificationType: PushNotificationTypeRec,
  EventStatus: EventStatusRec,
});

// rows whose members have names of their own

export const StorePlanningSettingUserStoreUserStoreRecord = record(
  'StorePlanningSettingUserStoreUserStoreRecord',
  { StorePlanningSetting, UserStore, UserStore_Manager: UserStoreRec },
);
/**
 * `row` does not fit here: its name would come from the keys and start with
 * `LeaveRequestShiftTakeOver`, while this one repeats the type of the first four members. Those
 * members are settings, one for each feature in the `PlanningSetting` list, so `LeaveRequest` is
 * here not a `LeaveRequestRec`.
 */
export const StorePlanningSettingStorePlanningSettingStorePlanningSettingStorePlanningSettingUserStoreRecord =
  record('StorePlanningSettingStorePlanningSettingStorePlanningSettingStorePlanningSettingUserStoreRecord', {
    LeaveRequest: StorePlanningSettingRec,
    ShiftTakeOver: StorePlanningSettingRec,
    JobApp: StorePlanningSettingRec,
    ExtraAvailability: StorePlanningSettingRec,
    UserStore,
  });
/**
 * The name begins with the type of the flag, `Boolean`, where `row` would have put
 * `IsUserInShiftRequest`; hence the explicit name.
 */
export const BooleanShiftRequestUserRecord = record('BooleanShiftRequestUserRecord', {
  IsUserInShiftRequest: boolean,
  ShiftRequestUser,
});
/**
 * `IsAcceptedCount` is a number in spite of its first word, so it should not be tested as a yes or
 * no.
 */
export const IntegerShiftRequestShiftRequestUserRecord = record('IntegerShiftRequestShiftRequestUserRecord', {
  IsAcceptedCount: integer,
  ShiftRequest,
  ShiftRequestUser,
});
/**
 * Holds only the identifier of the temporary blob, as a long integer like the `Id` of
 * `TemporaryBlobRec`, while the department of the timetable is there as a whole record.
 */
export const BooleanWeeklyTimetableDepartmentTemporaryBlobIdentifierRecord = record(
  'BooleanWeeklyTimetableDepartmentTemporaryBlobIdentifierRecord',
  {
    FileToAdd: boolean,
    WeeklyTimetableDepartment: WeeklyTimetableDepartmentRec,
    TemporaryBlobId: longInteger,
  },
);

// counts

const shiftCounts = {
  CountInbox: IntegerValueRec,
  CountManager: IntegerValueRec,
  CountMyShiftRequests: IntegerValueRec,
};
/**
 * Each count is an `IntegerValueRec` and not a bare integer, unlike the counts of the same names
 * in `LocalPlanningCountersRec`. The two shapes cannot stand in for each other.
 */
export const IntegerValueIntegerValueIntegerValueRecord = record(
  'IntegerValueIntegerValueIntegerValueRecord',
  shiftCounts,
);
/**
 * Here `StoreId` is wrapped in an `IntegerValueRec` too, though other records in this module
 * declare it as a long integer.
 */
export const IntegerValueIntegerValueIntegerValueIntegerValueRecord = record(
  'IntegerValueIntegerValueIntegerValueIntegerValueRecord',
  { ...shiftCounts, StoreId: IntegerValueRec },
);
/**
 * Carries the same pair as `ShiftRequestUserCounterByStatusRec`, but the number is called
 * `HowMany` here and `NumberOfUsers` there.
 */
export const LongIntegerShiftRequestUserStatusIdentifierRecord = record(
  'LongIntegerShiftRequestUserStatusIdentifierRecord',
  { HowMany: longInteger, ShiftRequestUserStatusId: integer },
);

// identifiers

const shiftRequestAsIds = { UserCreatedId: integer, ShiftRequestId: longInteger, StoreId: longInteger };
export const UserIdentifierShiftRequestIdentifierStoreIdentifierRecord = record(
  'UserIdentifierShiftRequestIdentifierStoreIdentifierRecord',
  shiftRequestAsIds,
);
/**
 * The spread adds the three identifiers of the record above. `UserAvailableId` is written before
 * it, which keeps the members in the order that the name gives.
 */
export const UserIdentifierUserIdentifierShiftRequestIdentifierStoreIdentifierRecord = record(
  'UserIdentifierUserIdentifierShiftRequestIdentifierStoreIdentifierRecord',
  { UserAvailableId: integer, ...shiftRequestAsIds },
);
export const UserIdentifierEmailRecord = record('UserIdentifierEmailRecord', {
  UserId: integer,
  Email: text,
});
export const RoleIdentifierRecord = record('RoleIdentifierRecord', { RoleId: integer });
export const StoreIdentifierRecord = record('StoreIdentifierRecord', { StoreId: longInteger });
/**
 * The same single integer as in `UserIdentifier1Record`, but under `User_Id` instead of `UserId`.
 * The `1` keeps the two names apart, and mixing them up would look for a member that is not
 * declared.
 */
export const UserIdentifierRecord = record('UserIdentifierRecord', { User_Id: integer });
export const UserIdentifier1Record = record('UserIdentifier1Record', { UserId: integer });
export const LongIntegerRecord = record('LongIntegerRecord', { CountStores: longInteger });
/** Its items are called otherwise. */
export type LongInteger1RecordList = RecordOf<typeof LongIntegerRecord>[];
