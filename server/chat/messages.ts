// Sending, deleting and reading messages.
import { randomUUID } from 'node:crypto';
import {
  ConversationMessageUser_GetAllByMessageId,
  ConversationMessageWrapper_MarkAsRead,
  ConversationMessageWrapper_SendText,
  ConversationMessageWrapper_SendTextAndVideo,
  ConversationMessageWrappers_Delete,
} from '#app/chat/Chatting_MCS/serverActions';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { CONST_GetRemoveMesage } from '#app/chat/Chatting_MCS/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { deleteFile } from '../core/files';
import { everyHour, hoursAgo } from '../core/upkeep';
import { mustShareVideo } from '../media/videoSharing';
import { deleteVideo, takeVideo } from '../media/videos';
import { maySee, memberOf, placeIn, tellLater, writerIn } from './members';
import { localRecipient } from './messageRows';
import { moment } from './moments';
import { asKnownTo, hidesReadMarks } from './privateReading';
import { tell } from './pushes';
import { markRead } from './reading';
import { answerToSending, standingFor } from './standing';
import { Member, Message, Recipient } from './tables';
import { messageFor, write } from './writing';

// Answers the phone's requests to send, delete and mark messages, and to list who has read one.
// Sending ends in `write`, for text directly and for video after the upload has been claimed. Both
// ways of deleting, by the writer and by the hourly clean-up, go through `erase` inside a
// transaction. Files and pushes follow only after a writer's deletion has been committed.
serve(ConversationMessageWrapper_SendText, signedIn, async (sent, { userId }) => {
  // Only the check trims; the text is stored with its spaces as typed.
  if (!sent.Message.trim()) throw new Refusal('Typ eerst een bericht.');
  const message = await write(userId, {
    GUID: sent.ConversationMessageGUID || randomUUID(),
    ConversationId: sent.LocalConversationId,
    MessageTypeId: MessageType.text,
    Message: sent.Message,
    ReplyMsgGUID: sent.ReplyMsgGUID,
  });
  return answerToSending(message);
});

interface VideoMessage {
  LocalConversationId: number;
  ConversationMessageGUID: string;
  Message: string;
  MIMEType: string;
  FileName: string;
  FileSize: number;
}
export async function sendVideo(userId: number, sent: VideoMessage, at?: DateTime): Promise<Message> {
  const GUID = sent.ConversationMessageGUID || randomUUID();
  const { conversation } = await writerIn(sent.LocalConversationId, userId);
  // A GUID that is already stored means that the phone is sending again. The upload was claimed
  // the first time, so the sharing check and takeVideo are skipped and `write` gets an empty
  // FileId.
  const isKnown = (await Message.count((q) => q.where('GUID', '=', GUID))) > 0;
  if (!isKnown) await mustShareVideo(conversation.StoreId);
  const FileId = isKnown ? '' : await takeVideo(userId, sent.FileName);
  // Compares with undefined on purpose: the empty FileId of a repeated sending has to pass.
  if (FileId === undefined) throw new Refusal('De video is niet aangekomen. Kies hem opnieuw.');
  const wish = {
    GUID,
    ConversationId: sent.LocalConversationId,
    MessageTypeId: MessageType.video,
    Message: sent.Message,
    FileId,
    FileName: sent.FileName,
    MimeType: sent.MIMEType,
    Size: Math.round(sent.FileSize),
  };
  return write(userId, wish, at);
}
serve(ConversationMessageWrapper_SendTextAndVideo, signedIn, async (sent, { userId }) =>
  answerToSending(await sendVideo(userId, sent)),
);

serve(ConversationMessageWrappers_Delete, signedIn, async (wish, { userId }) => {
  const { ConversationId, GUID } = await deleteMessage(userId, wish.ConversationMessageId);
  return standingFor(userId, ConversationId, { guids: [GUID] });
});

