// Starting, changing, leaving and deleting conversations.
import { detailOf } from '#app/chat/Chatting_MCS/details';
import { LocalConversationMessageStrRec } from '#app/chat/Chatting_MCS/records';
import {
  Conversation_Leave_Mobile,
  Wrapper_ConversationDelete,
  Wrapper_LocalConversationStartOrChange,
} from '#app/chat/Chatting_MCS/serverActions';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction } from '../core/database';
import { conversationFor } from './conversationRows';
import { changeGroup, leaveGroup, mustWorkIn, startGroup } from './groups';
import { belongsTo, placeIn } from './members';
import { localMessages, messagesSeenBy } from './messageRows';
import { asOfNow, moment } from './moments';
import { memberRows } from './syncRows';
import { Conversation, Member } from './tables';

serve(Wrapper_LocalConversationStartOrChange, signedIn, async (wish, { userId }) => {
  const chosen = new Set(wish.UserShortInfoList.map((user) => user.LocalUserId));
  chosen.delete(userId);
  const { id, messageGUID } = await startOrChange(userId, { ...wish, userIds: [...chosen] });
  return {
    ...(await conversationFor(userId, id)),
    LocalConversationUsers: await memberRows(userId, [id]),
    ...(messageGUID && { LocalConversationMessageStr: await lineFor(userId, id, messageGUID) }),
  };
});

type Wish = Parameters<typeof changeGroup>[2] & {
  LocalConversationId: number;
  ConversationTypeId: number;
  StoreId: number;
};
async function startOrChange(userId: number, wish: Wish): Promise<{ id: number; messageGUID: string }> {
  if (wish.LocalConversationId) return changeGroup(userId, wish.LocalConversationId, wish);
  if (wish.ConversationTypeId === ConversationType.group) return startGroup(userId, wish.StoreId, wish);
  if (wish.ConversationTypeId !== ConversationType.oneOnOne || wish.userIds.length !== 1)
    throw new Refusal('Kies één collega, of maak een groep.');
  return { id: await startOneOnOne(userId, wish.userIds[0], wish.StoreId), messageGUID: '' };
}

/** Two people have one conversation in a store, whoever starts it. It comes into their lists with the first message. */
export async function startOneOnOne(
  userId: number,
  otherId: number,
  StoreId: number,
  at?: DateTime,
): Promise<number> {
  await mustWorkIn(StoreId, [userId, otherId]);
  const pair = [userId, otherId].sort((a, b) => a - b);
  const Pair = pair.join('-');
  return transaction(async (within) => {
    const known = await Conversation.first(
      (q) => q.where('StoreId', '=', StoreId).where('Pair', '=', Pair),
      within,
    );
    if (known) return known.Id;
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

async function lineFor(userId: number, ConversationId: number, guid: string) {
  const { member } = await placeIn(ConversationId, userId);
  const seen = await asOfNow((within) => messagesSeenBy(member, { guids: [guid] }, within));
  const [line] = await localMessages(seen);
  return LocalConversationMessageStrRec({ ...line, ReplyMsgMessageTypeId: Number(line.ReplyMsgMessageType) });
}

serve(Conversation_Leave_Mobile, signedIn, async ({ ConversationId }, { userId }) => {
  const { member } = await placeIn(ConversationId, userId);
  // a second time changes nothing: the phone may have missed the answer
  if (belongsTo(member)) await leaveGroup(userId, ConversationId);
  const { LocalConversation, AnsweredOn } = await conversationFor(userId, ConversationId);
  return { ConversationRec: detailOf(LocalConversation), AnsweredOn };
});

serve(Wrapper_ConversationDelete, signedIn, async ({ ConversationId }, { userId }) => {
  const { member } = await placeIn(ConversationId, userId);
  return asOfNow(async (within) => {
    const ClearedOn = moment();
    await Member.update({ ClearedOn, ChangedOn: ClearedOn, IsListed: false }, { Id: member.Id }, within);
    return {};
  });
});
