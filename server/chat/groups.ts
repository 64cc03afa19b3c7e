// Groups: an administrator says who is in them and how they look. Every change leaves a line in the conversation.
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { longestGroupName } from '#app/chat/Chatting_MCS/texts';
import { type DateTime, nullDateTime } from '#app/platform';
import { Refusal } from '../core/actions';
import { queryOver, transaction, type Within } from '../core/database';
import { nameIn, type People, peopleBy } from '../users/people';
import { worksIn } from '../users/stores';
import { UserStore } from '../users/tables';
import { usePicture } from './groupPictures';
import { keepFormerName, memberOf, membersChanged, membersNow, writerIn } from './members';
import { moment } from './moments';
import { tell } from './pushes';
import { Conversation, Member, type Message } from './tables';
import { addMessage } from './writing';

/**
 * Serves both starting and changing a group. startGroup doesn't look at UserIdsToDeleteList; a
 * blank title is refused there, but keeps the present name in changeGroup.
 */
export interface GroupWish {
  ConversationTitle: string;
  /** Users to add. */
  userIds: readonly number[];
  UserIdsToDeleteList?: readonly number[];
  /** Under which the new picture was handed over. */
  SessionGUID?: string;
  IsImageToBeDeleted?: boolean;
}
/** What was made or changed, and the lines that came of it. */
interface Done {
  id: number;
  guids: string[];
}

/**
 * Stops at the first user who doesn't work in the store; an empty list passes. Callers run it
 * before their transaction, so a refusal leaves nothing half done.
 */
export async function mustWorkIn(storeId: number, userIds: readonly number[]) {
  for (const userId of userIds)
    if (!(await worksIn(userId, storeId))) throw new Refusal('Niet iedereen werkt in deze winkel.');
}

/**
 * The length is measured after trimming. A title of nothing but spaces gives an empty name, and
 * each caller decides what that means.
 */
function nameFrom({ ConversationTitle }: GroupWish): string {
  const name = ConversationTitle.trim();
  if (name.length > longestGroupName)
    throw new Refusal(`Een naam mag hoogstens ${longestGroupName} tekens lang zijn.`);
  return name;
}

/**
 * Makes the group, its members, picture and first line in one transaction. `at` sets the time of
 * joining and goes along to the line; without it the present moment counts for joining.
 */
export async function startGroup(
  userId: number,
  StoreId: number,
  wish: GroupWish,
  at?: DateTime,
): Promise<Done> {
  const Name = nameFrom(wish);
  if (!Name) throw new Refusal('Geef de groep een naam.');
  if (wish.userIds.length === 0) throw new Refusal('Kies minstens één collega.');
  await mustWorkIn(StoreId, [userId, ...wish.userIds]);
  const people = await peopleBy([userId]);
  const { SessionGUID = '' } = wish;
  const { conversation, message } = await transaction(async (within) => {
    // A repeated request with the same SessionGUID finds the group that its user already made.
    // Without a SessionGUID nothing is looked up, and each call makes a new group.
    const made =
      SessionGUID &&
      (await Conversation.first(
        (q) => q.where('SessionGUID', '=', SessionGUID).where('CreatedBy', '=', userId),
        within,
      ));
    // Returning no message is the sign, read after the transaction, that nothing was made here.
    if (made) return { conversation: made };
    const MembersChangedOn = at ?? moment();
    const conversation = Conversation.rec({
      StoreId,
      Name,
      SessionGUID,
      ConversationTypeId: ConversationType.group,
      CreatedBy: userId,
      MembersChangedOn,
    });
    conversation.Id = await Conversation.create(conversation, within);
    await addMembers(conversation.Id, [userId, ...wish.userIds], MembersChangedOn, within);
    // Comes after addMembers, because it updates the row made there.
    await Member.update({ IsAdmin: true }, { ConversationId: conversation.Id, UserId: userId }, within);
    await usePicture(conversation.Id, userId, wish, within);
    const line = `${nameIn(people, userId)} heeft de groep gemaakt.`;
    return { conversation, message: await addLine(conversation.Id, userId, line, within, at) };
  });
  if (!message) return changeAgain(userId, conversation.Id, wish);
  // Told after the transaction, so that nobody hears of a group that was rolled back.
  tell(wish.userIds, 'groupUserAdded', conversation);
  return { id: conversation.Id, guids: [message.GUID] };
}

