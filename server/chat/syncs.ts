// What phones ask after they were away, and what a push only names.
import type { LocalConversationIdentifierDateTimeRecord } from '#app/chat/Chatting_MCS/records';
import {
  ProcessNotification_DeleteMessage,
  ProcessNotification_GroupChannelUpdated,
  ProcessNotification_MessageReceived,
  ProcessNotification_NewMessage,
  SyncChattingMeta_OneServerCall,
  SyncConversationMessages,
  SyncConversations,
  SyncConversations_FilterDateTime,
  SyncConversationUsers_ByConversationId,
} from '#app/chat/Chatting_MCS/serverActions';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { serve, signedIn } from '../core/actions';
import { localConversations, seenBy } from './conversationRows';
import { belongsTo, placeIn } from './members';
import { asOfNow, reachBack } from './moments';
import { markRead } from './reading';
import { standingFor } from './standing';
import { memberRows, personRowsIn } from './syncRows';
import { Message } from './tables';
import { messageFor } from './writing';

/**
 * What a phone tells about itself when it asks for conversations: how far it had come, and what
 * was read on it in the meantime.
 */
interface Since {
  LastSynchronizationDateTime: DateTime;
  ConversationWithLocallyReadMessagesList: LocalConversationIdentifierDateTimeRecord[];
  ReadMessageIds: string[];
}

/** Where the phone has read marks of its own, it needs the unread numbers anew. */
const readThere = (wish: Since) =>
  wish.ConversationWithLocallyReadMessagesList.map((one) => one.ConversationId);

/** Without a date-time: all that the phone should hold. */
async function conversationsSince(userId: number, wish: Since, since?: DateTime) {
  // The marks are written before anything is read, so that the answer below is taken from a state
  // that already has them.
  await markRead(userId, wish.ReadMessageIds);
  const { seen, AnsweredOn } = await asOfNow(async (within) => ({
    seen: await seenBy(userId, { since, ids: since ? readThere(wish) : [] }, within),
  }));
  // Only the full answer is filtered: a conversation that the user neither belongs to nor has in
  // the list is left out. An answer since a moment keeps it, because a phone that still holds it
  // has to get its changed state.
  const wanted = since ? seen : seen.filter(({ member }) => belongsTo(member) || member.IsListed);
  return { LocalConversations: await localConversations(wanted), AnsweredOn };
}

serve(SyncConversations, signedIn, (wish, { userId }) => conversationsSince(userId, wish));
serve(SyncConversations_FilterDateTime, signedIn, (wish, { userId }) =>
  conversationsSince(userId, wish, reachBack(wish.LastSynchronizationDateTime, wish.IsServerMoment)),
);

serve(SyncChattingMeta_OneServerCall, signedIn, async (wish, { userId }) => {
  const since = reachBack(wish.LastSynchronizationDateTime, wish.IsServerMoment);
  await markRead(userId, wish.ReadMessageIds);
  // Conversations and members are read with the same `within`, so the member lists fit the
  // conversations beside them. With `since` at 10:00, a conversation whose members changed at
  // 10:05 has its whole member list sent; one with both moments before 10:00 comes without members
  // and is missing from `MembersOf`.
  const { seen, MembersOf, members, AnsweredOn } = await asOfNow(async (within) => {
    const seen = await seenBy(userId, { since, ids: readThere(wish) }, within);
    // a phone on which the conversation was deleted has lost its members with it
    const MembersOf = seen
      .filter(({ member, conversation }) => conversation.MembersChangedOn > since || member.ClearedOn > since)
      .map(({ conversation }) => conversation.Id);
    return { seen, MembersOf, members: await memberRows(userId, MembersOf, within) };
  });
  // `LocalUsers` covers the same conversations as `MembersOf`, but holds more people than
  // `LocalConversationUsers`: those who have left are among them, since their messages still need
  // a name.
  return {
    LocalConversations: await localConversations(seen),
    MembersOf,
    LocalConversationUsers: members,
    LocalUsers: await personRowsIn(userId, MembersOf),
    AnsweredOn,
  };
});

