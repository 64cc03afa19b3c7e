// Between two people, read marks show only while both want them.
import type { Within } from '../core/database';
import { showsReadMarks } from '../settings/privacy';
import type { Conversation, Recipient } from './tables';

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
