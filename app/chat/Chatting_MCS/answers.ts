// Brings what the server answers into the local tables. Sends, pushes and syncs cross each other, so an answer may
// be older than what stands here already: no message, read mark or unread number may get lost by that.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime, Fields, Values } from '#app/platform';
import type { Table } from '#app/platform/store/sql/tables';
import { queryOver, transaction, type Within } from '#app/platform/store/store';
import { removeConversation } from './cleaning';
import type {
  LocalConversationMessageRec,
  LocalConversationMessageUserRec,
  LocalConversationRec,
  LocalConversationUserRec,
  LocalUserRec,
} from './records';
import {
  LocalConversation,
  LocalConversationMessage,
  LocalConversationMessageUser,
  LocalConversationUser,
  LocalUser,
} from './tables';
import { LocalUser_Validation } from './users';

interface Answer {
  /** The server's moment to which all of this belongs. */
  AnsweredOn: DateTime;
  conversations?: LocalConversationRec[];
  messages?: LocalConversationMessageRec[];
  /** The members of a conversation come all together. */
  members?: LocalConversationUserRec[];
  users?: LocalUserRec[];
  recipients?: LocalConversationMessageUserRec[];
  /** Messages whose read marks the call told the server; the answer holds their conversations. */
  told?: string[];
}

/** The newest answer about each conversation. Calls under way end with the app, and so may this. */
const latest = new Map<number, { AnsweredOn: DateTime; unread: number }>();
const latestMembers = new Map<number, DateTime>();

/** The conversation is gone from this phone, and only what the server says later brings it back. */
export const forgetConversation = (ConversationId: number, AnsweredOn: DateTime) =>
  void latest.set(ConversationId, { AnsweredOn, unread: 0 });

/** All or nothing. Writes only what differs, and answers which conversations are new here. */
export const storeAnswer = (answer: Answer): Promise<number[]> =>
  transaction(async (within) => {
    await markTold(answer.told ?? [], within);
    const newIds = await storeConversations(answer, within);
    await storeMessages(answer.messages, within);
    await storeMembers(answer, within);
    const users = answer.users?.filter((user) => LocalUser_Validation(user).Result);
    await writeChanged(LocalUser, users, within);
    await storeRecipients(answer.recipients, within);
    return newIds;
  });

/** Who has read a message once has read it. */
export const storeRecipients = (rows?: LocalConversationMessageUserRec[], within?: Within): Promise<void> =>
  within
    ? writeChanged(LocalConversationMessageUser, rows, within, (row, old) =>
        row.MessageStatusId < old.MessageStatusId ? old : row,
      )
    : transaction((own) => storeRecipients(rows, own));

/** The user neither belongs to it nor has it in the list: nothing of it stays here. */
export const isGone = ({ IsActive, IsUserPartOfConversation }: LocalConversationRec): boolean =>
  !IsActive && !IsUserPartOfConversation;

const markTold = (messageIds: string[], within: Within) =>
  queryOver({ LocalConversationMessage }, within)
    .updateTable('LocalConversationMessage')
    .set({ IsSynced: true })
    .where('Id', 'in', messageIds)
    .execute();

async function storeConversations(
  { conversations = [], AnsweredOn }: Answer,
  within: Within,
): Promise<number[]> {
  const ids = conversations.map((row) => row.Id);
  const held = byId(await LocalConversation.rows((q) => q.where('Id', 'in', ids), within));
  const readHere = await readHereOnly(ids, within);
  const wanted: LocalConversationRec[] = [];
  for (const row of conversations) {
    const isNews = (latest.get(row.Id)?.AnsweredOn ?? '') <= AnsweredOn;
    if (isNews) latest.set(row.Id, { AnsweredOn, unread: row.NumberOfUnreadMessages });
    if (isNews && isGone(row)) await removeConversation(row.Id, within);
    // a late answer changes only the number: its call may have told read marks
    const next = isNews ? row : held.get(row.Id);
    if (!next || isGone(next)) continue;
    const unread = latest.get(row.Id)!.unread - (readHere.get(row.Id) ?? 0);
    wanted.push({ ...next, NumberOfUnreadMessages: Math.max(0, unread) });
  }
  await writeChanged(LocalConversation, wanted, within);
  return wanted.map((row) => row.Id).filter((id) => !held.has(id));
}

/** How many messages were read here without the server knowing: its numbers still count them. */
async function readHereOnly(ids: number[], within: Within): Promise<Map<number, number>> {
  const rows = await queryOver({ LocalConversationMessage }, within)
    .selectFrom('LocalConversationMessage')
    .where('IsSynced', '=', false)
    .where('MessageStatusId', '=', MessageStatus.read)
    .where('ConversationId', 'in', ids)
    .groupBy('ConversationId')
    .select((eb) => ['ConversationId', eb.fn.countAll<number>().as('n')])
    .execute();
  return new Map(rows.map((row) => [row.ConversationId, row.n]));
}

/** Their conversations are stored already, unless they have gone meanwhile. */
async function storeMessages(messages: LocalConversationMessageRec[] = [], within: Within) {
  const ids = [...new Set(messages.map((message) => message.ConversationId))];
  const held = byId(await LocalConversation.rows((q) => q.where('Id', 'in', ids), within));
  const wanted = messages.filter((message) => held.has(message.ConversationId));
  await writeChanged(LocalConversationMessage, wanted, within, mergeMessage);
}

/** A message only goes forward: processing, sent, read, deleted. */
function mergeMessage(row: LocalConversationMessageRec, old: LocalConversationMessageRec) {
  const { processing, delete: deleted } = MessageStatus;
  const isBehind = row.MessageStatusId < old.MessageStatusId;
  // its text, or its file, is out of date too
  if (isBehind && (old.MessageStatusId === deleted || row.MessageStatusId === processing)) return old;
  const MessageStatusId = Math.max(row.MessageStatusId, old.MessageStatusId);
  return { ...row, MessageStatusId, IsSynced: old.IsSynced };
}

async function storeMembers({ members = [], AnsweredOn }: Answer, within: Within) {
  for (const id of new Set(members.map((member) => member.ConversationId))) {
    if ((latestMembers.get(id) ?? '') > AnsweredOn) continue;
    latestMembers.set(id, AnsweredOn);
    const now = members.filter((member) => member.ConversationId === id);
    const old = await LocalConversationUser.rows((q) => q.where('ConversationId', '=', id), within);
    for (const { Id } of old)
      if (!now.some((member) => member.Id === Id)) await LocalConversationUser.delete({ Id }, within);
    await writeChanged(LocalConversationUser, now, within);
  }
}

const idOf = (row: object) => (row as { Id: number | string }).Id;
const byId = <R extends object>(rows: R[]) => new Map(rows.map((row) => [idOf(row), row]));

/** Writes the rows that are new or other than what stands there. */
async function writeChanged<F extends Fields>(
  table: Table<string, F>,
  rows: Values<F>[] = [],
  within: Within,
  merge: (row: Values<F>, old: Values<F>) => Values<F> = (row) => row,
) {
  const atOnce = 5000; // a statement takes only so many parameters
  for (let at = 0; at < rows.length; at += atOnce) {
    const part = rows.slice(at, at + atOnce);
    const ids = part.map(idOf);
    const held = byId(await table.rows((q) => q.where('Id' as never, 'in', ids as never), within));
    const changed = part.flatMap((row) => {
      const old = held.get(idOf(row));
      const next = old ? merge(row, old) : row;
      return old && table.rec.equal(next, old) ? [] : [next];
    });
    await table.createOrUpdateAll(changed, within);
  }
}
