// Brings the phone's chat up to date after it was away. Whoever calls keeps the markers that tell which
// conversations have news; where the messages of each go on, the chat knows itself.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { caught, type DateTime, logError, trace } from '#app/platform';
import { queryOver } from '#app/platform/store/store';
import { forgetConversation, isGone, storeAnswer } from './answers';
import { fetchMissingMembers } from './members';
import { ConversationException } from './outcome';
import { bringMessages, bringMessagesSince, type OneConversation, partlyHere } from './pieces';
import { GetLocalConversationMessagesNotSynced, messagesReadHere } from './queries';
import * as server from './serverActions';
import { LocalConversation } from './tables';

interface Since {
  LastSynchronizationDateTime: DateTime;
  /** Else the server looks some minutes further back. */
  IsServerMoment?: boolean;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** Syncs answer no text: a failed one is logged and answers nothing, and the next one makes up for it. */
async function attempt<T>(source: string, steps: () => Promise<T>): Promise<T | undefined> {
  try {
    return await steps();
  } catch (failure) {
    const error = caught(failure);
    trace(source, error.name);
    logError(source, error);
  }
}
const succeeds = async (source: string, steps: () => Promise<unknown>): Promise<boolean> =>
  (await attempt(source, () => steps().then(() => true))) ?? false;

/** The server's moment from which the next sync goes on: phones' clocks are wrong. Undefined when it failed. */
type Synced = Promise<DateTime | undefined>;

/** What was read here meanwhile goes along with every sync of conversations. */
const readHere = async () => ({
  ConversationWithLocallyReadMessagesList: await GetLocalConversationMessagesNotSynced(),
  ReadMessageIds: await messagesReadHere(),
});

/** The conversations with news and their people; answers which ones those are, the latest first. */
async function syncMeta(since: Since) {
  const marks = await readHere();
  const answer = mustBeAccepted(
    await server.SyncChattingMeta_OneServerCall({ IsServerMoment: false, ...since, ...marks }),
    ConversationException,
  );
  await storeAnswer(answer, { told: marks.ReadMessageIds });
  const withNews = answer.LocalConversations.filter((row) => !isGone(row))
    .sort((a, b) => (a.LastMessageDateTime < b.LastMessageDateTime ? 1 : -1))
    .map((row) => row.Id);
  return { withNews, AnsweredOn: answer.AnsweredOn };
}

export const Sync_ChattingMetaWrapper_OneServerCall = (since: Since): Promise<boolean> =>
  succeeds('Sync_ChattingMetaWrapper_OneServerCall', () => syncMeta(since));

/**
 * Everything since a date-time: the meta sync, then the messages of the conversations that have news. First come the
 * newest ones of each, then what is left of a long past.
 */
export const SyncChat = (since: Since): Synced =>
  attempt('SyncChat', async () => {
    const { withNews, AnsweredOn } = await syncMeta(since);
    const { ApplicationId, DesktopApplicationId } = since;
    const waiting = [...new Set([...withNews, ...(await partlyHere())])];
    // some at a time: one by one takes long on a slow line, all at once holds up what the user does
    const next = async () => {
      for (let id = waiting.shift(); id; id = waiting.shift())
        if (await bringMessages({ ApplicationId, DesktopApplicationId, ConversationId: id }))
          waiting.push(id);
    };
    await Promise.all([next(), next(), next(), next()]);
    return AnsweredOn;
  });

/** All conversations of the user; the phone drops those that it held before and that are no longer among them. */
export async function SyncLocalConversations(since: Since) {
  const Result = await succeeds('SyncLocalConversations', async () => {
    const before = await queryOver({ LocalConversation })
      .selectFrom('LocalConversation')
      .select('Id')
      .execute();
    const marks = await readHere();
    const { LocalConversations, AnsweredOn } = await server.SyncConversations({
      IsServerMoment: false,
      ...since,
      ...marks,
    });
    await storeAnswer({ AnsweredOn, LocalConversations }, { told: marks.ReadMessageIds });
    const now = new Set(LocalConversations.map((row) => row.Id));
    for (const { Id } of before) if (!now.has(Id)) await forgetConversation(Id, AnsweredOn);
  });
  return { Result, IsUsingNoSQL: false };
}

/** The conversations with news since the date-time, in one call. */
export const SyncLocalConversations_FilterDateTime = (since: Since): Synced =>
  attempt('SyncLocalConversations_FilterDateTime', async () => {
    const marks = await readHere();
    const answer = await server.SyncConversations_FilterDateTime({
      IsServerMoment: false,
      ...since,
      ...marks,
    });
    await storeAnswer(answer, { told: marks.ReadMessageIds });
    return answer.AnsweredOn;
  });

/**
 * With `DetermineLastSynchronizationDateTime` it brings what is missing here, whatever came in between; of very much
 * only the newest.
 */
export const SyncLocalConversationMessages_ByConversationId = ({
  DetermineLastSynchronizationDateTime,
  LastSynchronizationDateTime,
  ...conversation
}: OneConversation & Since & { DetermineLastSynchronizationDateTime: boolean }): Promise<boolean> =>
  succeeds('SyncLocalConversationMessages_ByConversationId', async () => {
    await (DetermineLastSynchronizationDateTime
      ? bringMessages(conversation)
      : bringMessagesSince(conversation, LastSynchronizationDateTime));
    await fetchMissingMembers(conversation.ConversationId);
  });

/** The members of one conversation, when they have changed since the date-time. */
export const SyncLocalConversationUsers_ByConversationId = (conversation: {
  ConversationId: number;
  LastSynchronizationDateTime: DateTime;
}): Promise<boolean> =>
  succeeds('SyncLocalConversationUsers_ByConversationId', async () =>
    storeAnswer(await server.SyncConversationUsers_ByConversationId(conversation)),
  );