serve(SyncConversationMessages, signedIn, async (wish, { userId }) => {
  const since = reachBack(wish.LastSynchronizationDateTime, wish.IsServerMoment);
  const newest = { from: wish.NewestFrom, until: wish.NewestUntil };
  // `standingFor` adapts this to the member: for somebody who joined after `since` it starts from
  // the null date instead. A phone without a newest range sends the null date in `NewestFrom`, and
  // then no range is passed on at all.
  const standing = await standingFor(userId, wish.ConversationId, {
    since,
    limit: wish.MaxRecords,
    newest: wish.NewestFrom > nullDateTime ? newest : undefined,
  });
  return { ...standing, LocalConversationList: [standing.LocalConversation] };
});

serve(SyncConversationUsers_ByConversationId, signedIn, async (wish, { userId }) => {
  // The place is looked up first, because whether members are needed depends on
  // `MembersChangedOn`. If they changed at 12:00 and the phone's moment reaches back to 11:00, the
  // whole list goes along; if it reaches back to 13:00, `MembersOf` and the list stay empty.
  const { conversation } = await placeIn(wish.ConversationId, userId);
  const withMembers = conversation.MembersChangedOn > reachBack(wish.LastSynchronizationDateTime);
  return standingFor(userId, conversation.Id, { withMembers });
});

/**
 * Takes what `messageFor` found, so a message that the user may not see has been refused before
 * this runs. Asking by one GUID makes the first message of the answer the one that was meant.
 */
async function withConversation({ message, member }: Awaited<ReturnType<typeof messageFor>>) {
  const standing = await standingFor(member.UserId, message.ConversationId, { guids: [message.GUID] });
  return {
    LocalConversationRec: standing.LocalConversation,
    LocalConversationMessageRec: standing.LocalConversationMessages[0],
    AnsweredOn: standing.AnsweredOn,
  };
}
/**
 * The GUID of the newest message before this one, or an empty text if there is none. It passes
 * over what was written before the user deleted the conversation, and over messages of others that
 * still wait for their file. If A is sent, B of somebody else is `processing` and C is asked
 * about, the answer is A; the writer of B gets B.
 */
async function guidBefore({ message, member }: Awaited<ReturnType<typeof messageFor>>): Promise<string> {
  const { processing } = MessageStatus;
  const previous = await Message.first((q) =>
    q
      .where('ConversationId', '=', message.ConversationId)
      .where('CreatedOn', '<', message.CreatedOn)
      .where('CreatedOn', '>', member.ClearedOn)
      .where((eb) => eb.or([eb('MessageStatusId', '<>', processing), eb('CreatedBy', '=', member.UserId)]))
      .orderBy('CreatedOn', 'desc'),
  );
  return previous?.GUID ?? '';
}
serve(ProcessNotification_NewMessage, signedIn, async ({ LocalConversationMessageId }, { userId }) => {
  // One lookup serves both halves of the answer, and its refusal comes before either of them is
  // read.
  const found = await messageFor(userId, LocalConversationMessageId);
  return { ...(await withConversation(found)), PreviousMessageId: await guidBefore(found) };
});
serve(ProcessNotification_DeleteMessage, signedIn, async ({ ConversationMessageId }, { userId }) =>
  withConversation(await messageFor(userId, ConversationMessageId)),
);

serve(ProcessNotification_MessageReceived, signedIn, (wish, { userId }) =>
  standingFor(userId, wish.LocalConversationId, {
    readBy: { UserId: wish.UserId, from: wish.DateTime_From },
  }),
);

serve(ProcessNotification_GroupChannelUpdated, signedIn, async (wish, { userId }) => {
  // Joined first and then split, so a comma within either field separates as well: "a,b" and "c"
  // give three GUIDs. Whatever follows the third is dropped, which keeps the question small
  // whatever the phone sends.
  const lines = `${wish.ConversationMessageId_UsersAdded},${wish.ConversationMessageId_UsersRemoved}`;
  const guids = lines.split(',', 3);
  // Members are sent without comparing moments, as the push itself says that the group changed.
  // The people include those just removed, whom the member list no longer names.
  return {
    ...(await standingFor(userId, wish.LocalConversationId, { guids, withMembers: true })),
    LocalUsers: await personRowsIn(userId, [wish.LocalConversationId]),
  };
});
