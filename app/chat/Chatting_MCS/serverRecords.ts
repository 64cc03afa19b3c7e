// Records of the chat server: its entities, the structures between its services and the rows of its queries.
// The phone declares them as part of the model and reads none of them; a type is `RecordOf<typeof X>`.
// Where the server keeps the layout to itself, a record holds only its `Id`.
import {
  binary,
  boolean,
  dateTime,
  decimal,
  type Fields,
  integer,
  longInteger,
  record,
  startingAt,
  staticListRec,
  text,
  wire,
} from '#app/platform';
import { ConversationTypeRec } from './records';

/**
 * A record made here has a single field, `Id`, a long integer. Once more of a layout is needed,
 * the call has to give way to a full `record`, since this helper takes nothing but the name.
 */
const opaque = (name: string) => record(name, { Id: longInteger });
/** A row of a query over several tables: one whole record for each. */
export const row = <F extends Fields>(parts: F) => record(`${Object.keys(parts).join('')}Record`, parts);

/**
 * Reaches the records through `changed` below, which spreads it; spreading both into one record
 * would add nothing.
 */
const created = { CreatedBy: integer, CreatedOn: dateTime };
/**
 * Adds four fields: who created a row and when, who updated it and when. Messages, message users
 * and events spread it, so a field added here turns up in all three.
 */
const changed = { ...created, UpdatedBy: integer, UpdatedOn: dateTime };

// messages

export const ConversationMessageRec = record('ConversationMessageRec', {
  GUID: text,
  ConversationId: longInteger,
  MessageTypeId: integer,
  Message: text,
  MessageStatusId: integer,
  ReplyMsgGUID: text,
  ...changed,
});
/**
 * `ConversationMessageId` is text because a message is known by its `GUID`; `ConversationUserId`
 * is a long integer, like the `Id` of `ConversationUserRec`.
 */
export const ConversationMessageUserRec = record('ConversationMessageUserRec', {
  GUID: text,
  ConversationMessageId: text,
  ConversationUserId: longInteger,
  UserId: integer,
  MessageStatusId: integer,
  ...changed,
});
/**
 * The status is called `ConversationMessageStatusId` here and `MessageStatusId` in the records
 * around it, so copying between them needs the field renamed.
 */
export const ConversationMessageUserStrRec = record('ConversationMessageUserStrRec', {
  ConversationMessageUserId: text,
  ConversationMessageId: text,
  UserId: integer,
  ConversationMessageStatusId: integer,
  DisplayName: text,
  AvatarURL: text,
  DepartmentsText: text,
});
/**
 * Leaves out the name, avatar and departments of the record above, and has the moment of creation
 * instead.
 */
export const ConversationMessageUserStr2Rec = record('ConversationMessageUserStr2Rec', {
  ConversationMessageId: text,
  UserId: integer,
  MessageStatusId: integer,
  CreatedOn: dateTime,
});
/**
 * A picture in two versions, each with its own GUID and address, beside a single `Size`.
 */
export const ConversationMessageImageStrRec = record('ConversationMessageImageStrRec', {
  HQGUID: text,
  HQFileURL: text,
  LQGUID: text,
  LQFileURL: text,
  Size: integer,
});
/**
 * Field names are case-sensitive: it is `AvatarUrl` here and in `UserAvatarStrRec`, but
 * `AvatarURL` in `ConversationMessageUserStrRec`.
 */
export const ConversationMessageSearchStrRec = record('ConversationMessageSearchStrRec', {
  ConversationMessageGUID: text,
  ConversationId: longInteger,
  Message: text,
  CreatedBy: integer,
  CreatedBy_UserName: text,
  CreatedOn: dateTime,
  AvatarUrl: text,
});
/**
 * The attachment lies flat in the row, under the prefix `Attachment_`, so one row has room for one
 * attachment.
 */
export const ConversationMessageStr3Rec = record('ConversationMessageStr3Rec', {
  MessageId: text,
  Message: text,
  MessageStatusId: integer,
  MessageTypeId: integer,
  CreatedBy: integer,
  CreatedByUserName: text,
  CreatedOn: dateTime,
  Attachment_FileURL: text,
  Attachment_LQFileURL: text,
  Attachment_FileName: text,
  Attachment_MimeType: text,
  Attachment_Size: integer,
});
/**
 * Enough to pass on a change of status without the message itself.
 */
export const ConversationMessageStatusStrRec = record('ConversationMessageStatusStrRec', {
  MessageId: text,
  MessageStatusId: integer,
});
/**
 * This `Id` is a long integer, whereas `ConversationMessageRec` goes by a text `GUID`; the one
 * can't stand in for the other.
 */
