// The names under which the home module holds records of the modules below it: of each a row with the one record
// (`PostRecord`), a list of such rows (`PostRecordList`) and a plain list (`PostList`).
import * as chat from '#app/chat/Chatting_MCS/records';
import { ConversationMessageRec } from '#app/chat/Chatting_MCS/serverRecords';
import * as feed from '#app/feed/Feed_MCS/records';
import { PostSharingRec, PostSharingStatusRec } from '#app/feed/Feed_MCS/serverRecords';
import { FeatureToggleRec, PostUserInfo_v2Rec } from '#app/feed/Feed_MCW/records';
import * as library from '#app/libraries/DOvuri_Lib/records';
import * as patterns from '#app/libraries/DOvuri_Pat/records';
import * as customerData from '#app/monitoring/VO_KT_Customer_Data/records';
import * as planning from '#app/planning/Planning_MCS/records';
import { ShiftRequest_CreateRec } from '#app/planning/Planning_MCS/serverRecords';
import {
  boolean,
  integer,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  wrapper,
} from '#app/platform';
import * as push from '#app/sync/FirebaseMobile/records';
import * as presence from '#app/sync/UserOnline_MCS/records';
import { SyncSourceRec, SyncUnitRec } from '#app/sync/Velaro_MSync/records';
import { iOSNotificationAuthorizationStatusRec } from '#app/sync/VO_NativePermissionsPlugin/records';
import { LocalADALUserRec } from '#app/users/ADALPlugin/records';
import * as outOfOffice from '#app/users/OutofOffice_CS/records';
import { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalAppVersionsRec } from '../MobileForceInstallManager_Ext/records';
import { OnboardingStepRec } from '../Velaro_Onboarding_MCW/records';
import { AppUpdateIgnoredRec } from '../Velaro_Update_MCW/tables';
import * as own from './records';

/**
 * Only the type of this object is read here: `Records` takes it, and `Held` makes three names of
 * each key. The key does double work. `Post` gives `PostRecord`, `PostRecordList` and `PostList`,
 * and is also the field under which a row holds its record, so renaming a key changes both the
 * type names and the code that reads the rows. A key can stand here once, which is why a second
 * record of the same name gets its own constant below.
 */
const records = {
  // its own
  LocalMenuCounter: own.LocalMenuCounterRec,
  LocalUserInfo: own.LocalUserInfoRec,
  AndroidPermissions: own.AndroidPermissionsRec,
  MenuItem: own.MenuItemRec,
  FileUploadDataStr: own.FileUploadDataStrRec,
  InitFCMResponse: own.InitFCMResponseRec,
  ConversationDetail_OnAfterFetch_GetLocalConversati:
    own.ConversationDetail_OnAfterFetch_GetLocalConversatiRec,
  // chat
  ConversationMessage: ConversationMessageRec,
  ConversationStartViewType: chat.ConversationStartViewTypeRec,
  ConversationType: chat.ConversationTypeRec,
  LocalConversation: chat.LocalConversationRec,
  LocalConversationMessage: chat.LocalConversationMessageRec,
  LocalConversationUser: chat.LocalConversationUserRec,
  LocalUser: chat.LocalUserRec,
  // feed
  FeedViewType: staticListRec('FeedViewTypeRec'),
  LocalUserStoreFeedFeatures: feed.LocalUserStoreFeedFeaturesRec,
  Post: feed.PostRec,
  PostSharing: PostSharingRec,
  PostSharingStatus: PostSharingStatusRec,
  PostType: staticListRec('PostTypeRec'),
  FeatureToggle: FeatureToggleRec,
  PostUserInfo_v2: PostUserInfo_v2Rec,
  // planning
  ScreenViewType: staticListRec('ScreenViewTypeRec'),
  ApplicationName: planning.ApplicationNameRec,
  Availability: planning.AvailabilityRec,
  AvailabilityStatus: planning.AvailabilityStatusRec,
  LeaveRequest: planning.LeaveRequestRec,
  LeaveRequestStatus: planning.LeaveRequestStatusRec,
  LocalPlanningCounters: planning.LocalPlanningCountersRec,
  LocalUserStorePlanningFeatures: planning.LocalUserStorePlanningFeaturesRec,
  PlanningSetting: planning.PlanningSettingRec,
  RequestDateSelection: planning.RequestDateSelectionRec,
  RequestType: planning.RequestTypeRec,
  ShiftRequest: planning.ShiftRequestRec,
  ShiftRequestStatus: planning.ShiftRequestStatusRec,
  ShiftRequestUser: planning.ShiftRequestUserRec,
  ShiftRequest_Create: ShiftRequest_CreateRec,
  ShiftRequest_User_Create: planning.ShiftRequest_User_CreateRec,
  // libraries
  Applications: customerData.ApplicationsRec,
  GlobalType: customerData.GlobalTypeRec,
  FlowType: customerData.FlowTypeRec,
  CheckboxStr: library.CheckboxStrRec,
  GeneralConfiguration: record('GeneralConfigurationRec', { Id: longInteger }),
  GeneralConfigurationListStr: library.GeneralConfigurationListStrRec,
  LocalGeneralSetting: library.LocalGeneralSettingRec,
  NotificationStr: library.NotificationStrRec,
  ModuleType: library.ModuleTypeRec,
  PushNotificationType: library.PushNotificationTypeRec,
  MobileScreenTransition: library.MobileScreenTransitionRec,
  ApplicationalEntity: library.ApplicationalEntityRec,
  ValueType: library.ValueTypeRec,
  ActionSheetCaller: patterns.ActionSheetCallerRec,
  MessageStatus: patterns.MessageStatusRec,
  // users
  LocalUserStore: LocalUserStoreRec,
  LocalUser_KOVA: LocalUser_KOVARec,
  UserOutOfOfficeMessage: outOfOffice.UserOutOfOfficeMessageRec,
  LocalADALUser: LocalADALUserRec,
  // sync and pushes
  SyncUnit: SyncUnitRec,
  SyncSource: SyncSourceRec,
  KeyValuePair: push.KeyValuePairRec,
  NotificationData: push.NotificationDataRec,
  InitCloudMessaging_Response: push.InitCloudMessaging_ResponseRec,
  General_Response: push.General_ResponseRec,
  iOSNotificationAuthorizationStatus: iOSNotificationAuthorizationStatusRec,
  UserStatus: presence.UserStatusRec,
  UserId: presence.UserIdRec,
  // updates
  OnboardingStep: OnboardingStepRec,
  AppUpdateIgnored: AppUpdateIgnoredRec,
  LocalAppVersions: LocalAppVersionsRec,
};

