// Brings what the server answers into the local tables. Sends, pushes and syncs cross each other, so an answer may
// be older than what stands here already: no message, read mark or unread number may get lost by that.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { queryOver, transaction, type Within } from '#app/platform/store/store';
import { tellArrival } from './arrivals';
import { writeChanged } from './changedRows';
import { removeConversation, removeMessages } from './cleaning';
import { storeMessages } from './messageAnswers';
import type {
  LocalConversationMarkerRec,
  LocalConversationMessageRec,
  LocalConversationMessageUserRec,
  LocalConversationRec,
  LocalConversationUserRec,
  LocalUserRec,
} from './records';
import {
  LocalConversation,
  LocalConversationMarker,
  LocalConversationMessage,
  LocalConversationUser,
  LocalUser,
} from './tables';
import { LocalUser_Validation } from './users';

/** In the server actions' own words. Messages and members come with the rows of their conversations. */
interface Answer {
  /** The server's moment to which all of this belongs. */
  AnsweredOn: DateTime;
  LocalConversation?: LocalConversationRec;
  LocalConversations?: LocalConversationRec[];
  LocalConversationMessages?: LocalConversationMessageRec[];
  LocalConversationMessageUsers?: LocalConversationMessageUserRec[];
  /** The conversations whose members are all here. */
  MembersOf?: number[];
  LocalConversationUsers?: LocalConversationUserRec[];
  LocalUsers?: LocalUserRec[];
  /** Older messages than this one are left out; none are without it. */
  NewestFrom?: DateTime;
}
/** What only the caller knows of its call. */
interface Call {
  /** Messages whose read marks it told the server; the answer holds their conversations. */
  told?: string[];
  /** It asked for all messages of a conversation that were missing here, by this marker. */
  marker?: LocalConversationMarkerRec;
}

/** The newest answer about each conversation. Calls under way end with the app, and so may this. */
const latest = new Map<number, { AnsweredOn: DateTime; unread: number }>();
const latestMembers = new Map<number, DateTime>();
const isNews = (id: number, AnsweredOn: DateTime) => (latest.get(id)?.AnsweredOn ?? '') <= AnsweredOn;

/** The conversation was gone at that moment: it leaves this phone, unless something later is known of it. */
export const forgetConversation = (ConversationId: number, AnsweredOn: DateTime): Promise<void> =>
  transaction(async (within) => {
    if (!isNews(ConversationId, AnsweredOn)) return;
    latest.set(ConversationId, { AnsweredOn, unread: 0 });
    await removeConversation(ConversationId, within);
  });

/** All or nothing; writes only what differs. */
export function storeAnswer(answer: Answer, call: Call = {}): Promise<void> {
  const stored = writeAnswer(answer, call);
  if (answer.LocalConversationMessages?.length) tellArrival(answer.LocalConversationMessages);
  return stored;
}

const writeAnswer = (answer: Answer, { told = [], marker }: Call) =>
  transaction(async (within) => {
    if (told.length) await markTold(told, within);
    const here = await storeConversations(answer, within);
    const messages = (answer.LocalConversationMessages ?? []).filter(({ ConversationId, CreatedOn }) => {
      const conversation = here.get(ConversationId);
      return conversation && CreatedOn > conversation.ClearedOn;
    });
    await storeMessages(messages, answer.LocalConversationMessageUsers ?? [], within);
    await storeMembers(answer, within);
    const users = (answer.LocalUsers ?? []).filter((user) => LocalUser_Validation(user).Result);
    await writeChanged(LocalUser, users, within);
    if (!marker) return;
    const next = markerAfter(answer, marker);
    // without news an earlier moment serves as well; but where pieces are to come, the next one must begin elsewhere
    const isWhole = next.NewestFrom === nullDateTime && marker.NewestFrom === nullDateTime;
    if (messages.length > 0 || !isWhole)
      for (const Id of here.keys()) await LocalConversationMarker.createOrUpdate({ ...next, Id }, within);
  });

const markerAfter = (
  { AnsweredOn, NewestFrom = nullDateTime }: Answer,
  { CompleteUntil }: LocalConversationMarkerRec,
) =>
  NewestFrom > nullDateTime
    ? { CompleteUntil, NewestFrom, NewestUntil: AnsweredOn }
    : { CompleteUntil: AnsweredOn, NewestFrom: nullDateTime, NewestUntil: nullDateTime };

