// Read marks: a member has read a conversation up to a message.
import type { LocalConversationIdentifierDateTimeRecord } from '#app/chat/Chatting_MCS/records';
import { type DateTime, nullDateTime } from '#app/platform';
import { queryOver, transaction, type Within } from '../core/database';
import { tellLater } from './members';
import { moment } from './moments';
import { momentInPush, tell } from './pushes';
import { Conversation, Message, Recipient } from './tables';

/** Marks what the user got up to that moment; whoever wrote it is told. */
export async function markRead(userId: number, ConversationId: number, upTo: DateTime) {
  const marked = await transaction(async (within) => {
    const unread = await queryOver({ Recipient, Message }, within)
      .selectFrom('ConversationMessageUser as r')
      .innerJoin('ConversationMessage as m', 'm.Id', 'r.MessageId')
      .where('r.UserId', '=', userId)
      .where('r.IsRead', '=', false)
      .where('r.ConversationId', '=', ConversationId)
      .where('m.CreatedOn', '<=', upTo)
      .select(['r.Id', 'r.MessageId', 'r.SenderId'])
      .execute();
    if (unread.length === 0) return undefined;
    const ChangedOn = moment();
    await queryOver({ Recipient }, within)
      .updateTable('ConversationMessageUser')
      .set({ IsRead: 1 as never, ChangedOn })
      .where(
        'Id',
        'in',
        unread.map((row) => row.Id),
      )
      .execute();
    const senders = [...new Set(unread.map((row) => row.SenderId))];
    const readByAll = await completed(
      unread.map((row) => row.MessageId),
      ChangedOn,
      within,
    );
    await tellLater(ConversationId, ChangedOn, { userIds: [userId, ...senders] }, within);
    const conversation = await Conversation.first((q) => q.where('Id', '=', ConversationId), within);
    return { conversation: conversation!, senders, readByAll, ChangedOn };
  });
  if (!marked) return;
  const details = { third: userId, fourth: momentInPush(marked.ChangedOn) };
  tell(marked.senders, 'messageRead', marked.conversation, details);
  tell(marked.readByAll, 'messageReceived', marked.conversation, details);
}

/** The messages that nobody has still to read change for their senders, who are answered. */
async function completed(messageIds: number[], ChangedOn: DateTime, within: Within): Promise<Set<number>> {
  const unread = await queryOver({ Recipient }, within)
    .selectFrom('ConversationMessageUser')
    .where('MessageId', 'in', messageIds)
    .where('IsRead', '=', false)
    .select('MessageId')
    .distinct()
    .execute();
  const open = new Set(unread.map((row) => row.MessageId));
  const done = await queryOver({ Message }, within)
    .updateTable('ConversationMessage')
    .set({ ChangedOn })
    .where(
      'Id',
      'in',
      messageIds.filter((id) => !open.has(id)),
    )
    .returning('CreatedBy')
    .execute();
  return new Set(done.map((message) => message.CreatedBy));
}

/** What a phone read without a connection. */
export async function markReadOffline(
  userId: number,
  conversations: readonly LocalConversationIdentifierDateTimeRecord[],
) {
  for (const { ConversationId, CreatedOnMax } of conversations) {
    if (CreatedOnMax > nullDateTime) await markRead(userId, ConversationId, CreatedOnMax);
  }
}
