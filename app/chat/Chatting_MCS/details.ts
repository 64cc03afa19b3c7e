// The server describes a conversation in two ways: as a local row, and with these other names.
import { ConversationLstDetailStrRec, type LocalConversationRec } from './records';

/**
 * Local column on the left, the server's other name on the right. `satisfies` checks both sides
 * against the records but keeps the exact keys. A column that is not listed, such as ClearedOn, is
 * not carried over.
 */
const columns = {
  Id: 'ConversationId',
  StoreId: 'StoreId',
  Name: 'Name',
  Description: 'Description',
  ConversationTypeId: 'ConversationTypeId',
  Avatar: 'Avatar',
  IsActive: 'IsConversationActive',
  IsUserPartOfConversation: 'IsUserPartOfConversation',
  CreatedBy: 'CreatedBy',
  NumberParticipants: 'NumberParticipants',
  IsOtherUserActive: 'IsOtherUserActive',
  LastMessage: 'LastMessage',
  LastMessageLocalUserId: 'LastMessageCreatedBy',
  LastMessageUserDisplayName: 'LastMessageCreatedByUserName',
  LastMessageDateTime: 'LastMessageCreatedOn',
  MessageTypeId: 'LastMessageTypeId',
  NumberOfUnreadMessages: 'UnreadMessages',
  MessageStatusId: 'LastMessageStatusId',
} satisfies Partial<Record<keyof LocalConversationRec, keyof ConversationLstDetailStrRec>>;
/**
 * Built once on loading; the cast restores the key types that Object.entries widens to string.
 */
const pairs = Object.entries(columns) as [keyof typeof columns, keyof ConversationLstDetailStrRec][];

/**
 * Copies values unchanged under their other names: a row with Id 7 gives ConversationId 7.
 */
export const detailOf = (row: LocalConversationRec): ConversationLstDetailStrRec =>
  ConversationLstDetailStrRec(Object.fromEntries(pairs.map(([column, field]) => [field, row[column]])));
