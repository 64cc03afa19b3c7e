// A message and its file come apart, in either order. When both are there the others get the message.
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal } from '../core/actions';
import { queryOver, transaction, type Within } from '../core/database';
import { keepFile } from '../core/files';
import { everyHour, hoursAgo } from '../core/upkeep';
import { placeIn, writerIn } from './members';
import { fileURLOf, smallFileURLOf } from './messageRows';
import { moment } from './moments';
import { tell } from './pushes';
import { ArrivedFile, Message } from './tables';
import { announce, deliver } from './writing';

export const messageTypeOf = (MimeType: string): number =>
  MimeType.startsWith('image/') ? MessageType.image : MessageType.document;

const waitingMessage = (GUID: string, CreatedBy: number, within?: Within) =>
  Message.first(
    (q) => q.where((eb) => eb.and({ GUID, CreatedBy, MessageStatusId: MessageStatus.processing })),
    within,
  );

/** Both sides call this once their own half is stored, so that one of them finds the two. */
export async function bringTogether(GUID: string, UserId: number, at?: DateTime): Promise<void> {
  const file = await ArrivedFile.first((q) => q.where('GUID', '=', GUID).where('UserId', '=', UserId));
  const waiting = file && (await waitingMessage(GUID, UserId));
  if (!waiting) return;
  try {
    const message = await transaction((within) => attach(file, within, at));
    if (message) await tellArrival(message, file);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    await ArrivedFile.delete({ GUID }); // the file itself goes with all others that nobody took
    if (!file.SkipPushNotification) await tellFailure(waiting);
  }
}

/** Refused when the sender may no longer write there; nothing when it is delivered already, or deleted. */
async function attach(file: ArrivedFile, within: Within, at?: DateTime): Promise<Message | undefined> {
  const { GUID, UserId, FileId, SmallFileId, MimeType, Size } = file;
  const waiting = await waitingMessage(GUID, UserId, within);
  if (!waiting) return undefined;
  await writerIn(waiting.ConversationId, UserId, within);
  // it counts from now, so that nobody has already read past it
  const CreatedOn = at ?? moment();
  const changes = {
    ...{ FileId, SmallFileId, MimeType, Size, CreatedOn, ChangedOn: CreatedOn },
    FileName: file.FileName || waiting.FileName,
    MessageTypeId: messageTypeOf(MimeType),
    MessageStatusId: MessageStatus.sent,
  };
  await Message.update(changes, { Id: waiting.Id }, within);
  await Message.update({ ChangedOn: CreatedOn }, { ReplyMsgGUID: GUID }, within); // they quote it
  await ArrivedFile.delete({ GUID }, within);
  for (const id of [FileId, SmallFileId]) if (id) await keepFile(id, 'chat', within);
  const message = { ...waiting, ...changes };
  await deliver(message, within);
  return message;
}

async function tellArrival(message: Message, { SkipPushNotification }: ArrivedFile) {
  const { conversation } = await placeIn(message.ConversationId, message.CreatedBy);
  const details = { message: message.GUID, third: fileURLOf(message), fourth: smallFileURLOf(message) };
  if (!SkipPushNotification) tell([message.CreatedBy], 'attachmentStored', conversation, details);
  await announce(message, conversation);
}

export async function tellFailure({ ConversationId, CreatedBy, GUID }: Message) {
  const { conversation } = await placeIn(ConversationId, CreatedBy);
  tell([CreatedBy], 'attachmentFailed', conversation, { message: GUID });
}

// their messages never came; the files themselves go with all others that nobody took
everyHour(() =>
  queryOver({ ArrivedFile }).deleteFrom('ChatArrivedFile').where('CreatedOn', '<', hoursAgo(24)).execute(),
);