/** Its text and what hangs on it go; that there was a message stays. */
async function erase({ Id, GUID, ConversationId, MessageStatusId }: Message, within: Within) {
  // One moment for the message, the replies that quote it and the conversation, so that a sync
  // from any earlier moment finds all of them.
  const ChangedOn = moment();
  // Withdrawn means deleted while it was still processing; a message that had been sent gets false
  // here.
  const deleted = {
    IsWithdrawn: MessageStatusId === MessageStatus.processing,
    MessageStatusId: MessageStatus.delete,
    Message: CONST_GetRemoveMesage(),
    ...{ FileId: '', SmallFileId: '', FileName: '', ReplyMsgGUID: '', ChangedOn },
  };
  await Message.update(deleted, { Id }, within);
  // The replies keep their own content, but without a new ChangedOn phones would not fetch them
  // again and would go on showing the old quote.
  await Message.update({ ChangedOn }, { ReplyMsgGUID: GUID }, within); // they quote it
  await Recipient.delete({ MessageId: Id }, within);
  await tellLater(ConversationId, ChangedOn, {}, within);
}

// an upload can no longer come after a day: what waits for it ends
everyHour(() =>
  transaction(async (within) => {
    // All lost messages go in one transaction, so a failure at one of them leaves the others as
    // they were until the next hour.
    const lost = await Message.rows(
      (q) => q.where('MessageStatusId', '=', MessageStatus.processing).where('CreatedOn', '<', hoursAgo(24)),
      within,
    );
    for (const message of lost) await erase(message, within);
  }),
);

export async function deleteMessage(userId: number, guid: string): Promise<Message> {
  // `erase` changes the stored row, not this object: after the transaction `message` still has the
  // old file ids and status, on which everything below depends.
  const { message, conversation } = await transaction(async (within) => {
    const found = await messageFor(userId, guid, within);
    const { CreatedBy, MessageTypeId, MessageStatusId, ConversationId } = found.message;
    await memberOf(ConversationId, userId, within);
    if (CreatedBy !== userId || MessageTypeId === MessageType.automatic)
      throw new Refusal('Je kunt alleen je eigen berichten verwijderen.');
    // A second deletion changes nothing. The row then has no file ids left and its status is not
    // `sent`, so below neither files nor pushes follow.
    if (MessageStatusId === MessageStatus.delete) return found;
    await erase(found.message, within);
    return found;
  });
  // After the commit, because a file cannot be brought back if the transaction is rolled back.
  const deleteAttachment = message.MessageTypeId === MessageType.video ? deleteVideo : deleteFile;
  for (const id of [message.FileId, message.SmallFileId]) if (id) await deleteAttachment(id);
  // Others are told only of a message that had been sent; one that was still processing disappears
  // without a push.
  if (message.MessageStatusId !== MessageStatus.sent) return message;
  const members = await Member.rows((q) => q.where('ConversationId', '=', conversation.Id));
  const others = members.filter((member) => member.UserId !== userId && maySee(member, message));
  tell(
    others.map((member) => member.UserId),
    'messageDelete',
    conversation,
    { message: guid },
  );
  return message;
}

serve(
  ConversationMessageWrapper_MarkAsRead,
  signedIn,
  async ({ ConversationId, ReadMessageIds }, { userId }) => {
    // Comes before the marking, so that a refusal here leaves the messages unread.
    await placeIn(ConversationId, userId);
    await markRead(userId, ReadMessageIds);
    return standingFor(userId, ConversationId);
  },
);

serve(ConversationMessageUser_GetAllByMessageId, signedIn, async ({ ConversationMessageId }, { userId }) => {
  const { message, conversation } = await messageFor(userId, ConversationMessageId);
  const recipients = await Recipient.rows((q) => q.where('MessageId', '=', message.Id));
  // The rows are masked before they leave: hidden or private reading by others shows as unread,
  // while the user's own row stays as it is.
  const known = recipients.map(asKnownTo(userId, await hidesReadMarks(conversation)));
  return { LocalConversationMessageUserList: known.map((row) => localRecipient(row, message.GUID)) };
});
