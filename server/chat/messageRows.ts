// Messages as a member's phone keeps them, and who has read them.
import {
  LocalConversationMessageRec,
  type LocalConversationMessageUserRec,
} from '#app/chat/Chatting_MCS/records';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { CONST_GetRemoveMesage } from '#app/chat/Chatting_MCS/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { queryOver, type Within } from '../core/database';
import { addressOf } from '../core/files';
import { nameIn, type People, peopleBy } from '../users/people';
import { concerns, listed } from './conditions';
import { statusFor } from './conversationRows';
import { maySee } from './members';
import { asKnownTo, hidesReadMarks } from './privateReading';
import { type Conversation, type Member, Message, Recipient } from './tables';

/**
 * Fetches a member's messages and turns them into the rows that a phone stores. messagesSeenBy has
 * find choose the messages, drops those the member may not see, and then loads the recipient rows
 * and the quoted originals that belong to what is left. localMessages takes that result, adds
 * names and statuses, and gives the records to send. Whether read marks are hidden is settled once
 * per request and works twice: in the choice of messages and in the recipient rows.
 */
interface SeenMessages {
  userId: number;
  messages: Message[];
  /** Everybody who got the user's own, and the user for those of others. */
  recipients: Recipient[];
  /**
   * By GUID, because a reply names its original that way. An original that is not found has no
   * entry, and the reply then goes out without its quote.
   */
  quoted: Map<string, Message>;
  /** Of those that were asked for, older ones are left out; the null date when none are. */
  NewestFrom: DateTime;
}

/** Which messages of a conversation; none when nothing is said. */
export interface Which {
  /**
   * Counts only when neither `readBy` nor `since` is given; find tries them in that order.
   */
  guids?: readonly string[];
  /** Those that have changed for the member since; all of them since the null date. */
  since?: DateTime;
  /** Of these only the newest; 0 means all. */
  limit?: number;
  /** Of the messages from `from` on only what has changed since `until`. */
  newest?: { from: DateTime; until: DateTime };
  /** The member's own that somebody has read from a moment on. */
  readBy?: { UserId: number; from: DateTime };
}

/** Oldest first. */
async function find(
  { ConversationId, UserId, ClearedOn, LeftOn }: Member,
  { guids = [], since, limit = 0, newest, readBy }: Which,
  isHidden: boolean,
  within: Within,
): Promise<{ found: Message[]; NewestFrom: DateTime }> {
  const db = queryOver({ Message, Recipient }, within);
  // Not run by itself: two branches below each add their own moment and use it as a subquery.
  // While marks are hidden only the member's own rows count, so another's reading does not bring a
  // message back.
  const marks = db
    .selectFrom('ConversationMessageUser')
    .select('MessageId as Id')
    .where('ConversationId', '=', ConversationId)
    .where(concerns(UserId))
    // that a message comes again would tell as much as the mark
    .where((eb) =>
      isHidden
        ? eb('UserId', '=', UserId)
        : eb.or([eb('UserId', '=', UserId), eb('IsReadInPrivate', 'is not', true)]),
    );
  // For answers that are not cut into pieces: `limit` plays no part, and the null date says that
  // nothing was left out.
  const whole = async (rows: Promise<Message[]>) => ({ found: await rows, NewestFrom: nullDateTime });
  if (readBy) {
    // A mark made exactly at `from` is included, whereas `since` further down takes only what is
    // later.
    const read = marks.where('ChangedOn', '>=', readBy.from).where(concerns(readBy.UserId));
    const own = read.where('SenderId', '=', UserId);
    return whole(Message.rows((q) => q.where('Id', 'in', own).orderBy('CreatedOn'), within));
  }
  // The GUIDs may belong to any conversation here; messagesSeenBy afterwards drops messages of
  // other conversations.
  if (!since) return whole(Message.rows((q) => q.where('GUID', 'in', guids).orderBy('CreatedOn'), within));

  // Moments are compared as text, so '9999' comes after the moments in use and means no end. A
  // member who has left gets nothing written after that.
  const end = LeftOn === nullDateTime ? '9999' : LeftOn;
  // `from` is included and `below` is not, so two calls that meet at the same moment neither
  // overlap nor leave a gap.
  const changedSince = (moment: DateTime, from: DateTime, below: DateTime, most: number) =>
    Message.rows((all) => {
      // Newest first, so that the limit cuts off the oldest. A `most` of 0 becomes -1, which is no
      // limit.
      const q = all
        .where('ConversationId', '=', ConversationId)
        .where('CreatedOn', '>', ClearedOn)
        .where('CreatedOn', '<=', end)
        .where('CreatedOn', '>=', from)
        .where('CreatedOn', '<', below)
        .orderBy('CreatedOn', 'desc')
        .limit(most || -1);
      // From the null date on everything counts, so the filter on changes is left out.
      if (moment <= nullDateTime) return q;
      const changed = db
        .selectFrom('ConversationMessage')
        .select('Id')
        .where('ConversationId', '=', ConversationId)
        .where('ChangedOn', '>', moment);
      // A message comes again when it was changed itself or when a mark on it was, since a new
      // mark leaves the message's own ChangedOn alone.
      return q.where('Id', 'in', changed.union(marks.where('ChangedOn', '>', moment)));
    }, within);
  // The newest stretch goes first, and what remains of the limit is filled with older messages.
  // With a limit of 10 and 4 found here, the second call asks for 6 from before `newest.from`. A
  // limit of 0 stays 0 there and so still means all.
  const found = newest ? await changedSince(newest.until, newest.from, '9999', limit) : [];
  if (!limit || found.length < limit)
    found.push(...(await changedSince(since, '', newest?.from ?? '9999', limit && limit - found.length)));
  // Exactly as many as the limit also counts as cut, even if nothing older exists; asking on from
  // there then finds nothing more.
  const isCut = limit > 0 && found.length === limit;
  // `reverse` works in place and runs first, so `found[0]` is by then the oldest of the piece.
  return { found: found.reverse(), NewestFrom: isCut ? found[0].CreatedOn : nullDateTime };
}

