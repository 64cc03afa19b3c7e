/*
 * Finds the messages of one conversation that contain a term and shapes them for display. The
 * filtering, order and limit are done by the store, and the sender is joined to each message.
 * Deleted and automatic messages are left out.
 */
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { joined } from '#app/platform/store/store';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { LocalConversationMessage, LocalUser } from '../../Chatting_MCS/tables';
import type { ConversationMessageSearch_DisplayRec } from '../records';
import { containing } from './containing';

/**
 * The ceiling for one query, whatever number the caller asks for.
 */
export const mostHits = 100;

/** What people said in a conversation with this term in it, newest first. */
export async function messagesWith(
  term: string,
  ConversationId: number,
  MaxRecords: number,
): Promise<ConversationMessageSearch_DisplayRec[]> {
  // A left join, so a message stays findable when its sender has no row in LocalUser.
  const rows = await joined({ LocalConversationMessage, LocalUser }, (db) =>
    db
      .selectFrom('LocalConversationMessage')
      .leftJoin('LocalUser', 'LocalUser.Id', 'LocalConversationMessage.CreatedBy')
      .where('ConversationId', '=', ConversationId)
      .where('MessageTypeId', '<>', MessageType.automatic)
      .where('MessageStatusId', '<>', MessageStatus.delete)
      .where((eb) => containing(eb, 'Message', term))
      .orderBy('CreatedOn', 'desc')
      .limit(Math.min(MaxRecords, mostHits)),
  );
  // Without a name from LocalUser, the name kept with the message itself is used.
  return rows.map(
    ({ LocalConversationMessage: { Message, CreatedOn, CreatedByUserDisplayName }, LocalUser: sender }) => ({
      Name: sender.Name || CreatedByUserDisplayName,
      BinaryData: sender.BinaryData,
      MimeType: sender.MimeType,
      Message,
      CreatedOn,
    }),
  );
}
