// Who belongs to a conversation, and what each of them may see of it.

import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { Refusal } from '../core/actions';
import { queryOver, type Within } from '../core/database';
import { whenPersonChanges } from '../users/people';
import { moment } from './moments';
import { Conversation, Member, type Message } from './tables';

export const belongsTo = (member: Pick<Member, 'LeftOn'>): boolean => member.LeftOn === nullDateTime;

/** The caller's place in a conversation, also after leaving it; refused to everybody else. */
export async function placeIn(ConversationId: number, userId: number, within?: Within) {
  const member = await Member.first(
    (q) => q.where('ConversationId', '=', ConversationId).where('UserId', '=', userId),
    within,
  );
  const conversation = await Conversation.first((q) => q.where('Id', '=', ConversationId), within);
  if (!member || !conversation) throw new Refusal('Je zit niet in dit gesprek.');
  return { member, conversation };
}

/** The same for somebody who wants to do something in it. */
export async function memberOf(ConversationId: number, userId: number, within?: Within) {
  const place = await placeIn(ConversationId, userId, within);
  if (!belongsTo(place.member)) throw new Refusal('Je zit niet meer in dit gesprek.');
  return place;
}

export const membersNow = (ConversationId: number, within?: Within): Promise<Member[]> =>
  Member.rows(
    (q) =>
      q.where('ConversationId', '=', ConversationId).where('LeftOn', '=', nullDateTime).orderBy('JoinedOn'),
    within,
  );

/** A deleted conversation shows what came later, one that was left what came before, and an upload only its sender. */
export const maySee = (member: Member, message: Message): boolean =>
  message.CreatedOn > member.ClearedOn &&
  (belongsTo(member) || message.CreatedOn <= member.LeftOn) &&
  (message.MessageStatusId !== MessageStatus.processing || message.CreatedBy === member.UserId);

/** Something happened that the phones of these members, or of all, do not know yet. */
export async function tellLater(
  ConversationId: number,
  ChangedOn: DateTime,
  { userIds, isListed }: { userIds?: readonly number[]; isListed?: boolean },
  within?: Within,
) {
  if (userIds?.length === 0) return;
  let update = queryOver({ Member }, within)
    .updateTable('ConversationUser')
    .set({ ChangedOn, ...(isListed && { IsListed: 1 as never }) })
    .where('ConversationId', '=', ConversationId)
    .where('LeftOn', '=', nullDateTime);
  if (userIds) update = update.where('UserId', 'in', userIds);
  await update.execute();
}

whenPersonChanges(async (userId) => {
  const ChangedOn = moment();
  const places = await Member.rows((q) => q.where('UserId', '=', userId));
  for (const { ConversationId } of places) {
    await Conversation.update({ MembersChangedOn: ChangedOn }, { Id: ConversationId });
    await tellLater(ConversationId, ChangedOn, {});
  }
});
