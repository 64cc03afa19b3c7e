// Between two people, read marks show only while both want them.
import { queryOver, type Within } from '../core/database';
import { showsReadMarks, whenReadMarksReturn } from '../settings/privacy';
import { tellLater } from './members';
import { moment } from './moments';
import { Conversation, Member, Recipient } from './tables';

export async function hidesReadMarks({ Pair }: Conversation, within?: Within): Promise<boolean> {
  for (const userId of Pair ? Pair.split('-') : [])
    if (!(await showsReadMarks(Number(userId), within))) return true;
  return false;
}

/** A recipient's row as this user may know it. What was read in private stays so when the marks are on again. */
export const asKnownTo =
  (userId: number, isHidden: boolean) =>
  (row: Recipient): Recipient =>
    row.UserId !== userId && (isHidden || row.IsReadInPrivate) ? { ...row, IsRead: false } : row;

// a phone that synced while the marks were off has not got those that were made openly before
whenReadMarksReturn(async (userId, within) => {
  const db = queryOver({ Member, Conversation, Recipient }, within);
  const pairs = await db
    .selectFrom('ConversationUser as m')
    .innerJoin('Conversation as c', 'c.Id', 'm.ConversationId')
    .where('m.UserId', '=', userId)
    .where('c.Pair', '<>', '')
    .select('c.Id')
    .execute();
  const ChangedOn = moment();
  for (const { Id } of pairs) {
    await db
      .updateTable('ConversationMessageUser')
      .set({ ChangedOn })
      .where('ConversationId', '=', Id)
      .where('IsRead', '=', true)
      .where('IsReadInPrivate', 'is not', true)
      .execute();
    await tellLater(Id, ChangedOn, {}, within);
  }
});