/** Of those messages, what a member may see. */
export async function messagesSeenBy(
  { member, conversation }: { member: Member; conversation: Conversation },
  which: Which,
  within: Within,
): Promise<SeenMessages> {
  const userId = member.UserId;
  const isHidden = await hidesReadMarks(conversation, within);
  // NewestFrom is taken before the filter below. A piece in which the member may see nothing
  // therefore still says how far it reached, and the phone can go on from there.
  const { found, NewestFrom } = await find(member, which, isHidden, within);
  const messages = found.filter(
    (message) => message.ConversationId === member.ConversationId && maySee(member, message),
  );
  const ids = listed(messages.map((message) => message.Id));
  const recipients = await Recipient.rows(
    (q) => q.where('MessageId', 'in', ids).where(concerns(userId)),
    within,
  );
  // An original can be far older than the messages asked for, so it is looked up separately.
  const answered = messages.map((message) => message.ReplyMsgGUID).filter(Boolean);
  const quoted = answered.length
    ? await Message.rows((q) => q.where('GUID', 'in', listed(answered)), within)
    : [];
  return {
    userId,
    messages,
    NewestFrom,
    recipients: recipients.map(asKnownTo(userId, isHidden)),
    quoted: new Map(quoted.map((message) => [message.GUID, message])),
  };
}

export async function localMessages({ userId, messages, recipients, quoted }: SeenMessages) {
  const people = await peopleBy([...messages, ...quoted.values()].map((message) => message.CreatedBy));
  // One recipient who has not read it is enough: a message to three people, read by two, is still
  // unread.
  const unread = new Set(recipients.filter((row) => !row.IsRead).map((row) => row.MessageId));
  // Recipient rows know a message by its number, phones by its GUID. The rows were loaded for just
  // these messages, so the lookup below finds each one.
  const guids = new Map(messages.map((message) => [message.Id, message.GUID]));
  return {
    LocalConversationMessages: messages.map((message) =>
      localMessage(message, unread.has(message.Id), quoted.get(message.ReplyMsgGUID), people),
    ),
    LocalConversationMessageUsers: recipients
      .filter((row) => row.SenderId === userId)
      .map((row) => localRecipient(row, guids.get(row.MessageId)!)),
  };
}

/** A stored file's address; a video is known by the name of its media asset. */
export const fileURLOf = ({ MessageTypeId, FileId, FileName }: Message): string =>
  !FileId || MessageTypeId === MessageType.video ? FileId : addressOf({ Id: FileId, Name: FileName });
/**
 * Without a small file the empty id itself is the answer, which lets quoteOf fall back on the full
 * file.
 */
export const smallFileURLOf = ({ SmallFileId, FileName }: Message): string =>
  SmallFileId && addressOf({ Id: SmallFileId, Name: FileName });

function localMessage(message: Message, isUnread: boolean, original: Message | undefined, people: People) {
  return LocalConversationMessageRec({
    Id: message.GUID,
    ConversationId: message.ConversationId,
    MessageTypeId: message.MessageTypeId,
    Message: message.Message,
    MessageStatusId: statusFor(message, isUnread),
    CreatedByUserDisplayName: nameIn(people, message.CreatedBy),
    CreatedBy: message.CreatedBy,
    CreatedOn: message.CreatedOn,
    IsSynced: true,
    FileURL: fileURLOf(message),
    FileName: message.FileName,
    MimeType: message.MimeType,
    Size: message.Size,
    LQFileURL: smallFileURLOf(message),
    GroupImageGUID: message.GroupImageGUID,
    ...(original && quoteOf(original, people)),
  });
}

function quoteOf(original: Message, people: People) {
  // The quote of a deleted message is shown as plain text with the removal notice, whatever type
  // the original had.
  const isDeleted = original.MessageStatusId === MessageStatus.delete;
  return {
    ReplyMsgGUID: original.GUID,
    ReplyMsgDescription: isDeleted ? CONST_GetRemoveMesage() : original.Message,
    ReplyMsgFileURL: smallFileURLOf(original) || fileURLOf(original),
    ReplyMsgUser: nameIn(people, original.CreatedBy),
    ReplyMsgMessageType: String(isDeleted ? MessageType.text : original.MessageTypeId),
    ReplyMsgFilename: original.FileName,
  };
}

export const localRecipient = (recipient: Recipient, guid: string): LocalConversationMessageUserRec => ({
  Id: String(recipient.Id),
  LocalConversationMessageId: guid,
  LocalUserId: recipient.UserId,
  MessageStatusId: recipient.IsRead ? MessageStatus.read : MessageStatus.sent,
});
