// Read marks: a member has seen messages, and whoever wrote them is told.
import type { DateTime } from '#app/platform';
import { queryOver, transaction, type Within } from '../core/database';
import { tellLater } from './members';
import { moment } from './moments';
import { momentInPush, tell } from './pushes';
import { Conversation, Message, Recipient } from './tables';

/** Marks these messages where the user got them and has not read them yet; any others are left alone. */
export async function markRead(userId: number, guids: readonly string[]) {
  const marked = await transaction(async (within) => {
    const unread = await queryOver({ Recipient, Message }, within)
      .selectFrom('ConversationMessageUser as r')
      .innerJoin('ConversationMessage as m', 'm.Id', 'r.MessageId')
      .where('m.GUID', 'in', guids)
      .where('r.UserId', '=', userId)
      .where('r.IsRead', '=', false)
      .select(['r.Id', 'r.MessageId', 'r.SenderId', 'r.ConversationId'])
      .execute();
    const ChangedOn = moment();
    const changed = [];
    for (const id of new Set(unread.map((row) => row.ConversationId))) {
      const rows = unread.filter((row) => row.ConversationId === id);
      const senders = [...new Set(rows.map((row) => row.SenderId))];
      await markRows(
        rows.map((row) => row.Id),
        ChangedOn,
        within,
      );
      const messageIds = rows.map((row) => row.MessageId);
      const readByAll = await completed(messageIds, ChangedOn, within);
      await tellLater(id, ChangedOn, { userIds: [userId, ...senders] }, within);
      const conversation = (await Conversation.first((q) => q.where('Id', '=', id), within))!;
      changed.push({ conversation, senders, readByAll, ChangedOn });
    }
    return changed;
  });
  for (const { conversation, senders, readByAll, ChangedOn } of marked) {
    const details = { third: userId, fourth: momentInPush(ChangedOn) };
    tell(senders, 'messageRead', conversation, details);
    tell(readByAll, 'messageReceived', conversation, details);
  }
}

const markRows = (ids: readonly number[], ChangedOn: DateTime, within: Within) =>
  queryOver({ Recipient }, within)
    .updateTable('ConversationMessageUser')
    .set({ IsRead: true, ChangedOn })
    .where('Id', 'in', ids)
    .execute();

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
