// The chat's server actions. Every one of them checks who may see or change the conversation.
import { AzureBlobStorage_GetFile as storedFile } from '#app/libraries/DOvuri_Lib/serverActions';
import {
  boolean,
  dateTime,
  decimal,
  integer,
  list,
  longInteger,
  outcome,
  serverModule,
  text,
} from '#app/platform';
import {
  ConversationLstDetailStrRec,
  LocalConversationIdentifierDateTimeRecord,
  LocalConversationMessageRec,
  LocalConversationMessageStrRec,
  LocalConversationMessageUserRec,
  LocalConversationRec,
  LocalConversationUserRec,
  LocalUserRec,
  UserShortInfoRec,
} from './records';
import { ConversationType } from './staticLists';

const action = serverModule('Chatting_MCS', 10);

/** The library's action at the chat's own address: the content of a file that hangs on a message. */
export const AzureBlobStorage_GetFile = action(
  'AzureBlobStorage_GetFile',
  storedFile.version,
  storedFile.inputs.fields,
  storedFile.outputs.fields,
);

/** Exactly the messages that the user saw: an earlier one may be missing on the phone, and stays unread. */
const readMarks = { ReadMessageIds: list(text) };
const applications = { ApplicationId: text, DesktopApplicationId: text };
/** The server's moment to which the rows of an answer belong: of two answers that cross, the later one counts. */
const asOf = { AnsweredOn: dateTime };
/** Messages come with the recipients of those that the user wrote. */
const messages = {
  LocalConversationMessages: list(LocalConversationMessageRec),
  LocalConversationMessageUsers: list(LocalConversationMessageUserRec),
  ...asOf,
};
/** A conversation as it stands after the call, with the messages that the call was about. */
const standing = { LocalConversation: LocalConversationRec, ...messages };
/** All members of the named conversations, of which there may be none. */
const members = { MembersOf: list(longInteger), LocalConversationUsers: list(LocalConversationUserRec) };

// conversations

export const Wrapper_LocalConversationStartOrChange = action(
  'Wrapper_LocalConversationStartOrChange',
  'jl7b47q0FN+V840fMUvGeg',
  {
    /** 0 starts a conversation. */
    LocalConversationId: longInteger,
    ConversationTypeId: integer,
    UserShortInfoList: list(UserShortInfoRec),
    UserIdsToDeleteList: list(integer),
    ConversationTitle: text,
    StoreId: longInteger,
    ...applications,
    /** Names the run of the chooser, so that a group is made once. */
    SessionGUID: text,
    IsImageToBeDeleted: boolean,
  },
  { ...outcome, ...standing, ...members, LocalConversationMessageStr: LocalConversationMessageStrRec },
  {
    isOnlyOnce: (wish) =>
      !wish.LocalConversationId && !wish.SessionGUID && wish.ConversationTypeId === ConversationType.group,
  },
);
export const Conversation_Leave_Mobile = action(
  'Conversation_Leave_Mobile',
  'e9OloPty14yM1YXv6nHgCA',
  { ConversationTypeId: integer, ConversationId: longInteger, ...applications },
  { ...outcome, ConversationRec: ConversationLstDetailStrRec, ...standing, ...members },
);
export const Wrapper_ConversationDelete = action(
  'Wrapper_ConversationDelete',
  'RBtbNLyO40D152Rr7lQfxA',
  {
    ConversationId: longInteger,
    ConversationTypeId: integer,
    ...applications,
    UserAlreadyLeftConversation: boolean,
    /** Names the deletion: what comes between two of the same stays. */
    GUID: text,
  },
  { ...outcome, ...asOf },
  { isOnlyOnce: ({ GUID }) => !GUID },
);

// messages

const accepted = { ...outcome, CreationDateTime: dateTime, ...standing };
const unlessNamed = {
  isOnlyOnce: (sent: { ConversationMessageGUID: string }) => !sent.ConversationMessageGUID,
};

export const ConversationMessageWrapper_SendText = action(
  'ConversationMessageWrapper_SendText',
  'TeYhn1+X4Q1tlZ+2mmF9Jg',
  {
    LocalConversationId: longInteger,
    Message: text,
    IsFirstMessage: boolean,
    ...applications,
    ReplyMsgGUID: text,
    ReplyMsgDescription: text,
    ReplyMsgFileURL: text,
    ReplyMsgUser: text,
    ReplyMsgMessageType: text,
    ReplyMsgFilename: text,
    GroupImageGUID: text,
    /** Names this sending, so that a repeated one is taken once. */
    ConversationMessageGUID: text,
  },
  accepted,
  unlessNamed,
);
const announced = {
  LocalConversationId: longInteger,
  Message: text,
  IsFirstMessage: boolean,
  MIMEType: text,
  FileName: text,
  FileSize: decimal,
  ConversationMessageGUID: text,
};
/** Announces an image or a document; its content comes with the background upload of the same GUID. */
export const ConversationMessageWrapperAttachment_SendFile = action(
  'ConversationMessageWrapperAttachment_SendFile',
  'lXFDBH7VEOgTu2iGazkI8g',
  { ...announced, GroupImageGUID: text, CurrentRowNumber: integer },
  accepted,
);
/** The video itself went to the media service before. */
export const ConversationMessageWrapper_SendTextAndVideo = action(
  'ConversationMessageWrapper_SendTextAndVideo',
  'WSSAIBBaVhajfs6LQOyr1A',
  { ...announced, ...applications },
  accepted,
  unlessNamed,
);
export const ConversationMessageWrappers_Delete = action(
  'ConversationMessageWrappers_Delete',
  'Rj3OvqHVwVvH86R93Bh_OA',
  { ConversationMessageId: text, ConversationId: longInteger, ...applications },
  { ...outcome, LastConversationMessageId: text, ...standing },
);
export const ConversationMessageWrapper_MarkAsRead = action(
  'ConversationMessageWrapper_MarkAsRead',
  'lDJYLqhtBf6k5LvMxFbYDQ',
  { ConversationId: longInteger, ...applications, ...readMarks },
  { ...outcome, ...standing },
);
export const ConversationMessageUser_GetAllByMessageId = action(
  'ConversationMessageUser_GetAllByMessageId',
  'gD2BRDAXkgCjr4PLLvQesg',
  { ConversationMessageId: text },
  { LocalConversationMessageUserList: list(LocalConversationMessageUserRec) },
);

