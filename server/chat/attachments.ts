// Images and documents. A message is announced and its file comes by itself, before or after; when both are there
// the others get the message.
import {
  AzureBlobStorage_GetFile,
  ConversationMessageWrapperAttachment_SendFile,
} from '#app/chat/Chatting_MCS/serverActions';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { queryOver, transaction } from '../core/database';
import { fileAt, keepFile, mayRead, readFile, type StoredFile, storeSmallCopy } from '../core/files';
import { everyHour } from '../core/upkeep';
import { takeUploads } from '../libraries/uploads';
import { mayWatch } from '../media/videos';
import { maySee } from './members';
import { fileURLOf, smallFileURLOf } from './messageRows';
import { dayAgo, moment } from './moments';
import { tell } from './pushes';
import { answerToSending } from './standing';
import { ArrivedFile, Conversation, Member, Message } from './tables';
import { announce, deliver, write } from './writing';

const isPicture = (type: string) => type.startsWith('image/');

interface Announcement {
  LocalConversationId: number;
  ConversationMessageGUID: string;
  Message: string;
  MIMEType: string;
  FileName: string;
  FileSize: number;
  GroupImageGUID: string;
}
export async function announceFile(userId: number, sent: Announcement, at?: DateTime): Promise<Message> {
  const GUID = sent.ConversationMessageGUID;
  if (!GUID) throw new Refusal('Dit bestand is niet aangekomen. Kies het opnieuw.');
  const wish = {
    GUID,
    ConversationId: sent.LocalConversationId,
    MessageTypeId: isPicture(sent.MIMEType) ? MessageType.image : MessageType.document,
    MessageStatusId: MessageStatus.processing,
    Message: sent.Message,
    FileName: sent.FileName,
    MimeType: sent.MIMEType,
    Size: Math.round(sent.FileSize),
    GroupImageGUID: sent.GroupImageGUID,
  };
  const message = await write(userId, wish, at);
  await bringTogether(GUID, userId, at);
  return message;
}
serve(ConversationMessageWrapperAttachment_SendFile, signedIn, async (sent, { userId }) =>
  answerToSending(await announceFile(userId, sent)),
);

export async function takeFile(GUID: string, file: StoredFile, SkipPushNotification = false, at?: DateTime) {
  await ArrivedFile.createOrUpdate({
    GUID,
    UserId: file.UserId,
    FileId: file.Id,
    SmallFileId: isPicture(file.MimeType) ? await storeSmallCopy(file) : '',
    MimeType: file.MimeType,
    Size: file.Size,
    SkipPushNotification,
    CreatedOn: moment(),
  });
  await bringTogether(GUID, file.UserId, at);
}
takeUploads('/Chatting_MCS/rest/BlobManage/FileBlobManage', {
  take: ({ file, value }) => takeFile(value('GUID'), file, value('SkipPushNotification') === 'true'),
  async failed({ value, caller: { userId } }) {
    const GUID = value('GUID');
    const message = await Message.first((q) => q.where('GUID', '=', GUID).where('CreatedBy', '=', userId));
    const isWaiting = message?.MessageStatusId === MessageStatus.processing;
    if (!isWaiting || value('SkipPushNotification') === 'true') return;
    tell([userId], 'attachmentFailed', await conversationOf(message), { message: GUID });
  },
});

const conversationOf = async ({ ConversationId }: Message) =>
  (await Conversation.first((q) => q.where('Id', '=', ConversationId)))!;

// their messages never came; the files themselves go with all others that nobody took
everyHour(() =>
  queryOver({ ArrivedFile }).deleteFrom('ChatArrivedFile').where('CreatedOn', '<', dayAgo()).execute(),
);

/** Both sides call this once their own half is stored, so that one of them finds the two. */
async function bringTogether(GUID: string, UserId: number, at?: DateTime) {
  const file = await ArrivedFile.first((q) => q.where('GUID', '=', GUID).where('UserId', '=', UserId));
  const waiting = { GUID, CreatedBy: UserId, MessageStatusId: MessageStatus.processing };
  if (!file || !(await Message.count((q) => q.where((eb) => eb.and(waiting))))) return;
  const { FileId, SmallFileId, MimeType, Size, SkipPushNotification } = file;
  const FileName = (await fileAt(FileId))?.Name ?? ''; // not the announced one, which may end otherwise
  const message = await transaction(async (within) => {
    if (!(await ArrivedFile.delete({ GUID }, within))) return undefined; // the other side was first
    // it counts from now, so that nobody has already read past it
    const CreatedOn = at ?? moment();
    const stored = { FileId, SmallFileId, FileName, MimeType, Size, CreatedOn, ChangedOn: CreatedOn };
    const MessageTypeId = isPicture(MimeType) ? MessageType.image : MessageType.document;
    await Message.update({ ...stored, MessageTypeId, MessageStatusId: MessageStatus.sent }, waiting, within);
    const now = await Message.first((q) => q.where('GUID', '=', GUID), within);
    if (now?.MessageStatusId !== MessageStatus.sent) return undefined; // deleted meanwhile
    for (const id of [FileId, SmallFileId]) if (id) await keepFile(id, 'chat', within);
    await Message.update({ ChangedOn: CreatedOn }, { ReplyMsgGUID: GUID }, within); // they quote it
    await deliver(now, within);
    return now;
  });
  if (!message) return;
  const conversation = await conversationOf(message);
  const addresses = { third: fileURLOf(message), fourth: smallFileURLOf(message) };
  if (!SkipPushNotification)
    tell([UserId], 'attachmentStored', conversation, { message: GUID, ...addresses });
  await announce(message, conversation);
}

/** Whoever sees the message sees what hangs on it; `attachment` is a stored file or a video's media asset. */
export async function maySeeAttachment(userId: number, attachment: string): Promise<boolean> {
  const message = await Message.first((q) =>
    q.where((eb) => eb.or([eb('FileId', '=', attachment), eb('SmallFileId', '=', attachment)])),
  );
  const member =
    message &&
    (await Member.first((q) =>
      q.where('ConversationId', '=', message.ConversationId).where('UserId', '=', userId),
    ));
  return !!member && maySee(member, message);
}
mayRead('chat', (file, { userId }) => maySeeAttachment(userId, file.Id));
mayWatch(maySeeAttachment);

serve(AzureBlobStorage_GetFile, signedIn, async ({ FileURL }, caller) => {
  const file = await readFile(FileURL, caller);
  if (file.Kind !== 'chat') throw new Refusal('Dit bestand hoort niet bij een gesprek.');
  return { Binary: file.Content };
});
