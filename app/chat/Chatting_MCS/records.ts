// Records that the chat works with: the rows of its local tables and what travels to and from the server.
// What only the server's own stores speak of stands in `serverRecords.ts` and `documentStore.ts`.
import {
  binary,
  boolean,
  dateTime,
  decimal,
  integer,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  text,
  textReference,
} from '#app/platform';

/** A conversation of the signed-in user, with its newest message. */
export const LocalConversationRec = record('LocalConversationRec', {
  /** The server's id of the conversation. */
  Id: reference,
  Name: text,
  Description: text,
  ConversationTypeId: reference,
  Avatar: binary,
  LastMessage: text,
  LastMessageLocalUserId: reference,
  LastMessageUserDisplayName: text,
  LastMessageDateTime: dateTime,
  IsLastMessageSentByMe: boolean,
  MessageStatusId: reference,
  NumberOfUnreadMessages: integer,
  /** Stands in the user's list. */
  IsActive: boolean,
  MessageTypeId: reference,
  IsUserPartOfConversation: boolean,
  CreatedBy: reference,
  NumberParticipants: integer,
  IsOtherUserActive: boolean,
  StoreId: reference,
  /** When the user last deleted it, on whatever phone: only later messages belong here. */
  ClearedOn: dateTime,
});
export type LocalConversationRec = RecordOf<typeof LocalConversationRec>;

/**
 * How far the messages of a conversation are here. They come in pieces, the newest first: until the last one has come,
 * those from `NewestFrom` on are here as they were at `NewestUntil`, and only the older ones as at `CompleteUntil`.
 */
export const LocalConversationMarkerRec = record('LocalConversationMarkerRec', {
  /** The conversation's id. */
  Id: reference,
  /** The server's moment up to which no message is missing. */
  CompleteUntil: dateTime,
  NewestFrom: dateTime,
  NewestUntil: dateTime,
});
export type LocalConversationMarkerRec = RecordOf<typeof LocalConversationMarkerRec>;

const beforeReplyType = {
  /** The message's GUID, the same as on the server. */
  Id: textReference,
  ConversationId: reference,
  MessageTypeId: reference,
  Message: text,
  MessageStatusId: reference,
  CreatedByUserDisplayName: text,
  CreatedBy: reference,
  CreatedOn: dateTime,
  /** False: read on this phone, and the server does not know yet. */
  IsSynced: boolean,
  FileURL: text,
  FileName: text,
  MimeType: text,
  /** In bytes. */
  Size: decimal,
  LQFileURL: text,
  ReplyMsgGUID: text,
  ReplyMsgDescription: text,
  ReplyMsgFileURL: text,
  ReplyMsgUser: text,
};
const afterReplyType = {
  ReplyMsgFilename: text,
  /** Shared by the images that were sent together. */
  GroupImageGUID: text,
};

export const LocalConversationMessageRec = record('LocalConversationMessageRec', {
  ...beforeReplyType,
  /** The type's id in digits; "" when the message answers none. */
  ReplyMsgMessageType: text,
  ...afterReplyType,
});
export type LocalConversationMessageRec = RecordOf<typeof LocalConversationMessageRec>;

/** The message that the server wrote when a conversation was started or changed. */
export const LocalConversationMessageStrRec = record('LocalConversationMessageStrRec', {
  ...beforeReplyType,
  ReplyMsgMessageTypeId: integer,
  ...afterReplyType,
});
export type LocalConversationMessageStrRec = RecordOf<typeof LocalConversationMessageStrRec>;

/** One recipient's state of one message. */
export const LocalConversationMessageUserRec = record('LocalConversationMessageUserRec', {
  Id: textReference,
  LocalConversationMessageId: textReference,
  LocalUserId: reference,
  MessageStatusId: reference,
});
export type LocalConversationMessageUserRec = RecordOf<typeof LocalConversationMessageUserRec>;

/** A member of a conversation. */
export const LocalConversationUserRec = record('LocalConversationUserRec', {
  Id: reference,
  ConversationId: reference,
  LocalUserId: reference,
  IsAdmin: boolean,
});
export type LocalConversationUserRec = RecordOf<typeof LocalConversationUserRec>;

/** What was typed in a conversation and not sent yet. */
export const LocalConversationDraftMessageRec = record('LocalConversationDraftMessageRec', {
  /** The conversation's id. */
  Id: reference,
  Message: text,
});
export type LocalConversationDraftMessageRec = RecordOf<typeof LocalConversationDraftMessageRec>;

