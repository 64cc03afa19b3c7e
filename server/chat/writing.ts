// How a message comes into a conversation and reaches the others. Every way of sending ends here.
import { randomUUID } from 'node:crypto';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { longestMessage } from '#app/chat/Chatting_MCS/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { maySee, membersNow, placeIn, tellLater, writerIn } from './members';
import { moment } from './moments';
import { tellNewMessage } from './pushes';
import { type Conversation, Message, Recipient } from './tables';

/**
 * The three fields left out are set by `addMessage` alone: the database gives the id, and both
 * moments start out equal.
 */
type Content = Partial<Omit<Message, 'Id' | 'CreatedOn' | 'ChangedOn'>>;
type Written = Content & Pick<Message, 'ConversationId' | 'CreatedBy' | 'MessageTypeId'>;

/** Adds a message; it is with the others at once unless it waits for its attachment. */
export async function addMessage(written: Written, within: Within, CreatedOn = moment()): Promise<Message> {
  // The order of the spread decides who has the last word: a caller may bring its own GUID and
  // status, but the moments come after `written` and cannot be replaced by it.
  const message = Message.rec({
    GUID: randomUUID(),
    MessageStatusId: MessageStatus.sent,
    ...written,
    CreatedOn,
    ChangedOn: CreatedOn,
  });
  // The id has to be in the message before `deliver` runs, which stores it with every recipient.
  message.Id = await Message.create(message, within);
  if (message.MessageStatusId === MessageStatus.sent) await deliver(message, within);
  else {
    // The message still waits, so only the sender's own row has news. Nobody gets a recipient row
    // until `deliver` is called for it.
    const { ConversationId, CreatedBy } = message;
    await tellLater(ConversationId, CreatedOn, { userIds: [CreatedBy], isListed: true }, within);
  }
  return message;
}

/** Everybody who belongs to the conversation now gets the message. */
export async function deliver(message: Message, within: Within) {
  const { Id: MessageId, ConversationId, CreatedBy: SenderId, CreatedOn: ChangedOn } = message;
  // Automatic messages get no recipients, so there is nothing to mark as read for them. The
  // members are still told of the change below.
  if (message.MessageTypeId !== MessageType.automatic) {
    const others = (await membersNow(ConversationId, within)).filter(({ UserId }) => UserId !== SenderId);
    await Recipient.createOrUpdateAll(
      others.map(({ UserId }) => Recipient.rec({ MessageId, ConversationId, SenderId, UserId, ChangedOn })),
      within,
    );
  }
  await tellLater(ConversationId, ChangedOn, { isListed: true }, within);
}

/** Call it after the transaction. */
export async function announce(message: Message, conversation: Conversation) {
  // Members are read afresh and outside any transaction. Announced earlier, a push could name a
  // message that is not yet stored, or never will be if the transaction fails.
  const others = (await membersNow(conversation.Id)).filter(({ UserId }) => UserId !== message.CreatedBy);
  await tellNewMessage(
    others.map(({ UserId }) => UserId),
    conversation,
    message,
  );
}

interface Wish extends Content {
  ConversationId: number;
  MessageTypeId: number;
  GUID: string;
}

/** Writes for a member. The same GUID a second time changes nothing: the phone may have missed the answer. */
export async function write(userId: number, wish: Wish, at?: DateTime): Promise<Message> {
  // A text of exactly `longestMessage` still passes. It is checked first, so that a text that is
  // too long costs no transaction.
  if (wish.Message && wish.Message.length > longestMessage) throw new Refusal('Dit bericht is te lang.');
  const { message, conversation, isNew } = await transaction(async (within) => {
    // Comes before the search for an earlier sending: who may not write here is refused, also when
    // repeating a message.
    const { member, conversation } = await writerIn(wish.ConversationId, userId, within);
    const known = await sentBefore(userId, wish, within);
    // A repeat gets the stored message back, whatever else the wish now says. `isNew` is false, so
    // there is no second row and no second push.
    if (known) return { message: known, conversation, isNew: false };
    const quoted = wish.ReplyMsgGUID
      ? await Message.first((q) => q.where('GUID', '=', wish.ReplyMsgGUID as string), within)
      : undefined;
    // A quote that is unknown, from another conversation or not visible to this member is dropped
    // without refusing the message, which then goes out with an empty `ReplyMsgGUID`.
    const isQuotable = quoted?.ConversationId === conversation.Id && maySee(member, quoted);
    const ReplyMsgGUID = isQuotable ? quoted.GUID : '';
    // `ReplyMsgGUID` and `CreatedBy` stand after the wish, so the checked quote and the real
    // sender prevail. Without `at`, `addMessage` takes a new moment.
    const message = await addMessage({ ...wish, ReplyMsgGUID, CreatedBy: userId }, within, at);
    return { message, conversation, isNew: true };
  });
  if (isNew && message.MessageStatusId === MessageStatus.sent) await announce(message, conversation);
  return message;
}

async function sentBefore(userId: number, { GUID, ConversationId }: Wish, within: Within) {
  // Searches by GUID alone, over all conversations. A match by another user or in another
  // conversation is refused instead of being returned as if it were this user's earlier sending.
  const known = await Message.first((q) => q.where('GUID', '=', GUID), within);
  if (known && (known.CreatedBy !== userId || known.ConversationId !== ConversationId))
    throw new Refusal('Dit bericht is al door iemand anders verstuurd.');
  return known;
}

/** A message that this user may see; refused otherwise. */
export async function messageFor(userId: number, guid: string, within?: Within) {
  const message = await Message.first((q) => q.where('GUID', '=', guid), within);
  const place = message && (await placeIn(message.ConversationId, userId, within));
  // An unknown GUID and a message that the member may not see get the same text, so the answer
  // does not tell which of the two it was.
  if (!place || !maySee(place.member, message)) throw new Refusal('Dit bericht is er niet.');
  return { message, ...place };
}
