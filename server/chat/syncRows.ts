// Members and people as phones keep them.
import { LocalConversationUserRec, LocalUserRec } from '#app/chat/Chatting_MCS/records';
import { nullDateTime } from '#app/platform';
import type { Within } from '../core/database';
import { peopleBy } from './people';
import { Member } from './tables';

/** All who belong to these conversations now. */
export async function memberRows(conversationIds: readonly number[], within?: Within) {
  const members = await Member.rows(
    (q) => q.where('ConversationId', 'in', conversationIds).where('LeftOn', '=', nullDateTime),
    within,
  );
  return members.map(({ Id, ConversationId, UserId, IsAdmin }) =>
    LocalConversationUserRec({ Id, ConversationId, LocalUserId: UserId, IsAdmin }),
  );
}

/** Everybody who belongs to them or did so once: their messages are still there. */
export async function personRowsIn(conversationIds: readonly number[]): Promise<LocalUserRec[]> {
  const members = await Member.rows((q) => q.where('ConversationId', 'in', conversationIds));
  const people = await peopleBy(members.map((member) => member.UserId));
  return [...people.values()].map((person) => LocalUserRec(person));
}
