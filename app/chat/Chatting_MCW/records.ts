// Values that travel between the chat's blocks, and the rows of their local queries.
import {
  binary,
  boolean,
  date,
  dateTime,
  decimal,
  fileContent,
  integer,
  longInteger,
  type RecordOf,
  record,
  staticListRec,
  text,
  wire,
} from '#app/platform';
import {
  ConversationTypeRec,
  LocalConversationDraftMessageRec,
  LocalConversationMessageRec,
  LocalConversationMessageUserRec,
  LocalConversationRec,
  LocalConversationUserRec,
  LocalUserRec,
} from '../Chatting_MCS/records';
import { ConversationRec, ConversationUserRec, row } from '../Chatting_MCS/serverRecords';

export {
  LocalConversationUserLocalUserRecord,
  RoleIdentifierRecord,
  UserIdentifierRecord,
} from '../Chatting_MCS/recordWrappers';

/** One message of the message list. */
export const ChatRec = record('ChatRec', {
  ConversationMessageId: text,
  ConversationMessageCreatedBy: integer,
  ConversationMessageCreatedOn: dateTime,
  LocalConversationMessageMessageStatusId: integer,
  Message: text,
  ConversationMessageCreatedOnDate: date,
  CreatedByUserDisplayName: text,
  ConversationMessageTypeId: integer,
  FileURL: text,
  LQFileURL: text,
  FileName: text,
  MimeType: text,
  Size: decimal,
  ReplyMsgGuid: text,
  ReplyMsgDescription: text,
  ReplyMsgFileURL: text,
  ReplyMsgUser: text,
  ReplyMsgMessageTypeId: integer,
  ReplyMsgFilename: text,
  GroupImageGUID: text,
});
/**
 * The type bears the name of the value above it, so one import serves both for building a record
 * and for typing it. The other records here do the same.
 */
export type ChatRec = RecordOf<typeof ChatRec>;

/** The message that a reply quotes. */
export const ReplyToMessageStrRec = record('ReplyToMessageStrRec', {
  ReplyMsgGUID: text,
  Message: text,
  FileUrl: text,
  User: text,
  MessageTypeId: integer,
  Filename: text,
});
/**
 * ChatRec has similar fields under other spellings, such as ReplyMsgGuid beside ReplyMsgGUID here,
 * so spreading one into the other would leave fields unfilled.
 */
export type ReplyToMessageStrRec = RecordOf<typeof ReplyToMessageStrRec>;

/** The file of a message, shown on its own. */
export const FileShowStructRec = record('FileShowStructRec', {
  FileURL: text,
  /** The address of its small copy. */
  FileURLLQ: text,
  MIME: text,
  FileName: text,
  MessageStatusId: integer,
  Size: integer,
  ConversationMessageTypeId: integer,
});
/**
 * Size is an integer here but a decimal in ChatRec and VideoFileStructRec. The small copy is
 * FileURLLQ here and LQFileURL in ChatRec, so a conversion has to name both.
 */
export type FileShowStructRec = RecordOf<typeof FileShowStructRec>;

/** A chosen file that waits to be sent. */
export const FileStructureRec = record('FileStructureRec', {
  Uri: wire('uri', text),
  FileName: wire('name', text),
  MimeType: wire('mimeType', text),
  FileContent: fileContent,
  /** Its caption. */
  Message: text,
  SaveFileURI: text,
  /** The cropped copy of a picture, which is sent in its place. */
  CropImageURIToSend: text,
});
/**
 * The first three fields travel as uri, name and mimeType. Renaming a field in the code is
 * harmless to the other side as long as those wire names stay.
 */
export type FileStructureRec = RecordOf<typeof FileStructureRec>;

/**
 * Unlike FileStructureRec this has no wire names of its own, so its fields go by the names written
 * here.
 */
export const VideoFileStructRec = record('VideoFileStructRec', {
  FileContent: fileContent,
  FileName: text,
  MimeType: text,
  Size: decimal,
  LocalFileURI: text,
});
export type VideoFileStructRec = RecordOf<typeof VideoFileStructRec>;

/** A colleague whom the chooser offers. */
export const ConversationUser_DisplayRec = record('ConversationUser_DisplayRec', {
  Name: text,
  /** A member when the list was fetched. */
  IsInConversation_Original: boolean,
  IsInConversation_Selected: boolean,
  UserId: integer,
  FirstLetter: text,
  BinaryData: binary,
  MimeType: text,
  DepartmentChannels: text,
});
/**
 * The two flags together show a change: original false with selected true is somebody added, the
 * reverse is somebody removed, and equal flags mean nothing changed.
 */
