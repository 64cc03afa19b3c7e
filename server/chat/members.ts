// Who belongs to a conversation, and what each of them may see of it.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { Refusal } from '../core/actions';
import { queryOver, transaction, type Within } from '../core/database';
import { whenPersonChanges } from '../users/people';
import { UserStore } from '../users/tables';
import { moment } from './moments';
import { Conversation, type ConversationImage, Member, type Message } from './tables';

export const belongsTo = (member: Pick<Member, 'LeftOn'>): boolean => member.LeftOn === nullDateTime;

export const notAMember = () => new Refusal('Je zit niet in dit gesprek.');

/** The caller's place in a conversation, also after leaving it; refused to everybody else. */
export async function placeIn(ConversationId: number, userId: number, within?: Within) {
  const member = await Member.first(
    (q) => q.where('ConversationId', '=', ConversationId).where('UserId', '=', userId),
    within,
  );
  const conversation = await Conversation.first((q) => q.where('Id', '=', ConversationId), within);
  if (!member || !conversation) throw notAMember();
  return { member, conversation };
}

/** The same for somebody who wants to do something in it. */
export async function memberOf(ConversationId: number, userId: number, within?: Within) {
  const place = await placeIn(ConversationId, userId, within);
  if (!belongsTo(place.member)) throw new Refusal('Je zit niet meer in dit gesprek.');
  return place;
}

/** The same for somebody who wants to say or change something: that ends with the work in its store. */
export async function writerIn(ConversationId: number, userId: number, within?: Within) {
  const place = await memberOf(ConversationId, userId, within);
  const { StoreId } = place.conversation;
  if (!(await UserStore.count((q) => q.where('UserId', '=', userId).where('StoreId', '=', StoreId), within)))
    throw new Refusal('Je werkt niet meer in deze winkel.');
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
  (message.CreatedBy === member.UserId ||
    (message.MessageStatusId !== MessageStatus.processing && !message.IsWithdrawn));

/** Who has left a group knows the picture that it had then, and no later one. */
export const knowsPicture = (member: Member, picture: Pick<ConversationImage, 'ChangedOn'>): boolean =>
  belongsTo(member) || picture.ChangedOn <= member.LeftOn;

/** The group gets another name: who has left it keeps the one that they know. */
export const keepFormerName = (ConversationId: number, FormerName: string, within: Within) =>
  queryOver({ Member }, within)
    .updateTable('ConversationUser')
    .set({ FormerName })
    .where('ConversationId', '=', ConversationId)
    .where('LeftOn', '!=', nullDateTime)
    .where('FormerName', 'is', null)
    .execute();

/**
 * Something happened that the phones of these members, or of all, do not know yet. Who has left still holds what
 * was said before, and hears of all but a new message: that puts the conversation into the list (`isListed`).
 */
export async function tellLater(
  ConversationId: number,
  ChangedOn: DateTime,
  { userIds, isListed }: { userIds?: readonly number[]; isListed?: boolean },
  within?: Within,
) {
  let update = queryOver({ Member }, within)
    .updateTable('ConversationUser')
    .set({ ChangedOn })
    .where('ConversationId', '=', ConversationId);
  if (isListed) update = update.set({ IsListed: true }).where('LeftOn', '=', nullDateTime);
  if (userIds) update = update.where('UserId', 'in', userIds);
  await update.execute();
}

/** Who belongs to it has changed, or how they look. */
export async function membersChanged(ConversationId: number, within: Within, MembersChangedOn = moment()) {
  await Conversation.update({ MembersChangedOn }, { Id: ConversationId }, within);
  await tellLater(ConversationId, MembersChangedOn, {}, within);
}

whenPersonChanges((userId) =>
  transaction(async (within) => {
    const places = await Member.rows((q) => q.where('UserId', '=', userId), within);
    const ChangedOn = moment();
    for (const { ConversationId } of places) await membersChanged(ConversationId, within, ChangedOn);
  }),
);
