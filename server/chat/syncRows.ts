// Members and people as phones keep them. Somebody who has left a conversation sees nobody who came later.
import type { ExpressionBuilder } from 'kysely';
import { LocalConversationUserRec, LocalUserRec } from '#app/chat/Chatting_MCS/records';
import { nullDateTime } from '#app/platform';
import type { Within } from '../core/database';
import { peopleBy } from '../users/people';
import { Member } from './tables';

type Members = ExpressionBuilder<{ ConversationUser: Member }, 'ConversationUser'>;
const seenBy = (userId: number) => (eb: Members) =>
  eb.exists(
    eb
      .selectFrom('ConversationUser as own')
      .select('own.Id')
      .whereRef('own.ConversationId', '=', 'ConversationUser.ConversationId')
      .where('own.UserId', '=', userId)
      .where((or) =>
        or.or([
          or('own.LeftOn', '=', nullDateTime),
          or('ConversationUser.JoinedOn', '<=', or.ref('own.LeftOn')),
        ]),
      ),
  );

/** All who belong to these conversations now. */
export async function memberRows(userId: number, conversationIds: readonly number[], within?: Within) {
  const members = await Member.rows(
    (q) =>
      q
        .where('ConversationId', 'in', conversationIds)
        .where('LeftOn', '=', nullDateTime)
        .where(seenBy(userId)),
    within,
  );
  return members.map(({ Id, ConversationId, UserId, IsAdmin }) =>
    LocalConversationUserRec({ Id, ConversationId, LocalUserId: UserId, IsAdmin }),
  );
}

/** Everybody who belongs to them or did so once: their messages are still there. */
export async function personRowsIn(
  userId: number,
  conversationIds: readonly number[],
): Promise<LocalUserRec[]> {
  const members = await Member.rows((q) =>
    q.where('ConversationId', 'in', conversationIds).where(seenBy(userId)),
  );
  const people = await peopleBy(members.map((member) => member.UserId));
  return [...people.values()].map((person) => LocalUserRec(person));
}
