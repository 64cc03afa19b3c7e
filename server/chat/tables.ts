// What the server keeps of the chat.

import { LocalConversationMessageRec } from '#app/chat/Chatting_MCS/records';
import {
  binary,
  boolean,
  dateTime,
  integer,
  longInteger,
  record,
  reference,
  text,
  textReference,
} from '#app/platform';
import { table } from '../core/database';

export const Conversation = table(
  'Conversation',
  record('Conversation', {
    Id: longInteger,
    StoreId: reference,
    ConversationTypeId: reference,
    Name: text,
    Description: text,
    /** The two users of a one-to-one conversation: "3-17". */
    Pair: text,
    /** The department that a channel follows. */
    DepartmentId: reference,
    CreatedBy: reference,
    /** The editing run in which a group was made: the same one makes no second group. */
    SessionGUID: text,
    /** Last change of who belongs to it, or of how they look. */
    MembersChangedOn: dateTime,
  }),
  {
    numbered: true,
    indexes: [['StoreId', 'Pair'], ['StoreId', 'DepartmentId'], ['SessionGUID']],
  },
);

export type Conversation = ReturnType<typeof Conversation.rec>;

/** Departments that follow a channel beside its own. */
export const ChannelGuest = table(
  'ConversationDepartment',
  record('ConversationDepartment', { ConversationId: longInteger, DepartmentId: longInteger }),
  { key: ['ConversationId', 'DepartmentId'] },
);

export const ConversationImage = table(
  'ConversationImage',
  record('ConversationImage', {
    ConversationId: longInteger,
    Content: binary,
    Thumbnail: binary,
    ChangedOn: dateTime,
  }),
  { key: ['ConversationId'] },
);

export type ConversationImage = ReturnType<typeof ConversationImage.rec>;

/** One row for everybody who belongs to a conversation or did so once. */
export const Member = table(
  'ConversationUser',
  record('ConversationUser', {
    Id: longInteger,
    ConversationId: reference,
    UserId: reference,
    IsAdmin: boolean,
    JoinedOn: dateTime,
    /** The null date while the user belongs to it; afterwards messages are seen up to here. */
    LeftOn: dateTime,
    /** What the group was called when the user left, if that has changed since. */
    FormerName: textReference,
    /** The user deleted the conversation: only later messages are seen. */
    ClearedOn: dateTime,
    /** The GUID of that deletion: it can arrive twice. */
    ClearedGUID: text,
    /** Stands in the user's list. */
    IsListed: boolean,
    /** Last news for this user's phone. */
    ChangedOn: dateTime,
  }),
  {
    numbered: true,
    indexes: [
      ['ConversationId', 'UserId'],
      ['UserId', 'ChangedOn'],
    ],
  },
);
export type Member = ReturnType<typeof Member.rec>;

const { Message: Text, GroupImageGUID } = LocalConversationMessageRec.fields;
export const Message = table(
  'ConversationMessage',
  record('ConversationMessage', {
    Id: longInteger,
    GUID: text,
    ConversationId: reference,
    MessageTypeId: reference,
    /** `processing`, `sent` or `delete`; who has read it stands with the recipients. */
    MessageStatusId: reference,
    Message: Text,
    CreatedBy: reference,
    /** No two messages of the server share a moment. */
    CreatedOn: dateTime,
    ChangedOn: dateTime,
    /** The stored file, or the media asset of a video. */
    FileId: text,
    SmallFileId: text,
    FileName: text,
    MimeType: text,
    Size: integer,
    ReplyMsgGUID: text,
    GroupImageGUID,
    /** Deleted before its file had come: the others never knew of it. */
    IsWithdrawn: boolean,
  }),
  {
    numbered: true,
    indexes: [
      ['GUID'],
      ['ConversationId', 'CreatedOn'],
      ['ConversationId', 'ChangedOn'],
      ['ReplyMsgGUID'],
      ['GroupImageGUID'],
      ['FileId'],
      ['SmallFileId'],
    ],
  },
);
export type Message = ReturnType<typeof Message.rec>;

/** Everybody who got a message, and whether they have read it. */
export const Recipient = table(
  'ConversationMessageUser',
  record('ConversationMessageUser', {
    Id: longInteger,
    MessageId: reference,
    ConversationId: reference,
    SenderId: reference,
    UserId: reference,
    IsRead: boolean,
    /** Read while read marks were switched off: the sender never hears of it. */
    IsReadInPrivate: boolean,
    ChangedOn: dateTime,
  }),
  {
    numbered: true,
    indexes: [['MessageId'], ['UserId', 'IsRead', 'ConversationId'], ['ConversationId', 'ChangedOn']],
  },
);
export type Recipient = ReturnType<typeof Recipient.rec>;

/** The picture of a group that is being made or changed. */
export const TemporaryBlob = table(
  'ChatTemporaryBlob',
  record('ChatTemporaryBlob', {
    SessionGUID: text,
    UserId: reference,
    Content: binary,
    Thumbnail: binary,
    CreatedOn: dateTime,
  }),
  { key: ['SessionGUID'] },
);

/** Files that have come and wait for their message, which is announced by itself. */
export const ArrivedFile = table(
  'ChatArrivedFile',
  record('ChatArrivedFile', {
    /** The GUID of the upload is that of the message. */
    GUID: text,
    UserId: reference,
    FileId: text,
    SmallFileId: text,
    FileName: text,
    MimeType: text,
    Size: integer,
    /** The sender wants no push about it. */
    SkipPushNotification: boolean,
    CreatedOn: dateTime,
  }),
  { key: ['GUID'] },
);
export type ArrivedFile = ReturnType<typeof ArrivedFile.rec>;
