// The phone's chat tables. The server owns everything in them but the drafts.
import { localTable } from '#app/platform/store/store';
import {
  LocalConversationDraftMessageRec,
  LocalConversationMarkerRec,
  LocalConversationMessageRec,
  LocalConversationMessageUserRec,
  LocalConversationPictureRec,
  LocalConversationRec,
  LocalConversationUserRec,
  LocalUserRec,
} from './records';

export const LocalConversation = localTable('LocalConversation', LocalConversationRec, {
  indexes: [['StoreId', 'LastMessageDateTime']],
});
export const LocalConversationMessage = localTable('LocalConversationMessage', LocalConversationMessageRec, {
  indexes: [
    ['ConversationId', 'CreatedOn', 'Id'],
    ['ConversationId', 'MessageStatusId'],
    ['GroupImageGUID', 'ConversationId', 'CreatedOn'],
    ['IsSynced', 'ConversationId', 'MessageStatusId'],
  ],
});
export const LocalConversationMarker = localTable('LocalConversationMarker', LocalConversationMarkerRec);
export const LocalConversationMessageUser = localTable(
  'LocalConversationMessageUser',
  LocalConversationMessageUserRec,
  { indexes: [['LocalConversationMessageId']] },
);
export const LocalConversationPicture = localTable('LocalConversationPicture', LocalConversationPictureRec, {
  indexes: [['KeptOn']],
});
export const LocalConversationUser = localTable('LocalConversationUser', LocalConversationUserRec, {
  indexes: [['ConversationId']],
});
/** Survives logout: what somebody typed is found again after the next sign-in. */
export const LocalConversationDraftMessage = localTable(
  'LocalConversationDraftMessage',
  LocalConversationDraftMessageRec,
);
export const LocalUser = localTable('LocalUser', LocalUserRec);