/** The user neither belongs to it nor has it in the list: nothing of it stays here. */
export const isGone = ({ IsActive, IsUserPartOfConversation }: LocalConversationRec): boolean =>
  !IsActive && !IsUserPartOfConversation;

const markTold = (messageIds: string[], within: Within) =>
  queryOver({ LocalConversationMessage }, within)
    .updateTable('LocalConversationMessage')
    .set({ IsSynced: true })
    .where('Id', 'in', messageIds)
    .execute();

/** Answers those of them that are on this phone afterwards. */
async function storeConversations({ AnsweredOn, ...answer }: Answer, within: Within) {
  const rows = answer.LocalConversation ? [answer.LocalConversation] : (answer.LocalConversations ?? []);
  const ids = rows.map((row) => row.Id);
  const [found, readHere] = await Promise.all([
    LocalConversation.rows((q) => q.where('Id', 'in', ids), within),
    readHereOnly(ids, deletedIn(answer), within),
  ]);
  const held = new Map(found.map((row) => [row.Id, row]));
  const here = new Map<number, LocalConversationRec>();
  const changed: LocalConversationRec[] = [];
  for (const row of rows) {
    const old = held.get(row.Id);
    const counts = isNews(row.Id, AnsweredOn);
    if (counts) {
      latest.set(row.Id, { AnsweredOn, unread: row.NumberOfUnreadMessages });
      if (old && isGone(row)) await removeConversation(row.Id, within);
      else if (old && row.ClearedOn > old.ClearedOn) await removeMessages(row.Id, within, row.ClearedOn);
    }
    // a late answer changes only the number: its call may have told read marks
    const newest = counts ? row : old;
    if (!newest || isGone(newest)) continue;
    const unread = latest.get(row.Id)!.unread - (readHere.get(row.Id) ?? 0);
    const next = { ...newest, NumberOfUnreadMessages: Math.max(0, unread) };
    here.set(row.Id, next);
    if (!old || !LocalConversation.rec.equal(next, old)) changed.push(next);
  }
  await LocalConversation.createOrUpdateAll(changed, within);
  return here;
}

const deletedIn = ({ LocalConversationMessages = [] }: Partial<Answer>): string[] =>
  LocalConversationMessages.filter((row) => row.MessageStatusId === MessageStatus.delete).map(
    (row) => row.Id,
  );

/** How many messages were read here without the server knowing: its numbers still count them, but no deleted ones. */
async function readHereOnly(ids: number[], deleted: string[], within: Within): Promise<Map<number, number>> {
  const rows = await queryOver({ LocalConversationMessage }, within)
    .selectFrom('LocalConversationMessage')
    .where('IsSynced', '=', false)
    .where('MessageStatusId', '=', MessageStatus.read)
    .where('ConversationId', 'in', ids)
    .where('Id', 'not in', deleted)
    .groupBy('ConversationId')
    .select((eb) => ['ConversationId', eb.fn.countAll<number>().as('n')])
    .execute();
  return new Map(rows.map((row) => [row.ConversationId, row.n]));
}

/** Of all conversations together: a new phone gets hundreds at once. */
async function storeMembers(
  { MembersOf = [], LocalConversationUsers = [], AnsweredOn }: Answer,
  within: Within,
) {
  const asked = MembersOf.filter((id) => (latestMembers.get(id) ?? '') <= AnsweredOn);
  if (asked.length === 0) return;
  const [here, old] = await Promise.all([
    LocalConversation.rows((q) => q.where('Id', 'in', asked), within),
    LocalConversationUser.rows((q) => q.where('ConversationId', 'in', asked), within),
  ]);
  const ids = new Set(here.map((row) => row.Id));
  for (const id of ids) latestMembers.set(id, AnsweredOn);
  const now = LocalConversationUsers.filter((member) => ids.has(member.ConversationId));
  const staying = new Set(now.map((member) => member.Id));
  for (const { Id, ConversationId } of old)
    if (ids.has(ConversationId) && !staying.has(Id)) await LocalConversationUser.delete({ Id }, within);
  await writeChanged(LocalConversationUser, now, within);
}
