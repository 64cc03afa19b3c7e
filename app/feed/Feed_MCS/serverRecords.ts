// Records of the feed server: its entities and the rows of its queries. The phone declares them as part of the
// model and reads none of them; a type is `RecordOf<typeof X>`. A wrapper or list that follows the rule is not
// written out: `wrapper('Post', PostRec)` and `PostRec[]` are it.
import {
  ConversationDepartmentRec,
  ConversationRec,
  ConversationUserRec,
} from '#app/chat/Chatting_MCS/serverRecords';
import { IntegerValueRec } from '#app/libraries/DOvuri_Lib/records';
import {
  boolean,
  dateTime,
  decimal,
  type Fields,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  text,
  wrapper,
} from '#app/platform';
import { StoreRec, UserStoreRec } from '#app/users/UserManagement_CS/storeRecords';
import { RoleRec, User_Effective_RoleRec, UserRec } from '#app/users/UserManagement_CS/userRecords';
import { OptionStrRec } from '../Survey_MCS/records';
import { PostRec } from './records';

/**
 * For a record of which nothing but the identifier is declared.
 */
const opaque = (name: string) => record(name, { Id: longInteger });
/** A row of a query over several tables: one whole record for each. */
const row = <F extends Fields>(parts: F) => record(`${Object.keys(parts).join('')}Record`, parts);

const created = { CreatedBy: reference, CreatedOn: dateTime };
/**
 * Contains `created`, so a record that spreads this one has all four fields and needs no second
 * spread.
 */
const changed = { ...created, UpdatedBy: reference, UpdatedOn: dateTime };

// what a post brings along

export const PostAttachmentRec = record('PostAttachmentRec', {
  Id: longInteger,
  /** 0 while it waits for its post to be saved. */
  PostId: reference,
  /** The editing session in which it came. */
  SessionGUID: text,
  /** The editing session in which it was taken out; it stays until that one is saved. */
  TakenOutGUID: text,
  PostAttachmentTypeId: reference,
  /** The stored file, or the media asset of a video. */
  FileId: text,
  SmallFileId: text,
  FileName: text,
  MimeType: text,
  Size: decimal,
  ...created,
});
/**
 * The type may share its name with the constant because TypeScript keeps types and values apart:
 * `PostAttachmentRec` means the row in a type position and the record description elsewhere.
 */
export type PostAttachmentRec = RecordOf<typeof PostAttachmentRec>;
/**
 * Ties a post to its poll by their two numbers and has no `Id` of its own.
 */
export const PostSurveyRec = record('PostSurveyRec', { PostId: longInteger, SurveyId: integer });

// whom it is for

export const PostSharingRec = record('PostSharingRec', {
  Id: longInteger,
  PostId: reference,
  PostSharingOptionId: reference,
  PostSharingEntityId: reference,
  PostSharingStatusId: reference,
});
export type PostSharingRec = RecordOf<typeof PostSharingRec>;
/**
 * `EntityIds` is text because it holds several numbers at once, "12,7" for stores 12 and 7,
 * whereas a `PostSharingRec` refers to a single entity.
 */
export const PostSharingRequestRec = record('PostSharingRequestRec', {
  Id: longInteger,
  PostId: reference,
  PostSharingRequestTypeId: reference,
  EntityIds: text,
});

// responses

export const PostCommentRec = record('PostCommentRec', {
  Id: longInteger,
  PostId: reference,
  StoreId: reference,
  Text: text,
  ...created,
});
export type PostCommentRec = RecordOf<typeof PostCommentRec>;
/**
 * Who likes the post is `CreatedBy`, which comes with the spread; there is no separate user field.
 * The same goes for the writer of a comment.
 */
export const PostLikeRec = record('PostLikeRec', {
  Id: longInteger,
  PostId: reference,
  StoreId: reference,
  ...created,
});
export type PostLikeRec = RecordOf<typeof PostLikeRec>;

// settings of a store

export const FeedSettingRec = record('FeedSettingRec', {
  Id: integer,
  Label: text,
  Description: text,
  DefaultValue: boolean,
  Order: integer,
  Is_Active: boolean,
});
export const FeedSettingCheckBoxRec = staticListRec('FeedSettingCheckBoxRec', {
  FeedSettingId: integer,
  Description: text,
});
/**
 * `StoreId` and `FeedSettingId` together say whose value of which setting this is.
 */
export const StoreFeedSettingRec = record('StoreFeedSettingRec', {
  Id: longInteger,
  StoreId: longInteger,
  FeedSettingId: integer,
  Value: boolean,
  ...changed,
});
/**
 * Has the fields of `StoreFeedSettingRec` except the two about updating, as it spreads `created`
 * and not `changed`.
 */