export const ConversationMessageStrRec = opaque('ConversationMessageStrRec');
export const ConversationMessageDetailStrRec = opaque('ConversationMessageDetailStrRec');
export const ConversationMessageAttachmentRec = opaque('ConversationMessageAttachmentRec');
/**
 * Belongs to the list `MediaType` in staticLists.ts, which is declared without members.
 */
export const MediaTypeRec = staticListRec('MediaTypeRec');
export const MessageTypeIdentifierTextRecord = record('MessageTypeIdentifierTextRecord', {
  ShareFileMessageTypeId: integer,
  FileGUID: text,
});
/**
 * `ConversationMessageId` is text here too, matching the `GUID` of a message.
 */
export const ConversationIdentifierUserIdentifierTextRecord = record(
  'ConversationIdentifierUserIdentifierTextRecord',
  { ConversationId: longInteger, CreatedBy: integer, ConversationMessageId: text },
);

// figures of one sending or sync

const sending = { AmountUsers: integer, UserId: integer, ConversationTypeId: integer, StoreId: longInteger };
/**
 * The four fields of `sending` are shared with `SendFileOrImageRec`; what one kind of sending
 * needs alone is written out beside the spread.
 */
export const SendTextRec = record('SendTextRec', {
  ConversationId: longInteger,
  IsFirstMessage: boolean,
  ...sending,
  MonitoringGUID: text,
});
/**
 * `FileSize` is a decimal, as is `Size` in `TemporaryBlobRec`, while the sizes of message images
 * and attachments above are integers.
 */
export const SendFileOrImageRec = record('SendFileOrImageRec', {
  ConversationId: longInteger,
  Message: text,
  ...sending,
  FileType: text,
  FileSize: decimal,
});
/**
 * The three amounts are integers, but `ConversationListLenght` is text and has to be converted
 * before any reckoning.
 */
export const SyncConversationMessages_NewRec = record('SyncConversationMessages_NewRec', {
  UserId: integer,
  StoreId: longInteger,
  AmountMessages: integer,
  AmountLocalMessages: integer,
  AmountUsers: integer,
  ConversationListLenght: text,
});

// files of an editing run

export const TemporaryBlobRec = record('TemporaryBlobRec', {
  Id: longInteger,
  SessionGUID: text,
  BinaryData: binary,
  IsBinaryDataThumbnail: boolean,
  FileName: text,
  MimeType: text,
  Size: decimal,
  CreatedOn: dateTime,
});
/**
 * The content of a `TemporaryBlobRec` without its `Id`, size or thumbnail flag: whoever needs to
 * tell a thumbnail from the full picture has to do so before narrowing to this.
 */
export const TempBlob_StrRec = record('TempBlob_StrRec', {
  SessionGUID: text,
  BinaryData: binary,
  FileName: text,
  MimeType: text,
});

// conversations and members

export const ConversationRec = opaque('ConversationRec');
/**
 * Shows nothing of the person behind it; a member's name, avatar and departments are in
 * `ConversationUser_SimplifiedRec`.
 */
export const ConversationUserRec = opaque('ConversationUserRec');
/**
 * Full picture and thumbnail are separate records, so a row that needs both names both, as the one
 * with four parts below does.
 */
export const ConversationNormalImageRec = opaque('ConversationNormalImageRec');
export const ConversationThumbnailImageRec = opaque('ConversationThumbnailImageRec');
export const ConversationDraftRec = opaque('ConversationDraftRec');
export const ConversationDepartmentRec = opaque('ConversationDepartmentRec');
/**
 * Hangs on the membership, not on a user and a conversation separately. Received and read are two
 * moments, so a message can count as received while it is still unread.
 */
export const ConversationUserLastActionRec = record('ConversationUserLastActionRec', {
  ConversationUserId: longInteger,
  LastReceived: dateTime,
  LastRead: dateTime,
  IsHealed: boolean,
});
export const ConversationDateTimeStrRec = record('ConversationDateTimeStrRec', {
  ConversationId: longInteger,
  DateTime: dateTime,
});
export const ConversationValidationRec = record('ConversationValidationRec', {
  ConversationId: longInteger,
  TotalMatchingUsers: integer,
});
export const ConversationNotificationStrRec = record('ConversationNotificationStrRec', {
  UserId: integer,
  PushNotificationTypeId: integer,
});
export const ConversationUser_SimplifiedRec = record('ConversationUser_SimplifiedRec', {
  UserId: integer,
  DisplayName: text,
  AvatarURL: text,
  DepartmentsText: text,
  StoreId: longInteger,
});
/**
 * Holds the picture's bytes, where the user records hold an address as text.
 */
export const ConversationAvatarStrRec = record('ConversationAvatarStrRec', {
  ConversationId: longInteger,
  Avatar: binary,
});
/**
 * A list of these is a list of records, not of numbers: the id is read as `row.UserId`.
 */
