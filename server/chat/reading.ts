// Read marks: a member has seen messages, and whoever wrote them is told.
import { queryOver, transaction } from '../core/database';
import { tellLater } from './members';
import { moment } from './moments';
import { momentInPush, tell } from './pushes';
import { Conversation, Message, Recipient } from './tables';

/** Marks these messages where the user got them and has not read them yet; any others are left alone. */
export async function markRead(userId: number, guids: readonly string[]) {
  if (guids.length === 0) return;
  const { marked, ChangedOn } = await transaction(async (within) => {
    const db = queryOver({ Recipient, Message }, within);
    const ChangedOn = moment();
    const rows = await db
      .updateTable('ConversationMessageUser')
      .set({ IsRead: true, ChangedOn })
      .where('MessageId', 'in', db.selectFrom('ConversationMessage').select('Id').where('GUID', 'in', guids))
      .where('UserId', '=', userId)
      .where('IsRead', '=', false)
      .returning(['ConversationId', 'SenderId'])
      .execute();
    const ids = [...new Set(rows.map((row) => row.ConversationId))];
    const marked = (await Conversation.rows((q) => q.where('Id', 'in', ids), within)).map((conversation) => {
      const here = rows.filter((row) => row.ConversationId === conversation.Id);
      return { conversation, senders: [...new Set(here.map((row) => row.SenderId))] };
    });
    for (const { conversation, senders } of marked)
      await tellLater(conversation.Id, ChangedOn, { userIds: [userId, ...senders] }, within);
    return { marked, ChangedOn };
  });
  for (const { conversation, senders } of marked)
    tell(senders, 'messageRead', conversation, { third: userId, fourth: momentInPush(ChangedOn) });
}