export const StoreFeedSettingHistoryRec = record('StoreFeedSettingHistoryRec', {
  Id: longInteger,
  StoreId: longInteger,
  FeedSettingId: integer,
  Value: boolean,
  ...created,
});
/**
 * `EntityId` does not say what kind of thing it names. The rows further down set this record
 * beside posts with their attachments, and beside polls.
 */
export const FeedCleaningEntityRec = record('FeedCleaningEntityRec', {
  Id: longInteger,
  EntityId: longInteger,
});

// rows of static lists

export const PostSharingOptionRec = staticListRec('PostSharingOptionRec');
/**
 * Written out in full because of `CSSClass`, which each status in `staticLists.ts` carries.
 */
export const PostSharingStatusRec = record('PostSharingStatusRec', {
  Id: integer,
  Label: text,
  Order: integer,
  CSSClass: text,
  Is_Active: boolean,
});
/**
 * `Id` has to stand after the spread: of two equal keys the later one wins, so in front of it the
 * text type would give way to an `Id` from the list's fields.
 */
export const EventListenerRec = record('EventListenerRec', { ...staticListRec('').fields, Id: text });

// events that become pushes

export const EventRec = record('EventRec', {
  Id: longInteger,
  PushNotificationTypeId: integer,
  Attribute1: text,
  Attribute2: text,
  Attribute3: text,
  Attribute4: text,
  Attribute5: text,
  ApplicationId: text,
  DesktopApplicationId: text,
  EventStatusId: integer,
  SessionGUID: text,
  ...changed,
});
export const EventNotificationRequestRec = opaque('EventNotificationRequestRec');
export { TextLongIntegerEventStatusIdentifierPushNotificationTypeIdentifierRecord } from '#app/chat/Chatting_MCS/serverRecords';

// rows of whole records

const [Post, PostSharing, UserStore] = [PostRec, PostSharingRec, UserStoreRec];
/**
 * These short names become the keys of the rows below, and `row` builds the record names from
 * those keys. Renaming one here renames records.
 */
const [Conversation, FeedCleaningEntity, StoreFeedSetting] = [
  ConversationRec,
  FeedCleaningEntityRec,
  StoreFeedSettingRec,
];

/**
 * The keys, joined in their order, give "PostPostSharingRecord". Swapping them would give
 * "PostSharingPostRecord", which no longer matches the constant.
 */
export const PostPostSharingRecord = row({ Post, PostSharing });
export const ConversationPostSharingStatusPostSharingPostSharingOptionRecord = row({
  Conversation,
  PostSharingStatus: PostSharingStatusRec,
  PostSharing,
  PostSharingOption: PostSharingOptionRec,
});
export const PostLikeUserStoreRecord = row({ PostLike: PostLikeRec, UserStore });
export const FeedSettingCheckBoxFeedSettingRecord = row({
  FeedSettingCheckBox: FeedSettingCheckBoxRec,
  FeedSetting: FeedSettingRec,
});
export const StoreFeedSettingStoreRecord = row({ StoreFeedSetting, Store: StoreRec });
export const FeedCleaningEntityPostPostAttachmentRecord = row({
  FeedCleaningEntity,
  Post,
  PostAttachment: PostAttachmentRec,
});
export const FeedCleaningEntityPostSurveyRecord = row({ FeedCleaningEntity, PostSurvey: PostSurveyRec });
export const EventEventNotificationRequestRecord = row({
  Event: EventRec,
  EventNotificationRequest: EventNotificationRequestRec,
});
/**
 * Six keys make up this name, so their order must stay as it is. The underscores of
 * `User_Effective_Role` are part of its key and return in the name.
 */
export const ConversationUserConversationDepartmentConversationUser_Effective_RoleUserUserStoreRecord = row({
  ConversationUser: ConversationUserRec,
  ConversationDepartment: ConversationDepartmentRec,
  Conversation,
  User_Effective_Role: User_Effective_RoleRec,
  User: UserRec,
  UserStore,
});
/**
 * Not made with `row`, which would call it "RoleOrderRecord": the name speaks of the type of the
 * second field, not of its key.
 */
export const RoleIntegerRecord = record('RoleIntegerRecord', { Role: RoleRec, Order: integer });

// the names of these two lists are crossed
export const StoreFeedSettingUserStore1Record = record('StoreFeedSettingUserStore1Record', {
  StoreFeedSetting,
  UserStore,
});
/**
 * Differs from the record above only in the key of the setting, `StoreFeedSetting_PostCreation`.
 * With that key `row` would produce another name, so this one is given by hand.
 */
