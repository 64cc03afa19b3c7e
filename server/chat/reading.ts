// Read marks: a member has seen messages, and whoever wrote them is told.
import { queryOver, transaction, type Within } from '../core/database';
import { concerns, listed } from './conditions';
import { tellLater } from './members';
import { moment } from './moments';
import { hidesReadMarks } from './privateReading';
import { momentInPush, tell } from './pushes';
import { Conversation, Message, Recipient } from './tables';

/** Marks these messages where the user got them and has not read them yet; any others are left alone. */
export async function markRead(userId: number, guids: readonly string[]) {
  if (guids.length === 0) return;
  const { marked, ChangedOn } = await transaction(async (within) => {
    // One moment for the rows, the conversations and the pushes, so that they all speak of the
    // same reading.
    const ChangedOn = moment();
    const marked = [];
    const unread = await unreadAmong(guids, userId, within);
    const ids = [...new Set(unread.map((row) => row.ConversationId))];
    for (const conversation of await Conversation.rows((q) => q.where('Id', 'in', ids), within)) {
      const rows = unread.filter((row) => row.ConversationId === conversation.Id);
      // Asked per conversation and stored with the row, so that a mark made in private stays
      // private when the setting changes later.
      const IsReadInPrivate = await hidesReadMarks(conversation, within);
      await queryOver({ Recipient }, within)
        .updateTable('ConversationMessageUser')
        .set({ IsRead: true, IsReadInPrivate, ChangedOn })
        .where('Id', 'in', listed(rows.map((row) => row.Id)))
        .execute();
      // In private the senders are neither noted for a sync nor sent a push; only the reader is,
      // whose own phones must still learn of it.
      const senders = IsReadInPrivate ? [] : [...new Set(rows.map((row) => row.SenderId))];
      await tellLater(conversation.Id, ChangedOn, { userIds: [userId, ...senders] }, within);
      if (senders.length) marked.push({ conversation, senders });
    }
    return { marked, ChangedOn };
  });
  // Only after the commit: a phone that reacts to the push at once has to find the marks.
  for (const { conversation, senders } of marked)
    tell(senders, 'messageRead', conversation, { third: userId, fourth: momentInPush(ChangedOn) });
}

async function unreadAmong(guids: readonly string[], userId: number, within: Within): Promise<Recipient[]> {
  const ids = queryOver({ Message }, within)
    .selectFrom('ConversationMessage')
    .select('Id')
    .where('GUID', 'in', listed(guids));
  const rows = await Recipient.rows((q) => q.where('MessageId', 'in', ids).where(concerns(userId)), within);
  // `concerns` can also give rows of others, for messages that the user sent. Those are dropped,
  // and so is what was read before, which keeps the moment of its first reading.
  return rows.filter((row) => row.UserId === userId && !row.IsRead);
}