export const UserIdStrRec = record('UserIdStrRec', { UserId: integer });
export const UserAvatarStrRec = record('UserAvatarStrRec', { UserId: integer, AvatarUrl: text });
export const UserStoreStatusRec = record('UserStoreStatusRec', { Id: longInteger, IsMigrated: boolean });
/**
 * Code uses `Name` and `Value`; `wire` gives them the lower-case names `name` and `value` for
 * transport.
 */
export const NameValueRec = record('NameValueRec', { Name: wire('name', text), Value: wire('value', text) });
/**
 * `Result` starts as true, so a fresh record means success. Filling `ErrorMessage` doesn't change
 * that: a failure has to set `Result` to false as well.
 */
export const WebServiceOutputStrRec = record('WebServiceOutputStrRec', {
  Result: startingAt(boolean, true),
  ErrorMessage: text,
});

/**
 * `row` joins the keys in order and adds `Record`: `Conversation` and `ConversationNormalImage`
 * give `ConversationConversationNormalImageRecord`. Keep the constant's name in step when a key
 * changes.
 */
export const ConversationConversationNormalImageRecord = row({
  Conversation: ConversationRec,
  ConversationNormalImage: ConversationNormalImageRec,
});
export const ConversationUserConversationRecord = row({
  ConversationUser: ConversationUserRec,
  Conversation: ConversationRec,
});
/**
 * Holds the same kind of record twice, under different keys. The name is written out because `row`
 * would make it `ConversationUserConversationUser_UserInSessionRecord`.
 */
export const ConversationUserConversationUserRecord = record('ConversationUserConversationUserRecord', {
  ConversationUser: ConversationUserRec,
  ConversationUser_UserInSession: ConversationUserRec,
});
export const ConversationUserConversationUserLastActionRecord = row({
  ConversationUser: ConversationUserRec,
  ConversationUserLastAction: ConversationUserLastActionRec,
});
/**
 * The order of the keys matters, as the name is built from it: swapping the two images would give
 * the record another name. `ConversationTypeRec` comes from the records in records.ts.
 */
export const ConversationConversationTypeConversationThumbnailImageConversationNormalImageRecord = row({
  Conversation: ConversationRec,
  ConversationType: ConversationTypeRec,
  ConversationThumbnailImage: ConversationThumbnailImageRec,
  ConversationNormalImage: ConversationNormalImageRec,
});
/**
 * Named after the types of its two fields in order, a long integer and an integer, so the name
 * doesn't tell that it counts unread messages per conversation.
 */
export const LongIntegerIntegerRecord = record('LongIntegerIntegerRecord', {
  ConversationId: longInteger,
  UnreadMessages: integer,
});

// events that become pushes

export const EventRec = record('EventRec', {
  Id: longInteger,
  PushNotificationTypeId: integer,
  Attribute1: text,
  Attribute2: text,
  Attribute3: text,
  Attribute4: text,
  Attribute5: text,
  Attribute6: text,
  Attribute7: text,
  ApplicationId: text,
  DesktopApplicationId: text,
  EventStatusId: integer,
  ...changed,
});
/**
 * A count of events for one combination of application, status and push type; `Count` is a long
 * integer, unlike the ids beside it.
 */
export const TextLongIntegerEventStatusIdentifierPushNotificationTypeIdentifierRecord = record(
  'TextLongIntegerEventStatusIdentifierPushNotificationTypeIdentifierRecord',
  { ApplicationId: text, Count: longInteger, EventStatusId: integer, PushNotificationTypeId: integer },
);

// cleaning up

export const CleanUpTypeRec = staticListRec('CleanUpTypeRec');
export const CleanUp_UserProcessedRec = record('CleanUp_UserProcessedRec', {
  Id: longInteger,
  UserId: integer,
  CleanUpTypeId: integer,
  RetentionDateTime: dateTime,
  ProcessedDateTime: dateTime,
});
export const ConversationCleanupStrRec = record('ConversationCleanupStrRec', {
  ConversationId: longInteger,
  IsActiveMember: boolean,
});
export const ConversationUserCleanupStrRec = record('ConversationUserCleanupStrRec', {
  ConversationId: longInteger,
  UserId: integer,
});
export const ConversationSharedFilesDeleteCacheRec = record('ConversationSharedFilesDeleteCacheRec', {
  Id: longInteger,
  ConversationId: longInteger,
  FileGUID: text,
  ShareFileMessageTypeId: integer,
  CreatedOn: dateTime,
});
/**
 * The file's id is called `GUID` here and `FileGUID` in the cache row above. The conversation is
 * left out, so it can't be traced back from this record.
 */
export const ConversationSharedFilesDeleteCacheStrRec = record('ConversationSharedFilesDeleteCacheStrRec', {
  GUID: text,
  ShareFileMessageTypeId: integer,
});
