// The phone's chat tables. The server owns everything in them but what the user writes.
import { localTable } from '#app/platform/store/store';
import {
  LocalConversationDraftMessageRec,
  LocalConversationMarkerRec,
  LocalConversationMessageRec,
  LocalConversationMessageUserRec,
  LocalConversationPictureRec,
  LocalConversationRec,
  LocalConversationSentTextRec,
  LocalConversationUnsentFileRec,
  LocalConversationUserRec,
  LocalUserRec,
} from './records';

/**
 * `StoreId` comes first so that the conversations of one store lie together, already sorted by
 * their last message.
 */
export const LocalConversation = localTable('LocalConversation', LocalConversationRec, {
  indexes: [['StoreId', 'LastMessageDateTime']],
});
/**
 * The order of columns follows the lookups. In the first index `Id` settles the order of messages
 * with the same `CreatedOn`. The second finds a status within one conversation; the fourth starts
 * with `IsSynced`, so it serves a search across all conversations.
 */
export const LocalConversationMessage = localTable('LocalConversationMessage', LocalConversationMessageRec, {
  indexes: [
    ['ConversationId', 'CreatedOn', 'Id'],
    ['ConversationId', 'MessageStatusId'],
    ['GroupImageGUID', 'ConversationId', 'CreatedOn'],
    ['IsSynced', 'ConversationId', 'MessageStatusId'],
    // what a deleted message leaves behind
    ['ReplyMsgGUID'],
    ['LQFileURL'],
    ['FileURL'],
  ],
});
export const LocalConversationMarker = localTable('LocalConversationMarker', LocalConversationMarkerRec);
/**
 * The index finds the people of one message without reading the rows of the others.
 */
export const LocalConversationMessageUser = localTable(
  'LocalConversationMessageUser',
  LocalConversationMessageUserRec,
  { indexes: [['LocalConversationMessageId']] },
);
/**
 * Indexed by `KeptOn`, so pictures can be gone through by age.
 */
export const LocalConversationPicture = localTable('LocalConversationPicture', LocalConversationPictureRec, {
  indexes: [['KeptOn']],
});
export const LocalConversationUser = localTable('LocalConversationUser', LocalConversationUserRec, {
  indexes: [['ConversationId']],
});
/** These two survive logout: what somebody typed is found again after the next sign-in. */
export const LocalConversationDraftMessage = localTable(
  'LocalConversationDraftMessage',
  LocalConversationDraftMessageRec,
);
/**
 * Names `GUID` as its key, which no other table here does; one GUID has one row.
 */
export const LocalConversationSentText = localTable(
  'LocalConversationSentText',
  LocalConversationSentTextRec,
  { key: ['GUID'] },
);
/**
 * The index gives the files of one conversation in the order of `Place`.
 */
export const LocalConversationUnsentFile = localTable(
  'LocalConversationUnsentFile',
  LocalConversationUnsentFileRec,
  { indexes: [['ConversationId', 'Place']] },
);
export const LocalUser = localTable('LocalUser', LocalUserRec);
