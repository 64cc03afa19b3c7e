// Messages as a member's phone keeps them, and who has read them.
import {
  LocalConversationMessageRec,
  type LocalConversationMessageUserRec,
} from '#app/chat/Chatting_MCS/records';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { CONST_GetRemoveMesage } from '#app/chat/Chatting_MCS/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { type DateTime, nullDateTime } from '#app/platform';
import { joined, queryOver, type Within } from '../core/database';
import { addressOf } from '../core/files';
import { nameIn, type People, peopleBy } from '../users/people';
import { statusFor } from './conversationRows';
import { belongsTo } from './members';
import { type Member, Message, Recipient } from './tables';

interface SeenMessages {
  userId: number;
  messages: Message[];
  /** Ids of those that somebody has still to read: others the user's own, the user those of others. */
  unread: Set<number>;
  quoted: Map<string, Message>;
}

/** What a member may see of a conversation, or what has changed of that since a date-time. */
export async function messagesSeenBy(
  member: Member,
  { since, guids }: { since?: DateTime; guids?: readonly string[] },
  within: Within,
): Promise<SeenMessages> {
  const { ConversationId, UserId: userId } = member;
  const messages = await Message.rows((q) => {
    let seen = q
      .where('ConversationId', '=', ConversationId)
      .where('CreatedOn', '>', member.ClearedOn)
      .where((eb) =>
        eb.or([eb('MessageStatusId', '<>', MessageStatus.processing), eb('CreatedBy', '=', userId)]),
      )
      .orderBy('CreatedOn');
    if (!belongsTo(member)) seen = seen.where('CreatedOn', '<=', member.LeftOn);
    if (since && since > nullDateTime) seen = seen.where('ChangedOn', '>', since);
    return guids ? seen.where('GUID', 'in', guids) : seen;
  }, within);
  const answered = messages.map((message) => message.ReplyMsgGUID).filter(Boolean);
  const quoted = answered.length ? await Message.rows((q) => q.where('GUID', 'in', answered), within) : [];
  return {
    userId,
    messages,
    unread: await unreadIn(ConversationId, userId, within),
    quoted: new Map(quoted.map((message) => [message.GUID, message])),
  };
}

async function unreadIn(conversationId: number, userId: number, within: Within) {
  const ids = new Set<number>();
  for (const side of ['UserId', 'SenderId'] as const) {
    const rows = await queryOver({ Recipient }, within)
      .selectFrom('ConversationMessageUser')
      .where(side, '=', userId)
      .where('IsRead', '=', false)
      .where('ConversationId', '=', conversationId)
      .select('MessageId')
      .distinct()
      .execute();
    for (const { MessageId } of rows) ids.add(MessageId);
  }
  return ids;
}

export async function localMessages(seen: SeenMessages): Promise<LocalConversationMessageRec[]> {
  const all = [...seen.messages, ...seen.quoted.values()];
  const people = await peopleBy(all.map((message) => message.CreatedBy));
  return seen.messages.map((message) => localMessage(message, seen, people));
}

/** A stored file's address; a video is known by the name of its media asset. */
export const fileURLOf = ({ MessageTypeId, FileId, FileName }: Message): string =>
  !FileId || MessageTypeId === MessageType.video ? FileId : addressOf({ Id: FileId, Name: FileName });
export const smallFileURLOf = ({ SmallFileId, FileName }: Message): string =>
  SmallFileId && addressOf({ Id: SmallFileId, Name: FileName });

function localMessage(message: Message, { unread, quoted }: SeenMessages, people: People) {
  const original = quoted.get(message.ReplyMsgGUID);
  return LocalConversationMessageRec({
    Id: message.GUID,
    ConversationId: message.ConversationId,
    MessageTypeId: message.MessageTypeId,
    Message: message.Message,
    MessageStatusId: statusFor(message, unread.has(message.Id)),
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

/** Who got these messages, or all messages of a sender, and whether they have read them. */
export async function recipientRows(
  { SenderId, since, messageIds }: { SenderId?: number; since?: DateTime; messageIds?: readonly number[] },
  within?: Within,
): Promise<LocalConversationMessageUserRec[]> {
  const found = await joined(
    { Recipient, Message },
    (db) => {
      let wanted = db
        .selectFrom('ConversationMessageUser')
        .innerJoin('ConversationMessage', 'ConversationMessage.Id', 'ConversationMessageUser.MessageId')
        // phones take a message's status from the first one: it is read when nobody has still to read it
        .orderBy('ConversationMessageUser.IsRead')
        .orderBy('ConversationMessageUser.Id');
      if (SenderId) wanted = wanted.where('ConversationMessageUser.SenderId', '=', SenderId);
      if (since) wanted = wanted.where('ConversationMessageUser.ChangedOn', '>', since);
      return messageIds ? wanted.where('ConversationMessageUser.MessageId', 'in', messageIds) : wanted;
    },
    within,
  );
  return found.map(({ Recipient: recipient, Message: { GUID } }) => ({
    Id: String(recipient.Id),
    LocalConversationMessageId: GUID,
    LocalUserId: recipient.UserId,
    MessageStatusId: recipient.IsRead ? MessageStatus.read : MessageStatus.sent,
  }));
}