type Records = typeof records;
/**
 * One row: an object with a single field, named after the key. `Row<'Post'>` is `{ Post: … }`, so
 * a post's own fields are one step deeper than in the plain list. `Held` passes one key at a time;
 * a union of keys would give a row with all those fields, each typed as any of the records.
 */
type Row<N extends keyof Records> = { [K in N]: RecordOf<Records[N]> };
/** `Held['PostRecord']`, `Held['PostRecordList']`, `Held['PostList']`. */
export type Held = { [N in keyof Records as `${N}Record`]: Row<N> } & {
  /**
   * The two lists differ in depth: with `rows` a `PostRecordList` the first post is
   * `rows[0].Post`, with `posts` a `PostList` it is `posts[0]`. No key may end in `Record`: next
   * to `Post`, a key `PostRecord` would make `PostRecordList` a second time as its plain list, and
   * the intersection would demand both shapes at once.
   */
  [N in keyof Records as `${N}RecordList`]: Row<N>[];
} & { [N in keyof Records as `${N}List`]: RecordOf<Records[N]>[] };

// two modules have a record of the name: the second one's row carries a digit on the wire
export const KeyValuePair2Record = wrapper('KeyValuePair', library.KeyValuePairRec, 'KeyValuePair2');
/**
 * `UserId` in `records` is the one of `presence`; this one wraps that of `outOfOffice`. It has no
 * key there, so `Held['UserId2Record']` does not exist and its type has to come from this
 * constant.
 */
export const UserId2Record = wrapper('UserId', outOfOffice.UserIdRec, 'UserId2');

// rows of queries over several tables, or with a computed column
export const LocalMenuCounterLocalPlanningCountersRecord = record(
  'LocalMenuCounterLocalPlanningCountersRecord',
  { LocalMenuCounter: own.LocalMenuCounterRec, LocalPlanningCounters: planning.LocalPlanningCountersRec },
);
/**
 * Both records stay whole, each under its own table's name, so columns that the two tables share
 * do not overwrite each other. The fields follow the order in the name.
 */
export const LocalConversationUserLocalConversationRecord = record(
  'LocalConversationUserLocalConversationRecord',
  { LocalConversationUser: chat.LocalConversationUserRec, LocalConversation: chat.LocalConversationRec },
);
/**
 * `Integer` in the name is the place of the computed column between the two tables.
 * `HasUnreadMessages` is declared as an integer, although it sounds like a yes or no: a comparison
 * with `true` does not fit it.
 */
export const LocalConversationIntegerLocalUserStoreRecord = record(
  'LocalConversationIntegerLocalUserStoreRecord',
  {
    LocalConversation: chat.LocalConversationRec,
    HasUnreadMessages: integer,
    LocalUserStore: LocalUserStoreRec,
  },
);
/**
 * The computed column lies beside the record, not in it: `row.IsUserInShiftRequest`, but
 * `row.ShiftRequestUser` for the columns of the table.
 */
export const BooleanShiftRequestUserRecord = record('BooleanShiftRequestUserRecord', {
  IsUserInShiftRequest: boolean,
  ShiftRequestUser: planning.ShiftRequestUserRec,
});
/**
 * A number for each store, with both fields directly in the row. `Identifier` in these names does
 * not fix a type: `StoreId` is a reference, while the identifiers in the three records below are
 * integers.
 */
export const LongIntegerStoreIdentifierRecord = record('LongIntegerStoreIdentifierRecord', {
  Count: longInteger,
  StoreId: reference,
});
/**
 * A query for one column still gives rows: the values 3 and 5 arrive as `[{ ModuleTypeIdentifier:
 * 3 }, { ModuleTypeIdentifier: 5 }]`, not as `[3, 5]`.
 */
export const ModuleTypeIdentifierRecord = record('ModuleTypeIdentifierRecord', {
  ModuleTypeIdentifier: integer,
});
export const RoleIdentifierRecord = record('RoleIdentifierRecord', { RoleId: integer });
export const UserIdentifierRecord = record('UserIdentifierRecord', { UserId: integer });
export const LongIntegerRecord = record('LongIntegerRecord', { CounterMax: longInteger });
/**
 * Has the same shape as `LongIntegerRecord`, one long integer; only the field name tells the two
 * apart.
 */
export const LongInteger1Record = record('LongInteger1Record', { NumberOfIgnored: longInteger });
// these two lists do not hold what their names say
export type LongIntegerRecordList = RecordOf<typeof LongInteger1Record>[];
/**
 * The digit is crossed in both lists: an item here has `CounterMax`, and one of
 * `LongIntegerRecordList` has `NumberOfIgnored`. Go by the field when choosing a list type.
 */
export type LongInteger1RecordList = RecordOf<typeof LongIntegerRecord>[];
