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
import { type DateTime, nullDateTime } from '#app/platform';
import { serve, signedIn } from '../core/actions';
import { queryOver } from '../core/database';
import { localConversations, seenBy } from './conversationRows';
import { belongsTo, placeIn } from './members';
import { localMessages, messagesSeenBy, recipientRows } from './messageRows';
import { asOfNow, reachBack } from './moments';
import { markRead } from './reading';
import { memberRows, personRowsIn } from './syncRows';
import { Recipient } from './tables';
import { messageFor } from './writing';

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
  await markRead(userId, wish.ReadMessageIds);
  const { seen, AnsweredOn } = await asOfNow(async (within) => ({
    seen: await seenBy(userId, { since, ids: since ? readThere(wish) : [] }, within),
  }));
  const wanted = since ? seen : seen.filter(({ member }) => belongsTo(member) || member.IsListed);
  return { LocalConversations: await localConversations(wanted), AnsweredOn };
}

serve(SyncConversations, signedIn, (wish, { userId }) => conversationsSince(userId, wish));
serve(SyncConversations_FilterDateTime, signedIn, (wish, { userId }) =>
  conversationsSince(userId, wish, reachBack(wish.LastSynchronizationDateTime)),
);

serve(SyncChattingMeta_OneServerCall, signedIn, async (wish, { userId }) => {
  const since = reachBack(wish.LastSynchronizationDateTime);
  await markRead(userId, wish.ReadMessageIds);
  const { seen, regrouped, members, recipients, AnsweredOn } = await asOfNow(async (within) => {
    const seen = await seenBy(userId, { since, ids: readThere(wish) }, within);
    // the members of a conversation come all or not at all
    const regrouped = seen
      .filter(({ member, conversation }) => conversation.MembersChangedOn > since || member.JoinedOn > since)
      .map(({ conversation }) => conversation.Id);
    const members = await memberRows(userId, regrouped, within);
    return { seen, regrouped, members, recipients: await recipientRows({ SenderId: userId, since }, within) };
  });
  return {
    LocalConversations: await localConversations(seen),
    LocalConversationUsers: members,
    LocalUsers: await personRowsIn(userId, regrouped),
    LocalConversationMessageUsers: recipients,
    AnsweredOn,
  };
});

serve(SyncConversationMessages, signedIn, async (wish, { userId }) => {
  const { member } = await placeIn(wish.ConversationId, userId);
  const since = reachBack(wish.LastSynchronizationDateTime);
  const { messages, seen, AnsweredOn } = await asOfNow(async (within) => ({
    // to somebody who has just come in, everything is new
    messages: await messagesSeenBy(member, { since: member.JoinedOn > since ? nullDateTime : since }, within),
    seen: await seenBy(userId, { ids: [wish.ConversationId] }, within),
  }));
  return {
    LocalConversationMessages: await localMessages(messages),
    LocalConversationList: await localConversations(seen),
    AnsweredOn,
  };
});

serve(SyncConversationUsers_ByConversationId, signedIn, async (wish, { userId }) => {
  const { conversation } = await placeIn(wish.ConversationId, userId);
  const isNews = conversation.MembersChangedOn > reachBack(wish.LastSynchronizationDateTime);
  return asOfNow(async (within) => ({
    LocalConversationUsers: isNews ? await memberRows(userId, [conversation.Id], within) : [],
  }));
});

async function messageWithConversation(userId: number, guid: string) {
  const { member } = await messageFor(userId, guid);
  const { messages, seen, AnsweredOn } = await asOfNow(async (within) => ({
    messages: await messagesSeenBy(member, { guids: [guid] }, within),
    seen: await seenBy(userId, { ids: [member.ConversationId] }, within),
  }));
  return {
    LocalConversationRec: (await localConversations(seen))[0],
    LocalConversationMessageRec: (await localMessages(messages))[0],
    AnsweredOn,
  };
}
serve(ProcessNotification_NewMessage, signedIn, ({ LocalConversationMessageId }, { userId }) =>
  messageWithConversation(userId, LocalConversationMessageId),
);
serve(ProcessNotification_DeleteMessage, signedIn, ({ ConversationMessageId }, { userId }) =>
  messageWithConversation(userId, ConversationMessageId),
);

serve(ProcessNotification_MessageReceived, signedIn, async (wish, { userId }) => {
  await placeIn(wish.LocalConversationId, userId);
  const read = await queryOver({ Recipient })
    .selectFrom('ConversationMessageUser')
    .where('SenderId', '=', userId)
    .where('ChangedOn', '>=', wish.DateTime_From)
    .where('ConversationId', '=', wish.LocalConversationId)
    .where('UserId', '=', wish.UserId)
    .select('MessageId')
    .execute();
  const messageIds = read.map((row) => row.MessageId);
  return { LocalConversationMessageUsers: await recipientRows({ messageIds }) };
});

serve(ProcessNotification_GroupChannelUpdated, signedIn, async (wish, { userId }) => {
  const { member } = await placeIn(wish.LocalConversationId, userId);
  const ids = [wish.LocalConversationId];
  const guids = [wish.ConversationMessageId_UsersAdded, wish.ConversationMessageId_UsersRemoved];
  const { messages, seen, members, AnsweredOn } = await asOfNow(async (within) => ({
    messages: await messagesSeenBy(member, { guids: guids.filter(Boolean) }, within),
    seen: await seenBy(userId, { ids }, within),
    members: await memberRows(userId, ids, within),
  }));
  return {
    LocalConversationRec: (await localConversations(seen))[0],
    LocalConversationMessages: await localMessages(messages),
    LocalConversationUsers: members,
    LocalUsers: await personRowsIn(userId, ids),
    AnsweredOn,
  };
});