export type ConversationUser_DisplayRec = RecordOf<typeof ConversationUser_DisplayRec>;

/** A member in the information panel. */
export const ConversationDetailsUsersRec = record('ConversationDetailsUsersRec', {
  UserId: integer,
  Name: text,
  BinaryData: binary,
  DepartmentChannels: text,
  OutOfOfficeMessage: text,
  IsAdmin: boolean,
});
/**
 * Differs from the chooser's record: it has IsAdmin and the absence text, but no MimeType beside
 * the picture.
 */
export type ConversationDetailsUsersRec = RecordOf<typeof ConversationDetailsUsersRec>;

/** A message that a search found, with its sender. */
export const ConversationMessageSearch_DisplayRec = record('ConversationMessageSearch_DisplayRec', {
  Name: text,
  BinaryData: binary,
  MimeType: text,
  Message: text,
  CreatedOn: dateTime,
});
/**
 * Filled by messagesWith and drawn by SearchHit. It holds no message id, so a hit cannot be traced
 * back to its message from this record alone.
 */
export type ConversationMessageSearch_DisplayRec = RecordOf<typeof ConversationMessageSearch_DisplayRec>;

export const Conversation_ScreenViewRec = staticListRec('Conversation_ScreenViewRec');

// What the log hears about the first load of the two lists

export const WB_ConversationListRec = record('WB_ConversationListRec', {
  UserId: integer,
  StoreId: longInteger,
  AmountConversations: integer,
  IsFirstLoad: boolean,
  IsOnParametersChanged: boolean,
});
export type WB_ConversationListRec = RecordOf<typeof WB_ConversationListRec>;

/**
 * The number of participants is a decimal, while the other two amounts are integers.
 */
export const WB_ChatOnReadyRec = record('WB_ChatOnReadyRec', {
  UserId: integer,
  StoreId: longInteger,
  AmountMessages: integer,
  AmountNewMessages: integer,
  AmountConversationParticipants: decimal,
});
export type WB_ChatOnReadyRec = RecordOf<typeof WB_ChatOnReadyRec>;

// Rows of joined tables

export const LocalConversationDraftMessageLocalConversationRecord = row({
  LocalConversationDraftMessage: LocalConversationDraftMessageRec,
  LocalConversation: LocalConversationRec,
});
/**
 * Each table keeps its own key in the row, so columns that share a name, such as Id, do not
 * overwrite each other.
 */
export const LocalConversationUserLocalConversationLocalUserRecord = row({
  LocalConversationUser: LocalConversationUserRec,
  LocalConversation: LocalConversationRec,
  LocalUser: LocalUserRec,
});
/**
 * The same pair of tables that messagesWith joins to find the sender of a message.
 */
export const LocalConversationMessageLocalUserRecord = row({
  LocalConversationMessage: LocalConversationMessageRec,
  LocalUser: LocalUserRec,
});
/**
 * Three tables in one row: the message's entry for a user, the message itself and the user.
 */
export const LocalConversationMessageUserLocalConversationMessageLocalUserRecord = row({
  LocalConversationMessageUser: LocalConversationMessageUserRec,
  LocalConversationMessage: LocalConversationMessageRec,
  LocalUser: LocalUserRec,
});
/**
 * The shorter form of the row above, for when the message itself is not needed.
 */
export const LocalConversationMessageUserLocalUserRecord = row({
  LocalConversationMessageUser: LocalConversationMessageUserRec,
  LocalUser: LocalUserRec,
});
/**
 * Both parts come from the server's records, not from the Local ones used in the rows above, so
 * the two kinds cannot stand in for each other.
 */
export const ConversationUserConversationRecord = row({
  ConversationUser: ConversationUserRec,
  Conversation: ConversationRec,
});
/**
 * Mixes a conversation in the server's form with a type record that comes from the general
 * records.
 */
export const ConversationConversationTypeRecord = row({
  Conversation: ConversationRec,
  ConversationType: ConversationTypeRec,
});

/**
 * For a query that yields one number, under the key Count.
 */
export const LongIntegerRecord = record('LongIntegerRecord', { Count: longInteger });
