// A message that waits for its file goes to the others when both are there. Pictures that were sent together go in
// their order, however their files overtake each other.
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal } from '../core/actions';
import { queryOver, transaction, type Within } from '../core/database';
import { keepFile } from '../core/files';
import { everyHour } from '../core/upkeep';
import { placeIn, writerIn } from './members';
import { fileURLOf, smallFileURLOf } from './messageRows';
import { dayAgo, moment } from './moments';
import { tell } from './pushes';
import { ArrivedFile, Message } from './tables';
import { announce, deliver } from './writing';

/** How long a picture waits for an earlier one of which nothing is heard. */
const patience = 30_000;

export const messageTypeOf = (MimeType: string): number =>
  MimeType.startsWith('image/') ? MessageType.image : MessageType.document;

const waitingMessage = (GUID: string, CreatedBy: number, within?: Within) =>
  Message.first(
    (q) => q.where((eb) => eb.and({ GUID, CreatedBy, MessageStatusId: MessageStatus.processing })),
    within,
  );

/** Of the pictures that were sent with this one, the first that is still waited for. */
async function firstInLine({ GroupImageGUID, CreatedBy }: Message): Promise<Message | undefined> {
  if (!GroupImageGUID) return undefined;
  const waiting = { GroupImageGUID, CreatedBy, MessageStatusId: MessageStatus.processing };
  return Message.first((q) =>
    q
      .where((eb) => eb.and(waiting))
      .where('RowNumber', '>', 0)
      .orderBy('RowNumber'),
  );
}

/** Both sides call this once their own half is stored, so that one of them finds the two. */
export async function bringTogether(GUID: string, UserId: number, at?: DateTime): Promise<void> {
  const file = await ArrivedFile.first((q) => q.where('GUID', '=', GUID).where('UserId', '=', UserId));
  const waiting = file && (await waitingMessage(GUID, UserId));
  if (!waiting) return;
  const first = await firstInLine(waiting);
  if (first && first.RowNumber < waiting.RowNumber) {
    setTimeout(() => stopWaitingForAllBefore(waiting), patience).unref();
    return;
  }
  try {
    const message = await transaction((within) => attach(file, within, at));
    if (message) await tellArrival(message, file);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    await ArrivedFile.delete({ GUID }); // the file itself goes with all others that nobody took
    if (!file.SkipPushNotification) await tellFailure(waiting);
  }
  await stopWaitingFor(waiting);
}

/** It has come, or will not: the next picture has its turn. */
export async function stopWaitingFor(message: Message): Promise<void> {
  if (!message.RowNumber) return;
  await Message.update({ RowNumber: 0 }, { Id: message.Id });
  const next = await firstInLine(message);
  if (next) await bringTogether(next.GUID, next.CreatedBy);
}

async function stopWaitingForAllBefore(message: Message): Promise<void> {
  const first = await firstInLine(message);
  if (!first || first.RowNumber >= message.RowNumber) return;
  await stopWaitingFor(first);
  await stopWaitingForAllBefore(message);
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

everyHour(async () => {
  // their messages never came; the files themselves go with all others that nobody took
  await queryOver({ ArrivedFile }).deleteFrom('ChatArrivedFile').where('CreatedOn', '<', dayAgo()).execute();
  // pictures that were waiting for their turn when the server was stopped
  for (const { GUID, UserId } of await ArrivedFile.rows()) await bringTogether(GUID, UserId);
});