/** The phone missed that the group was made, and its user may have chosen otherwise since. */
async function changeAgain(userId: number, ConversationId: number, wish: GroupWish): Promise<Done> {
  // With members 1, 2 and 3 and a wish for 2 and 4 from user 1, the list to delete becomes 1 and
  // 3. changeGroup passes over the caller, so 3 goes, 4 comes and 1 stays.
  const present = (await membersNow(ConversationId)).map((member) => member.UserId);
  const UserIdsToDeleteList = present.filter((id) => !wish.userIds.includes(id));
  return changeGroup(userId, ConversationId, { ...wish, UserIdsToDeleteList });
}

const addLine = (ConversationId: number, CreatedBy: number, Message: string, within: Within, at?: DateTime) =>
  addMessage({ ConversationId, CreatedBy, Message, MessageTypeId: MessageType.automatic }, within, at);

/** Somebody who comes back takes the old place again. */
export async function addMembers(
  ConversationId: number,
  userIds: readonly number[],
  JoinedOn: DateTime,
  within: Within,
) {
  for (const UserId of userIds) {
    // Looks for the row whether or not the user has left, so that a return updates it instead of
    // adding a second place.
    const former = await Member.first(
      (q) => q.where('ConversationId', '=', ConversationId).where('UserId', '=', UserId),
      within,
    );
    // The former row is spread first, so that its other values stay while the new ones win.
    // Administrator rights don't come back with it, as removeMembers took them away.
    const place = { ...former, ConversationId, UserId, JoinedOn, ChangedOn: JoinedOn, IsListed: true };
    await Member.createOrUpdate(Member.rec({ ...place, LeftOn: undefined, FormerName: '' }), within);
  }
}

/** They keep what was said up to then. */
export async function removeMembers(
  ConversationId: number,
  userIds: readonly number[],
  LeftOn: DateTime,
  within: Within,
) {
  // The row stays and gets an end: maySee compares each message with LeftOn. Callers pass people
  // who are members now, since an earlier LeftOn would be overwritten.
  for (const UserId of userIds)
    await Member.update({ LeftOn, ChangedOn: LeftOn, IsAdmin: false }, { ConversationId, UserId }, within);
}

const inWords = (people: People, ids: readonly number[]) =>
  new Intl.ListFormat('nl').format(ids.map((id) => nameIn(people, id)));

/**
 * A change that didn't happen has no line; it falls out here instead of leaving a gap in the list.
 */
const guidsOf = (...lines: (Message | undefined)[]) => lines.flatMap((line) => line?.GUID ?? []);

