// Brings the phone's chat up to date after it was away. The markers belong to whoever calls.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import {
  caught,
  currentUserId,
  type DateTime,
  isNullDateTime,
  logError,
  nullDateTime,
  trace,
} from '#app/platform';
import { queryOver } from '#app/platform/store/store';
import { isGone, storeAnswer, storeRecipients } from './answers';
import { LocalConversation_Delete } from './conversations';
import { accept, ConversationException } from './outcome';
import { GetLocalConversationMessagesNotSynced, messagesReadHere } from './queries';
import type { LocalConversationMessageRec } from './records';
import * as server from './serverActions';
import { MessageType } from './staticLists';
import { LocalConversation, LocalConversationMessage, LocalConversationMessageUser } from './tables';

interface Since {
  LastSynchronizationDateTime: DateTime;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** Syncs answer no text: a failed one is logged, and the next one makes up for it. */
async function succeeds(source: string, steps: () => Promise<unknown>): Promise<boolean> {
  try {
    await steps();
    return true;
  } catch (failure) {
    const error = caught(failure);
    trace(source, error.name);
    logError(source, error);
    return false;
  }
}

/** What was read here meanwhile goes along with every sync of conversations. */
const readHere = async () => ({
  ConversationWithLocallyReadMessagesList: await GetLocalConversationMessagesNotSynced(),
  ReadMessageIds: await messagesReadHere(),
});

/** The conversations with news, their people, and who has read the user's messages; answers those conversations. */
async function syncMeta(since: Since): Promise<number[]> {
  const marks = await readHere();
  const answer = accept(
    await server.SyncChattingMeta_OneServerCall({ ...since, ...marks }),
    ConversationException,
  );
  await storeAnswer({
    AnsweredOn: answer.AnsweredOn,
    conversations: answer.LocalConversations,
    members: answer.LocalConversationUsers,
    users: answer.LocalUsers,
    recipients: answer.LocalConversationMessageUsers,
    told: marks.ReadMessageIds,
  });
  return answer.LocalConversations.filter((row) => !isGone(row)).map((row) => row.Id);
}

export const Sync_ChattingMetaWrapper_OneServerCall = (since: Since): Promise<boolean> =>
  succeeds('Sync_ChattingMetaWrapper_OneServerCall', () => syncMeta(since));

/** Everything since a date-time: the meta sync, then the messages of the conversations that have news. */
export const SyncChat = (since: Since): Promise<boolean> =>
  succeeds('SyncChat', async () => {
    const conversationIds = await syncMeta(since);
    // some at a time: one by one takes long on a slow line, all at once holds up what the user does
    const next = async () => {
      for (let id = conversationIds.pop(); id; id = conversationIds.pop())
        await syncMessages(
          { ...since, ConversationId: id },
          !isNullDateTime(since.LastSynchronizationDateTime),
        );
    };
    await Promise.all([next(), next(), next(), next()]);
  });

/** All conversations of the user; the phone drops those that it held before and that are no longer among them. */
export async function SyncLocalConversations(since: Since) {
  const Result = await succeeds('SyncLocalConversations', async () => {
    const before = await queryOver({ LocalConversation })
      .selectFrom('LocalConversation')
      .select('Id')
      .execute();
    const marks = await readHere();
    const { LocalConversations, AnsweredOn } = await server.SyncConversations({ ...since, ...marks });
    await storeAnswer({ AnsweredOn, conversations: LocalConversations, told: marks.ReadMessageIds });
    const now = new Set(LocalConversations.map((row) => row.Id));
    for (const { Id } of before)
      if (!now.has(Id)) accept(await LocalConversation_Delete(Id), ConversationException);
  });
  return { Result, IsUsingNoSQL: false };
}

/** The conversations with news since the date-time, in one call. */
export const SyncLocalConversations_FilterDateTime = (since: Since): Promise<boolean> =>
  succeeds('SyncLocalConversations_FilterDateTime', async () => {
    const marks = await readHere();
    const answer = await server.SyncConversations_FilterDateTime({ ...since, ...marks });
    const { AnsweredOn, LocalConversations: conversations } = answer;
    await storeAnswer({ AnsweredOn, conversations, told: marks.ReadMessageIds });
  });

interface OneConversation extends Since {
  ConversationId: number;
  MonitoringGUID?: string;
  FlowType?: number;
}

/** With `DetermineLastSynchronizationDateTime` it begins at the newest message that the phone holds. */
export const SyncLocalConversationMessages_ByConversationId = ({
  DetermineLastSynchronizationDateTime,
  ...conversation
}: OneConversation & { DetermineLastSynchronizationDateTime: boolean }): Promise<boolean> =>
  succeeds('SyncLocalConversationMessages_ByConversationId', async () => {
    const LastSynchronizationDateTime = DetermineLastSynchronizationDateTime
      ? await newestHeld(conversation.ConversationId)
      : conversation.LastSynchronizationDateTime;
    // somebody who asks for everything has the recipients from the meta sync
    const isWhole = !DetermineLastSynchronizationDateTime && isNullDateTime(LastSynchronizationDateTime);
    await syncMessages({ ...conversation, LastSynchronizationDateTime }, !isWhole);
  });

const newestHeld = async (ConversationId: number): Promise<DateTime> =>
  (
    await LocalConversationMessage.first((q) =>
      q.where('ConversationId', '=', ConversationId).orderBy('CreatedOn', 'desc'),
    )
  )?.CreatedOn ?? nullDateTime;

async function syncMessages(
  { MonitoringGUID = '', FlowType = 0, ...conversation }: OneConversation,
  withRecipients: boolean,
) {
  const answer = await server.SyncConversationMessages({ ...conversation, MonitoringGUID, FlowType });
  await storeAnswer({
    AnsweredOn: answer.AnsweredOn,
    conversations: answer.LocalConversationList,
    messages: answer.LocalConversationMessages,
  });
  if (withRecipients) await fetchRecipients(answer.LocalConversationMessages);
}

/** Who got the user's own messages that are new here, such as one that was just sent. */
async function fetchRecipients(messages: LocalConversationMessageRec[]) {
  const own = messages
    .filter(
      ({ CreatedBy, MessageTypeId }) =>
        CreatedBy === currentUserId() && MessageTypeId !== MessageType.automatic,
    )
    .filter(
      ({ MessageStatusId }) =>
        MessageStatusId === MessageStatus.sent || MessageStatusId === MessageStatus.read,
    )
    .map((message) => message.Id);
  const known = await queryOver({ LocalConversationMessageUser })
    .selectFrom('LocalConversationMessageUser')
    .where('LocalConversationMessageId', 'in', own)
    .select('LocalConversationMessageId as Id')
    .distinct()
    .execute();
  const held = new Set(known.map((row) => row.Id));
  for (const ConversationMessageId of own.filter((id) => !held.has(id))) {
    const { LocalConversationMessageUserList } = await server.ConversationMessageUser_GetAllByMessageId({
      ConversationMessageId,
    });
    await storeRecipients(LocalConversationMessageUserList);
  }
}

/** The members of one conversation, when they have changed since the date-time. */
export const SyncLocalConversationUsers_ByConversationId = (
  conversation: Pick<OneConversation, 'ConversationId' | 'LastSynchronizationDateTime'>,
): Promise<boolean> =>
  succeeds('SyncLocalConversationUsers_ByConversationId', async () => {
    const { AnsweredOn, LocalConversationUsers } =
      await server.SyncConversationUsers_ByConversationId(conversation);
    await storeAnswer({ AnsweredOn, members: LocalConversationUsers });
  });
