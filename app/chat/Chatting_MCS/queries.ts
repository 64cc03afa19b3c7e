// What the chat's actions read from its tables.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId } from '#app/platform';
import { refersTo } from '#app/platform/store/sql/tables';
import { joined, queryOver, type Within } from '#app/platform/store/store';
import type { LocalConversationIdentifierDateTimeRecord } from './records';
import {
  LocalConversation,
  LocalConversationMessage,
  LocalConversationMessageUser,
  LocalConversationUser,
  LocalUser,
} from './tables';

/**
 * Reads the chat's local tables and changes nothing. The lookups by id or conversation take an
 * optional `within`, so that they can run inside a caller's transaction. The functions about read
 * marks go without it and turn on two columns: `IsSynced` is false while the server does not know
 * of a mark, and `MessageStatusId` tells how far a message is. Those that return ids build on
 * `messageIds`, which fixes table and column and leaves the conditions to them.
 */
export const GetLocalUserById = (UserId: number, within?: Within) =>
  LocalUser.first((q) => q.where(refersTo('Id', UserId)), within);

export const GetLocalConversationById = (ConversationId: number, within?: Within) =>
  LocalConversation.first((q) => q.where(refersTo('Id', ConversationId)), within);

export const GetLocalConversationMessageById = (MessageId: string, within?: Within) =>
  LocalConversationMessage.first((q) => q.where(refersTo('Id', MessageId)), within);

export const GetLocalConversationMessagesByConversationId = (ConversationId: number, within?: Within) =>
  LocalConversationMessage.rows((q) => q.where(refersTo('ConversationId', ConversationId)), within);

export const GetLocalConversationUsersByConversationId = (ConversationId: number, within?: Within) =>
  LocalConversationUser.rows((q) => q.where(refersTo('ConversationId', ConversationId)), within);

/** What a member got of the signed-in user's messages in a conversation. */
export const GetLocalConversationMessageUsersByLocalUserId = (
  {
    CurrentUserId,
    ConversationId,
    UserId,
  }: { CurrentUserId: number; ConversationId: number; UserId: number },
  within?: Within,
) =>
  joined(
    { LocalConversationMessageUser, LocalConversationMessage },
    (db) =>
      db
        .selectFrom('LocalConversationMessageUser')
        .innerJoin(
          'LocalConversationMessage',
          'LocalConversationMessage.Id',
          'LocalConversationMessageUser.LocalConversationMessageId',
        )
        .where('LocalConversationMessage.ConversationId', '=', ConversationId)
        .where('LocalConversationMessage.CreatedBy', '=', CurrentUserId)
        .where('LocalConversationMessageUser.LocalUserId', '=', UserId),
    within,
  );

/** Per conversation the newest message that was read here without the server knowing. */
export async function GetLocalConversationMessagesNotSynced(): Promise<
  LocalConversationIdentifierDateTimeRecord[]
> {
  // Rows of the same conversation fold into one that carries their latest `CreatedOn`: unsynced
  // messages of 10:00 and 10:05 in conversation 7 give one row with 7 and 10:05. A conversation
  // without such messages gives no row.
  const rows = await queryOver({ LocalConversationMessage })
    .selectFrom('LocalConversationMessage')
    .where('IsSynced', '=', false)
    .groupBy('ConversationId')
    .select((eb) => ['ConversationId', eb.fn.max('CreatedOn').as('CreatedOnMax')])
    .execute();
  // The column may be null while the record wants a number, so a null becomes 0.
  return rows.map((row) => ({ ...row, ConversationId: row.ConversationId ?? 0 }));
}

const messageIds = () =>
  queryOver({ LocalConversationMessage }).selectFrom('LocalConversationMessage').select('Id');
/** The server takes no more in one call. */
const mostToTell = 15_000;

/** The messages that were read here without the server knowing. */
export async function messagesReadHere(): Promise<string[]> {
  const rows = await messageIds().where('IsSynced', '=', false).limit(mostToTell).execute();
  return rows.map((row) => row.Id);
}

/** Those of one conversation, and with them the ones that are read now. */
export async function messagesToTell(ConversationId: number): Promise<string[]> {
  const here = messageIds().where('ConversationId', '=', ConversationId);
  // This leaves `here` as it was, since `where` on a Kysely builder returns a new one; both halves
  // of the union can start from it.
  const unread = here
    .where('MessageStatusId', '=', MessageStatus.sent)
    .where('CreatedBy', '<>', currentUserId());
  // The union gives an id once even if both halves hold it, and the limit counts the combined
  // rows. With both halves the result does not depend on whether `markHere` in reading.ts has run:
  // before it a message is found as sent by someone else, after it as unsynced.
  const rows = await here.where('IsSynced', '=', false).union(unread).limit(mostToTell).execute();
  return rows.map((row) => row.Id);
}

/** Those of these messages that are here, with their files. */
export async function arrivedAmong(ids: string[]): Promise<Set<string>> {
  // An id that is not in the table, or whose message is still processing, is left out of the set.
  const rows = await messageIds()
    .where('Id', 'in', ids)
    .where('MessageStatusId', '<>', MessageStatus.processing)
    .execute();
  return new Set(rows.map((row) => row.Id));
}
