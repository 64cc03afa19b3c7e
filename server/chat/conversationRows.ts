// Conversations as a member's phone keeps them.
import { LocalConversationRec } from '#app/chat/Chatting_MCS/records';
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { CONST_GetRemoveMesage } from '#app/chat/Chatting_MCS/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { joined, queryOver, type Within } from '../core/database';
import { nameIn, type People, peopleBy } from '../users/people';
import { UserStore } from '../users/tables';
import { concerns, listed } from './conditions';
import { belongsTo, knowsPicture } from './members';
import { asKnownTo, hidesReadMarks } from './privateReading';
import { Conversation, ConversationImage, Member, Message, Recipient } from './tables';

/**
 * One conversation as one member sees it: what the queries of `seenBy` bring together and
 * `localConversation` turns into the phone's record. It stays on the server.
 */
interface Seen {
  member: Member;
  conversation: Conversation;
  /** The newest message that this member may see; `Id` 0 when there is none. */
  last: Message;
  /**
   * Together with the message's own status this decides between sent and read in `statusFor`. It
   * holds for the last message alone, whereas `unread` counts all that wait for this user.
   */
  isLastUnread: boolean;
  unread: number;
  participants: number;
  /**
   * Absent when the conversation has no image row. Having it here does not mean that the member
   * gets it: `localConversation` asks `knowsPicture` first.
   */
  picture?: Pick<ConversationImage, 'Thumbnail' | 'ChangedOn'>;
}

/** The user's conversations; with limits, those among them that are named or have news since a date-time. */
export async function seenBy(
  userId: number,
  { ids = [], since }: { ids?: readonly number[]; since?: DateTime },
  within: Within,
): Promise<Seen[]> {
  // One query brings the member row, the conversation and its last visible message. The message is
  // joined from the left, so a conversation in which this member can see nothing still gives a
  // row.
  const found = await joined(
    { Member, Conversation, Message },
    (db) => {
      // The inner select picks one message for each conversation. It must be later than the
      // member's `ClearedOn` and, for who has left, no later than `LeftOn`. The user's own
      // messages count in whatever state they are; another's only once it is past processing and
      // not withdrawn. Say the list was cleared at 10:00, the user left at 12:00 and messages came
      // at 9:50, 11:30 and 12:10: the one of 11:30 is the last.
      const mine = db
        .selectFrom('ConversationUser')
        .innerJoin('Conversation', 'Conversation.Id', 'ConversationUser.ConversationId')
        .leftJoin('ConversationMessage', (join) =>
          join.on((eb) =>
            eb(
              'ConversationMessage.Id',
              '=',
              eb
                .selectFrom('ConversationMessage as one')
                .select('one.Id')
                .whereRef('one.ConversationId', '=', 'ConversationUser.ConversationId')
                .whereRef('one.CreatedOn', '>', 'ConversationUser.ClearedOn')
                .where((or) =>
                  or.or([
                    or('ConversationUser.LeftOn', '=', nullDateTime),
                    or('one.CreatedOn', '<=', or.ref('ConversationUser.LeftOn')),
                  ]),
                )
                .where((or) =>
                  or.or([
                    or('one.CreatedBy', '=', userId),
                    or.and([
                      or('one.MessageStatusId', '<>', MessageStatus.processing),
                      or('one.IsWithdrawn', 'is not', true),
                    ]),
                  ]),
                )
                .orderBy('one.CreatedOn', 'desc')
                .limit(1),
            ),
          ),
        )
        .where('ConversationUser.UserId', '=', userId);
      // Without `since`, `ids` narrows the result and an empty list means no limit. With `since`,
      // `ids` widens it: a conversation named there comes along even if its member row has not
      // changed. It is the member's `ChangedOn` that counts as news, so whatever must reach a
      // phone has to move that date-time.
      if (!since) return ids.length ? mine.where('ConversationUser.ConversationId', 'in', ids) : mine;
      return mine.where((eb) =>
        eb.or([
          eb('ConversationUser.ConversationId', 'in', ids),
          eb('ConversationUser.ChangedOn', '>', since),
        ]),
      );
    },
    within,
  );
  const conversationIds = found.map((row) => row.Conversation.Id);
  // These run one after another, each awaited before the next begins, and all with the same
  // `within` as the query above, so they read in the same transaction when the caller has one.
  const [unread, participants, thumbnails, unreadLast] = [
    await unreadNumbers(userId, conversationIds, within),
    await participantNumbers(conversationIds, within),
    await thumbnailsOf(conversationIds, within),
    await withUnreadLast(found, userId, within),
  ];
  // Grouped counts give no row for a conversation with nothing to count, hence the zeros. A
  // missing thumbnail stays undefined.
  return found.map(({ Member: member, Conversation: conversation, Message: last }) => ({
    member,
    conversation,
    last,
    isLastUnread: unreadLast.has(conversation.Id),
    unread: unread.get(conversation.Id) ?? 0,
    participants: participants.get(conversation.Id) ?? 0,
    picture: thumbnails.get(conversation.Id),
  }));
}