export async function changeGroup(userId: number, ConversationId: number, wish: GroupWish): Promise<Done> {
  // A first check outside the transaction, which also asks whether the caller still works in the
  // store. Membership is read again inside, as it may have changed by then.
  const { conversation: before } = await writerIn(ConversationId, userId);
  await mustWorkIn(before.StoreId, wish.userIds);
  // Includes those to be removed, because the line about them gives their names.
  const people = await peopleBy([userId, ...wish.userIds, ...(wish.UserIdsToDeleteList ?? [])]);
  const me = nameIn(people, userId);

  const { added, removed, stayed, lines } = await transaction(async (within) => {
    const { member, conversation } = await memberOf(ConversationId, userId, within);
    if (conversation.ConversationTypeId !== ConversationType.group)
      throw new Refusal('Alleen een groep kun je wijzigen.');
    if (!member.IsAdmin) throw new Refusal('Alleen een beheerder kan deze groep wijzigen.');
    const present = (await membersNow(ConversationId, within)).map((one) => one.UserId);
    const added = wish.userIds.filter((id) => !present.includes(id));
    // The caller can't be removed this way; leaveGroup is the way out, and hands on the
    // administrator's role if needed. Ids of people who aren't members are ignored.
    const removed = present.filter((id) => id !== userId && wish.UserIdsToDeleteList?.includes(id));
    const say = (line: string) => addLine(ConversationId, userId, `${me} heeft ${line}.`, within);

    const Name = nameFrom(wish) || conversation.Name;
    await Conversation.update({ Name }, { Id: ConversationId }, within);
    await usePicture(ConversationId, userId, wish, within);
    const isRenamed = Name !== conversation.Name;
    // Must come before removeMembers. Somebody removed by this same change still sees the line
    // with the new name, and would otherwise be given the old one to keep.
    if (isRenamed) await keepFormerName(ConversationId, conversation.Name, within);
    const named = isRenamed ? await say(`de groep “${Name}” genoemd`) : undefined;
    await addMembers(ConversationId, added, moment(), within);
    const joined = added.length ? await say(`${inWords(people, added)} toegevoegd`) : undefined;
    const left = removed.length ? await say(`${inWords(people, removed)} verwijderd`) : undefined;
    // LeftOn is the time of the line itself. maySee allows messages up to and including LeftOn, so
    // the removed still see the line that says so.
    if (left) await removeMembers(ConversationId, removed, left.CreatedOn, within);
    // Done even when no line was written: a new picture alone must reach the phones too.
    await membersChanged(ConversationId, within);
    const stayed = present.filter((id) => id !== userId && !removed.includes(id));
    return { added, removed, stayed, lines: { named, joined, left } };
  });

  const { named, joined, left } = lines;
  tell(added, 'groupUserAdded', before);
  tell(removed, 'groupUserRemoved', before, { third: before.ConversationTypeId });
  // The GUIDs of the name and joining lines go together, separated by commas; that of the removal
  // goes apart.
  tell(stayed, 'groupUpdated', before, { third: guidsOf(named, joined).join(), fourth: left?.GUID });
  return { id: ConversationId, guids: guidsOf(named, joined, left) };
}

/**
 * Asks for memberOf and not writerIn, since writerIn refuses whoever no longer works in the store.
 * leaveGroupsOfFormerStores calls this for exactly those people.
 */
export async function leaveGroup(userId: number, ConversationId: number): Promise<void> {
  const people = await peopleBy([userId]);
  const left = await transaction(async (within) => {
    const { member, conversation } = await memberOf(ConversationId, userId, within);
    if (conversation.ConversationTypeId !== ConversationType.group)
      throw new Refusal('Alleen een groep kun je verlaten.');
    const message = await addLine(
      ConversationId,
      userId,
      `${nameIn(people, userId)} heeft de groep verlaten.`,
      within,
    );
    await removeMembers(ConversationId, [userId], message.CreatedOn, within);
    // Read after the removal, so the leaver isn't among them. They come ordered by JoinedOn, which
    // makes others[0], the one who joined first, the new administrator when none is left.
    const others = await membersNow(ConversationId, within);
    // the group is never without somebody who can change it
    if (member.IsAdmin && others.length && !others.some((other) => other.IsAdmin))
      await Member.update({ IsAdmin: true }, { Id: others[0].Id }, within);
    await membersChanged(ConversationId, within);
    return { conversation, message, others };
  });
  const others = left.others.map((other) => other.UserId);
  tell(others, 'groupUpdated', left.conversation, { fourth: left.message.GUID });
}

/** Who no longer works in a store leaves its groups. */
export async function leaveGroupsOfFormerStores() {
  // The left join finds no UserStore row for a member who doesn't work in the group's store, so
  // `s.Id is null` picks those. One user can turn up several times, once for each group.
  const places = await queryOver({ Member, Conversation, UserStore })
    .selectFrom('ConversationUser as m')
    .innerJoin('Conversation as c', 'c.Id', 'm.ConversationId')
    .leftJoin('UserStore as s', (join) =>
      join.onRef('s.UserId', '=', 'm.UserId').onRef('s.StoreId', '=', 'c.StoreId'),
    )
    .where('c.ConversationTypeId', '=', ConversationType.group)
    .where('m.LeftOn', '=', nullDateTime)
    .where('s.Id', 'is', null)
    .select(['m.UserId', 'c.Id', 'c.StoreId'])
    .execute();
  // Each departure is a transaction of its own: if one fails, the earlier ones stand, and the next
  // run finds the rest again. leaveGroup tells those who stay, so the leaver is told here.
  for (const { UserId, ...group } of places) {
    await leaveGroup(UserId, group.Id);
    tell([UserId], 'groupUserRemoved', group, { third: ConversationType.group });
  }
}
