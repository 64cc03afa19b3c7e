// Messages as a member's phone keeps them, and who has read them.
import { sql } from 'kysely';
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
import { statusFor } from './conversationRows';
import { concerns, maySee } from './members';
import { type Member, Message, Recipient } from './tables';

interface SeenMessages {
  userId: number;
  messages: Message[];
  /** Everybody who got the user's own, and the user for those of others. */
  recipients: Recipient[];
  quoted: Map<string, Message>;
}

/** Which messages of a conversation; none when nothing is said. */
export interface Which {
  guids?: readonly string[];
  /** Those that have changed for the member since; all of them since the null date. */
  since?: DateTime;
  /** The member's own that somebody has read from a moment on. */
  readBy?: { UserId: number; from: DateTime };
}

/** A list of any length as one parameter. */
const listed = <T>(values: readonly T[]) => sql<T>`(select value from json_each(${JSON.stringify(values)}))`;

function find({ ConversationId, UserId }: Member, { guids = [], since, readBy }: Which, within: Within) {
  const db = queryOver({ Message, Recipient }, within);
  const marks = db
    .selectFrom('ConversationMessageUser')
    .select('MessageId as Id')
    .where('ConversationId', '=', ConversationId)
    .where(concerns(UserId));
  return Message.rows((all) => {
    const q = all.orderBy('CreatedOn');
    if (readBy) {
      const read = marks.where('ChangedOn', '>=', readBy.from).where(concerns(readBy.UserId));
      return q.where('Id', 'in', read.where('SenderId', '=', UserId));
    }
    if (!since) return q.where('GUID', 'in', guids);
    if (since <= nullDateTime) return q.where('ConversationId', '=', ConversationId);
    const changed = db
      .selectFrom('ConversationMessage')
      .select('Id')
      .where('ConversationId', '=', ConversationId)
      .where('ChangedOn', '>', since);
    return q.where('Id', 'in', changed.union(marks.where('ChangedOn', '>', since)));
  }, within);
}

/** Of those messages, what a member may see. */
export async function messagesSeenBy(member: Member, which: Which, within: Within): Promise<SeenMessages> {
  const userId = member.UserId;
  const messages = (await find(member, which, within)).filter(
    (message) => message.ConversationId === member.ConversationId && maySee(member, message),
  );
  const ids = listed(messages.map((message) => message.Id));
  const answered = messages.map((message) => message.ReplyMsgGUID).filter(Boolean);
  const quoted = answered.length
    ? await Message.rows((q) => q.where('GUID', 'in', listed(answered)), within)
    : [];
  return {
    userId,
    messages,
    recipients: await Recipient.rows((q) => q.where('MessageId', 'in', ids).where(concerns(userId)), within),
    quoted: new Map(quoted.map((message) => [message.GUID, message])),
  };
}

export async function localMessages({ userId, messages, recipients, quoted }: SeenMessages) {
  const people = await peopleBy([...messages, ...quoted.values()].map((message) => message.CreatedBy));
  const unread = new Set(recipients.filter((row) => !row.IsRead).map((row) => row.MessageId));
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