/**
 * Counts the user's unread recipient rows by conversation. The member row is joined for its
 * `ClearedOn`: what came before the user cleared the conversation no longer counts, though it was
 * never read. The join names the user, as otherwise each message would count once for every
 * member.
 */
async function unreadNumbers(userId: number, ids: readonly number[], within: Within) {
  const rows = await queryOver({ Recipient, Member, Message }, within)
    .selectFrom('ConversationMessageUser as r')
    .innerJoin('ConversationMessage as m', 'm.Id', 'r.MessageId')
    .innerJoin('ConversationUser as u', (join) =>
      join.onRef('u.ConversationId', '=', 'r.ConversationId').on('u.UserId', '=', userId),
    )
    .where('r.UserId', '=', userId)
    .where('r.IsRead', '=', false)
    .where('r.ConversationId', 'in', ids)
    .whereRef('m.CreatedOn', '>', 'u.ClearedOn')
    .groupBy('r.ConversationId')
    .select((eb) => ['r.ConversationId', eb.fn.countAll<number>().as('n')])
    .execute();
  return new Map(rows.map((row) => [row.ConversationId, row.n]));
}

/**
 * Counts members whose `LeftOn` still holds the null date-time, which stands for not having left.
 * The user is among them as long as he or she takes part.
 */
async function participantNumbers(ids: readonly number[], within: Within) {
  const rows = await queryOver({ Member }, within)
    .selectFrom('ConversationUser')
    .where('ConversationId', 'in', ids)
    .where('LeftOn', '=', nullDateTime)
    .groupBy('ConversationId')
    .select((eb) => ['ConversationId', eb.fn.countAll<number>().as('n')])
    .execute();
  return new Map(rows.map((row) => [row.ConversationId, row.n]));
}

async function thumbnailsOf(ids: readonly number[], within: Within) {
  const rows = await queryOver({ ConversationImage }, within)
    .selectFrom('ConversationImage')
    .where('ConversationId', 'in', ids)
    .select(['ConversationId', 'Thumbnail', 'ChangedOn'])
    .execute();
  // the driver answers a bare buffer
  return new Map(
    rows.map(({ ConversationId, Thumbnail, ChangedOn }) => [
      ConversationId,
      { Thumbnail: new Uint8Array(Thumbnail), ChangedOn: ChangedOn ?? nullDateTime },
    ]),
  );
}

/** Where the last message is unread: the user's own by somebody, another's by the user. */
async function withUnreadLast(
  found: { Conversation: Conversation; Message: Message }[],
  userId: number,
  within: Within,
) {
  const ids = listed(found.map((row) => row.Message.Id));
  // Only the last messages are looked up, one for each conversation at most, which is why the
  // result can be a set of conversation ids instead of message ids.
  const rows = await Recipient.rows((q) => q.where('MessageId', 'in', ids).where(concerns(userId)), within);
  const unread = new Set(
    rows
      .map(asKnownTo(userId, false))
      .filter((row) => !row.IsRead)
      .map((row) => row.ConversationId),
  );
  // Where read marks are hidden, the user's own last message must look unread even if everybody
  // has read it. The cheap tests come first, so that `hidesReadMarks` is asked only where its
  // answer can still change something.
  for (const { Conversation: conversation, Message: last } of found)
    if (
      last.CreatedBy === userId &&
      !unread.has(conversation.Id) &&
      (await hidesReadMarks(conversation, within))
    )
      unread.add(conversation.Id);
  return unread;
}

/** What a message's status is for one member. */
export function statusFor(message: Message, isUnread: boolean): number {
  // Automatic lines come first because they count as read whatever their recipient rows say.
  if (message.MessageTypeId === MessageType.automatic) return MessageStatus.read;
  // Only a sent message can become read. Any other status, such as processing or delete, passes
  // unchanged, also when `isUnread` is false.
  if (message.MessageStatusId !== MessageStatus.sent) return message.MessageStatusId;
  return isUnread ? MessageStatus.sent : MessageStatus.read;
}