export const StoreFeedSettingUserStoreRecord = record('StoreFeedSettingUserStoreRecord', {
  StoreFeedSetting_PostCreation: StoreFeedSettingRec,
  UserStore,
});
/**
 * An item of this list has `StoreFeedSetting`; for `StoreFeedSetting_PostCreation` take the list
 * type with the 1.
 */
export type StoreFeedSettingUserStoreRecordList = RecordOf<typeof StoreFeedSettingUserStore1Record>[];
export type StoreFeedSettingUserStore1RecordList = RecordOf<typeof StoreFeedSettingUserStoreRecord>[];

// rows of single values

const selectable = { IsSelected: boolean };
/**
 * The name lists the types of the fields in order: `RoleId`, `RoleName`, then `IsSelected` from
 * the spread, then `Show`. The two booleans can be told apart only by their keys.
 */
export const RoleIdentifierTextBooleanBooleanRecord = record('RoleIdentifierTextBooleanBooleanRecord', {
  RoleId: integer,
  RoleName: text,
  ...selectable,
  Show: boolean,
});
export const TextTextBooleanStoreIdentifierRecord = record('TextTextBooleanStoreIdentifierRecord', {
  ExternalId: text,
  Name: text,
  ...selectable,
  Id: longInteger,
});
/**
 * The row above without its tick.
 */
export const TextTextStoreIdentifierRecord = record('TextTextStoreIdentifierRecord', {
  ExternalId: text,
  Name: text,
  Id: longInteger,
});
export const PostSharingStatusIdentifierTextRecord = record('PostSharingStatusIdentifierTextRecord', {
  PostSharingStatusId: integer,
  PostSharingStatusLabel: text,
});
/** The poll of a post as one row. */
export const TextOptionStrListQuestionIdentifierSurveyIdentifierRecord = record(
  'TextOptionStrListQuestionIdentifierSurveyIdentifierRecord',
  { QuestionTitle: text, OptionsList: list(OptionStrRec), QuestionId: integer, SurveyId: integer },
);

/**
 * Records with a single identifier do not agree on the key: here and for surveys it ends in
 * `Identifier`, for a post it is `Id`, and for users and post types it ends in `Id`. One cannot
 * stand in for another.
 */
export const PostSharingRequestIdentifierRecord = record('PostSharingRequestIdentifierRecord', {
  PostSharingRequestIdentifier: longInteger,
});
export const PostIdentifierRecord = record('PostIdentifierRecord', { Id: longInteger });
export const PostTypeIdentifierRecord = record('PostTypeIdentifierRecord', { PostTypeId: integer });
export const UserIdentifierRecord = record('UserIdentifierRecord', { UserId: integer });
export const SurveyIdentifierRecord = record('SurveyIdentifierRecord', { SurveyIdentifier: integer });

export const BooleanRec = record('BooleanRec', { BooleanValue: boolean });
export const TextRec = record('TextRec', { Value: text });
/**
 * Holds a long integer, although the name says integer.
 */
export const IntegerLiteralRec = record('IntegerLiteralRec', { Value: longInteger });
/**
 * The text lies two levels deep, at `FormattedString.Value`.
 */
export const Text1Record = wrapper('FormattedString', TextRec);
// numbers in the names of lists do not follow their items
export const IntegerValueRecord = wrapper('UserId', IntegerValueRec);
/**
 * Wraps the same inner record as `IntegerValueRecord`, under the key `IntegerValue` instead of
 * `UserId`.
 */
export const IntegerValue1Record = wrapper('IntegerValue', IntegerValueRec);
export type IntegerValueRecordList = RecordOf<typeof IntegerValue1Record>[];
export type IntegerValue1RecordList = RecordOf<typeof IntegerValueRecord>[];
/**
 * The three long integer records differ only in their key, so the key tells what is counted or
 * named.
 */
export const LongIntegerRecord = record('LongIntegerRecord', { NumberOfComments: longInteger });
export const LongInteger1Record = record('LongInteger1Record', { Id: longInteger });
export const LongInteger2Record = record('LongInteger2Record', { CountStores: longInteger });
/**
 * The items here carry `CountStores`. Those of list 2 carry `Id`, and those of list 3
 * `NumberOfComments`.
 */
export type LongInteger1RecordList = RecordOf<typeof LongInteger2Record>[];
export type LongInteger2RecordList = RecordOf<typeof LongInteger1Record>[];
export type LongInteger3RecordList = RecordOf<typeof LongIntegerRecord>[];