/** A text that was sent, and that the server may not have yet. */
export const LocalConversationSentTextRec = record('LocalConversationSentTextRec', {
  /** The message's, and the same when it is sent again. */
  GUID: textReference,
  ConversationId: reference,
  /** Its place among the texts of its conversation. */
  Place: integer,
  Message: text,
  CreatedOn: dateTime,
  /** It has come back: its words stand in the field. */
  IsReturned: boolean,
  ReplyMsgGUID: text,
  ReplyMsgDescription: text,
  ReplyMsgFileURL: text,
  ReplyMsgUser: text,
  ReplyMsgMessageType: text,
  ReplyMsgFilename: text,
});
export type LocalConversationSentTextRec = RecordOf<typeof LocalConversationSentTextRec>;

/** A file that was sent off and is not with the server yet. */
export const LocalConversationUnsentFileRec = record('LocalConversationUnsentFileRec', {
  Id: text,
  ConversationId: reference,
  /** Its place among the files that were picked together. */
  Place: integer,
  GroupImageGUID: text,
  /** The name that the server gave its upload, and when: it knows that for a day. */
  GUID: text,
  NamedOn: dateTime,
  FileName: text,
  MimeType: text,
  Message: text,
  /** Empty for one that is too large to be kept. */
  Content: binary,
  /** In bytes, also of what is not kept. */
  Size: longInteger,
});

/** Somebody whom the chat shows. */
export const LocalUserRec = record('LocalUserRec', {
  Id: reference,
  Name: text,
  BinaryData: binary,
  MimeType: text,
  DepartmentChannels: text,
});
export type LocalUserRec = RecordOf<typeof LocalUserRec>;

/** A conversation whose messages were read here, up to a date-time, without the server knowing. */
export const LocalConversationIdentifierDateTimeRecord = record('LocalConversationIdentifierDateTimeRecord', {
  ConversationId: longInteger,
  CreatedOnMax: dateTime,
});
export type LocalConversationIdentifierDateTimeRecord = RecordOf<
  typeof LocalConversationIdentifierDateTimeRecord
>;

/** A participant to add. */
export const UserShortInfoRec = record('UserShortInfoRec', {
  LocalUserId: integer,
  UserDisplayName: text,
  UserAvatar: binary,
  MimeType: text,
  DepartmentChannels: text,
});
export type UserShortInfoRec = RecordOf<typeof UserShortInfoRec>;

export const ConversationLstDetailStr_SimplifiedRec = record('ConversationLstDetailStr_SimplifiedRec', {
  ConversationId: longInteger,
  StoreId: longInteger,
  Name: text,
  Description: text,
  ConversationTypeId: integer,
  Avatar: binary,
  AvatarURL: text,
  AvatarMimeType: text,
  IsConversationActive: boolean,
  IsUserPartOfConversation: boolean,
  CreatedBy: integer,
  NumberParticipants: integer,
  IsOtherUserActive: boolean,
});
export type ConversationLstDetailStr_SimplifiedRec = RecordOf<typeof ConversationLstDetailStr_SimplifiedRec>;

export const ConversationHeaderRec = record('ConversationHeaderRec', {
  ConversationId: longInteger,
  LastMessage: text,
  LastMessageCreatedBy: integer,
  LastMessageCreatedByUserName: text,
  LastMessageCreatedOn: dateTime,
  LastMessageTypeId: integer,
  UnreadMessages: integer,
});
export type ConversationHeaderRec = RecordOf<typeof ConversationHeaderRec>;

/** A conversation with its header line: all that a local conversation row holds. */
export const ConversationLstDetailStrRec = record('ConversationLstDetailStrRec', {
  ...ConversationLstDetailStr_SimplifiedRec.fields,
  ...ConversationHeaderRec.fields,
  LastMessageStatusId: integer,
});
export type ConversationLstDetailStrRec = RecordOf<typeof ConversationLstDetailStrRec>;

export const MessageTypeRec = staticListRec('MessageTypeRec', { IsUserManaged: boolean });
export type MessageTypeRec = RecordOf<typeof MessageTypeRec>;
export const ConversationTypeRec = staticListRec('ConversationTypeRec', { Prefix: text, KovaName: text });
export type ConversationTypeRec = RecordOf<typeof ConversationTypeRec>;
export const ConversationStartViewTypeRec = staticListRec('ConversationStartViewTypeRec');
export type ConversationStartViewTypeRec = RecordOf<typeof ConversationStartViewTypeRec>;

/** The small copy of a picture that has been in sight on this phone. */
export const LocalConversationPictureRec = record('LocalConversationPictureRec', {
  /** Its address as the message has it. */
  Id: text,
  KeptOn: dateTime,
  MimeType: text,
  Content: binary,
});