// what a push only names

export const ProcessNotification_NewMessage = action(
  'ProcessNotification_NewMessage',
  'gIgdlJWWfpLh4gL8YWHlng',
  { LocalConversationId: longInteger, LocalConversationMessageId: text, ...applications },
  {
    ...outcome,
    LocalConversationRec,
    LocalConversationMessageRec,
    /** The one that the user sees before it: a phone without that has missed more. */
    PreviousMessageId: text,
    ...asOf,
  },
);
export const ProcessNotification_DeleteMessage = action(
  'ProcessNotification_DeleteMessage',
  '68_DajYERvAUeAXPz9GHVw',
  { ConversationMessageId: text },
  { ...outcome, LocalConversationRec, LocalConversationMessageRec, ...asOf },
);
export const ProcessNotification_MessageReceived = action(
  'ProcessNotification_MessageReceived',
  'nnlfxJnXFThpePxIqasI+w',
  { LocalConversationId: longInteger, UserId: integer, DateTime_From: dateTime },
  { ...outcome, ...standing },
);
export const ProcessNotification_GroupChannelUpdated = action(
  'ProcessNotification_GroupChannelUpdated',
  'e9YIo7vf3L+gBTxlqzZUkQ',
  {
    LocalConversationId: longInteger,
    ConversationMessageId_UsersAdded: text,
    ConversationMessageId_UsersRemoved: text,
  },
  { ...outcome, ...standing, ...members, LocalUsers: list(LocalUserRec) },
);

// syncs

const since = {
  LastSynchronizationDateTime: dateTime,
  /** The date-time is the `AnsweredOn` of an earlier answer, not the reading of a phone's clock. */
  IsServerMoment: boolean,
  /** Their unread numbers are answered anew. */
  ConversationWithLocallyReadMessagesList: list(LocalConversationIdentifierDateTimeRecord),
  ...applications,
  ...readMarks,
};
export const SyncConversations = action('SyncConversations', 'CS8Wzt9Tr_sKy6nUOYEcXA', since, {
  LocalConversations: list(LocalConversationRec),
  ...asOf,
});
/** Only the conversations with news since the date-time. */
export const SyncConversations_FilterDateTime = action(
  'SyncConversations_FilterDateTime',
  'c8iScicjkNceGcoVwOMJKw',
  since,
  { LocalConversations: list(LocalConversationRec), ...asOf },
);
/** Conversations with news, their members and the people in them. */
export const SyncChattingMeta_OneServerCall = action(
  'SyncChattingMeta_OneServerCall',
  'M18coKu89vJIqAjUwy+BKQ',
  since,
  {
    ...outcome,
    LocalConversations: list(LocalConversationRec),
    ...members,
    LocalUsers: list(LocalUserRec),
    ...asOf,
  },
);
export const SyncConversationMessages = action(
  'SyncConversationMessages',
  'Cn8zw07u9sQw0O4zWUr7kA',
  {
    LastSynchronizationDateTime: dateTime,
    ApplicationId: text,
    ConversationId: longInteger,
    DesktopApplicationId: text,
    MonitoringGUID: text,
    FlowType: integer,
    /** As above. */
    IsServerMoment: boolean,
    /** A long past comes in pieces of so many messages, the newest first; 0 asks for all at once. */
    MaxRecords: integer,
    /** From the last piece: the messages from `NewestFrom` on are here as they were at `NewestUntil`. */
    NewestFrom: dateTime,
    NewestUntil: dateTime,
  },
  {
    LocalConversationList: list(LocalConversationRec),
    ...messages,
    /** Older messages than this one are still to be asked for; the null date when none are. */
    NewestFrom: dateTime,
  },
);
export const SyncConversationUsers_ByConversationId = action(
  'SyncConversationUsers_ByConversationId',
  'zJmtZTc6Qu5q2915qCZTbw',
  { LastSynchronizationDateTime: dateTime, ConversationId: longInteger },
  { ...members, ...asOf },
);
