// Starting, changing, leaving and deleting conversations.
import { detailOf } from '#app/chat/Chatting_MCS/details';
import { LocalConversationMessageStrRec } from '#app/chat/Chatting_MCS/records';
import {
  Conversation_Leave_Mobile,
  Wrapper_ConversationDelete,
  Wrapper_LocalConversationStartOrChange,
} from '#app/chat/Chatting_MCS/serverActions';
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction } from '../core/database';
import { hoursAgo } from '../core/upkeep';
import { changeGroup, leaveGroup, mustWorkIn, startGroup } from './groups';
import { belongsTo, placeIn } from './members';
import { moment } from './moments';
import { standingFor } from './standing';
import { Conversation, Member, Message } from './tables';

// Starts or changes a conversation and answers with its standing, plus the newest line that this
// change has written there.
serve(Wrapper_LocalConversationStartOrChange, signedIn, async (wish, { userId }) => {
  // The set drops doubles and the next line the caller, so `startOrChange` can count on ids of
  // others only. Who picks just himself or herself for a one-to-one conversation ends with none
  // and is refused.
  const chosen = new Set(wish.UserShortInfoList.map((user) => user.LocalUserId));
  chosen.delete(userId);
  const { id, guids } = await startOrChange(userId, { ...wish, userIds: [...chosen] });
  const standing = await withLines(userId, id);
  // The last guid belongs to the last line of the change. A one-to-one start has no guids, so
  // nothing is found and the record is made from undefined.
  const LocalConversationMessageStr = LocalConversationMessageStrRec(
    standing.LocalConversationMessages.find((message) => message.Id === guids.at(-1)),
  );
  return { ...standing, LocalConversationMessageStr };
});

/** With what the user's own changes have said there: the phone may have missed the answer to the one before. */
async function withLines(userId: number, ConversationId: number) {
  // Only automatic lines that this user caused in the past hour, so a repeated request brings back
  // what an earlier answer carried without sending the whole history.
  const lines = await Message.rows((q) =>
    q
      .where('ConversationId', '=', ConversationId)
      .where('CreatedOn', '>', hoursAgo(1))
      .where('MessageTypeId', '=', MessageType.automatic)
      .where('CreatedBy', '=', userId),
  );
  return standingFor(userId, ConversationId, { guids: lines.map(({ GUID }) => GUID), withMembers: true });
}

type Wish = Parameters<typeof changeGroup>[2] & {
  LocalConversationId: number;
  ConversationTypeId: number;
  StoreId: number;
};
async function startOrChange(userId: number, wish: Wish): Promise<{ id: number; guids: string[] }> {
  // An existing id goes first: then it is a change, whatever type the phone sends along.
  if (wish.LocalConversationId) return changeGroup(userId, wish.LocalConversationId, wish);
  if (wish.ConversationTypeId === ConversationType.group) return startGroup(userId, wish.StoreId, wish);
  if (wish.ConversationTypeId !== ConversationType.oneOnOne || wish.userIds.length !== 1)
    throw new Refusal('Kies één collega, of maak een groep.');
  return { id: await startOneOnOne(userId, wish.userIds[0], wish.StoreId), guids: [] };
}

/** Two people have one conversation in a store, whoever starts it. It comes into their lists with the first message. */
export async function startOneOnOne(
  userId: number,
  otherId: number,
  StoreId: number,
  at?: DateTime,
): Promise<number> {
  // Both must work in the store, and this is settled before the transaction opens.
  await mustWorkIn(StoreId, [userId, otherId]);
  // The order makes the key the same whoever starts. It must be by number: the default sort
  // compares as text and would put 10 before 9, whereas this gives "9-10".
  const pair = [userId, otherId].sort((a, b) => a - b);
  const Pair = pair.join('-');
  return transaction(async (within) => {
    const known = await Conversation.first(
      (q) => q.where('StoreId', '=', StoreId).where('Pair', '=', Pair),
      within,
    );
    if (known) return known.Id;
    // `at` lets the demonstration start a conversation in the past; otherwise it is now.
    // Conversation and both member rows share this one moment.
    const MembersChangedOn = at ?? moment();
    const ConversationId = await Conversation.create(
      Conversation.rec({
        StoreId,
        Pair,
        ConversationTypeId: ConversationType.oneOnOne,
        CreatedBy: userId,
        MembersChangedOn,
      }),
      within,
    );
    const place = { ConversationId, JoinedOn: MembersChangedOn, ChangedOn: MembersChangedOn };
    for (const UserId of pair) await Member.create(Member.rec({ ...place, UserId }), within);
    return ConversationId;
  });
}

serve(Conversation_Leave_Mobile, signedIn, async ({ ConversationId }, { userId }) => {
  // Finds the member row first, for whether there is still something to leave depends on it.
  const { member } = await placeIn(ConversationId, userId);
  // a second time changes nothing: the phone may have missed the answer
  if (belongsTo(member)) await leaveGroup(userId, ConversationId);
  const standing = await withLines(userId, ConversationId);
  return { ...standing, ConversationRec: detailOf(standing.LocalConversation) };
});

// Clears the conversation for the caller alone: only the caller's member row changes, and messages
// and other members stay as they are.
serve(Wrapper_ConversationDelete, signedIn, ({ ConversationId, GUID }, { userId }) =>
  transaction(async (within) => {
    const { member } = await placeIn(ConversationId, userId, within);
    // The same GUID means the same request again, so it gets the first moment back. Cleared at
    // 10:00, a message at 10:02 and a repeat at 10:05: taking a new moment would hide that message
    // too.
    if (GUID && GUID === member.ClearedGUID) return { AnsweredOn: member.ClearedOn };
    const ClearedOn = moment();
    // `ClearedOn` cuts off the messages and unread counts in `seenBy`, `ChangedOn` makes the
    // change count as news, and `IsListed` takes the conversation off the list.
    const cleared = { ClearedOn, ClearedGUID: GUID, ChangedOn: ClearedOn, IsListed: false };
    await Member.update(cleared, { Id: member.Id }, within);
    return { AnsweredOn: ClearedOn };
  }),
);