const withoutText: Record<number, string> = {
  [MessageType.image]: 'Foto',
  [MessageType.video]: 'Video',
};
/** The message in one line, for lists and pushes. */
export function lineOf(message: Message): string {
  // This goes before the text is looked at, so that whatever words a removed message still holds
  // stay out of lists and pushes.
  if (message.MessageStatusId === MessageStatus.delete) return CONST_GetRemoveMesage();
  // Words win over the kind: a video with a caption shows the caption, a picture without one shows
  // "Foto", and another file shows its name.
  return message.Message || (withoutText[message.MessageTypeId] ?? message.FileName);
}

/** The two of a one-to-one conversation. */
const idsIn = ({ Pair }: Conversation): number[] => (Pair ? Pair.split('-').map(Number) : []);
/**
 * With `Pair` "12-40", user 12 gets 40 and user 40 gets 12. A conversation without a pair gives 0.
 */
export const otherOf = (conversation: Conversation, userId: number): number =>
  idsIn(conversation).find((id) => id !== userId) ?? 0;

/**
 * Looks up people and stores once for the whole list, then builds each record from memory, so the
 * number of queries does not grow with the number of conversations.
 */
export async function localConversations(seen: readonly Seen[]): Promise<LocalConversationRec[]> {
  const people = await peopleBy(
    seen.flatMap(({ member, conversation, last }) => [otherOf(conversation, member.UserId), last.CreatedBy]),
  );
  const pairs = seen.flatMap(({ conversation }) => idsIn(conversation));
  // The user is in every pair of his or her own list, so the ids are made unique before the query.
  const places = await UserStore.rows((q) => q.where('UserId', 'in', [...new Set(pairs)]));
  // Person and store in one key, so that a pair is tested by two lookups. The space matters:
  // without it person 1 in store 23 and person 12 in store 3 would both be "123".
  const working = new Set(places.map(({ UserId, StoreId }) => `${UserId} ${StoreId}`));
  /** Who has gone to another store neither finds the conversation in the list nor may write there. */
  const areBothThere = (conversation: Conversation) =>
    idsIn(conversation).every((id) => working.has(`${id} ${conversation.StoreId}`));
  // For a group there are no pair ids and `every` over an empty list is true, so the store never
  // counts against a group.
  return seen.map((one) => localConversation(one, people, areBothThere(one.conversation)));
}

function localConversation(seen: Seen, people: People, areBothThere: boolean): LocalConversationRec {
  const { member, conversation, last, picture } = seen;
  // The type decides which name and picture are shown, while `idsIn` goes by `Pair`.
  // `startOneOnOne` sets both together, and the two must keep agreeing.
  const isPair = conversation.ConversationTypeId === ConversationType.oneOnOne;
  const other = people.get(otherOf(conversation, member.UserId));
  // A pair is named and pictured after the other person; a group goes by the member's
  // `FormerName`, if there is one, before its present name. When `last.Id` is 0 the spread adds
  // nothing and the fields of the last message keep the record's defaults.
  return LocalConversationRec({
    Id: conversation.Id,
    Name: isPair
      ? nameIn(people, otherOf(conversation, member.UserId))
      : member.FormerName || conversation.Name,
    Description: conversation.Description,
    ConversationTypeId: conversation.ConversationTypeId,
    Avatar: isPair
      ? other?.BinaryData
      : picture && knowsPicture(member, picture)
        ? picture.Thumbnail
        : undefined,
    ...(last.Id && {
      LastMessage: lineOf(last),
      LastMessageLocalUserId: last.CreatedBy,
      LastMessageUserDisplayName: nameIn(people, last.CreatedBy),
      LastMessageDateTime: last.CreatedOn,
      IsLastMessageSentByMe: last.CreatedBy === member.UserId,
      MessageStatusId: statusFor(last, seen.isLastUnread),
      MessageTypeId: last.MessageTypeId,
    }),
    NumberOfUnreadMessages: seen.unread,
    IsActive: member.IsListed,
    IsUserPartOfConversation: belongsTo(member),
    CreatedBy: conversation.CreatedBy,
    NumberParticipants: seen.participants,
    IsOtherUserActive: other?.IsActive && areBothThere,
    StoreId: conversation.StoreId,
    ClearedOn: member.ClearedOn,
  });
}
