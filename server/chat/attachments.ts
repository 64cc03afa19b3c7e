// Images and documents. Our own phones send the file first and announce it then; others may do it the other way round.
import {
  AzureBlobStorage_GetFile,
  ConversationMessageWrapperAttachment_SendFile,
} from '#app/chat/Chatting_MCS/serverActions';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { DateTime } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { mayRead, readFile, type StoredFile, storeSmallCopy } from '../core/files';
import { takeUploads } from '../libraries/uploads';
import { mayWatch } from '../media/videos';
import { bringTogether, messageTypeOf, tellFailure } from './arriving';
import { maySee } from './members';
import { moment } from './moments';
import { answerToSending } from './standing';
import { ArrivedFile, Member, Message } from './tables';
import { write } from './writing';

/**
 * GUID ties this announcement to the uploaded bytes, which come separately through takeFile.
 * GroupImageGUID may be empty, for a file that stands alone.
 */
interface Announcement {
  LocalConversationId: number;
  ConversationMessageGUID: string;
  Message: string;
  MIMEType: string;
  FileName: string;
  FileSize: number;
  GroupImageGUID: string;
}
/**
 * Writes the message as processing and then lets bringTogether look for the other half. takeFile
 * ends with the same call, so either half may come first. What is returned is the message as write
 * gave it, before that call.
 */
export async function announceFile(userId: number, sent: Announcement, at?: DateTime): Promise<Message> {
  const GUID = sent.ConversationMessageGUID;
  // Without a GUID the message could never be matched to its file, so this is refused before
  // anything is written.
  if (!GUID) throw new Refusal('Dit bestand is niet aangekomen. Kies het opnieuw.');
  // A GroupImageGUID already used by someone else, or in another conversation, becomes empty here:
  // the message still goes out, but joins no group.
  const wish = {
    GUID,
    ConversationId: sent.LocalConversationId,
    MessageTypeId: messageTypeOf(sent.MIMEType),
    MessageStatusId: MessageStatus.processing,
    Message: sent.Message,
    FileName: sent.FileName,
    MimeType: sent.MIMEType,
    Size: Math.round(sent.FileSize),
    GroupImageGUID: (await isTakenGroup(userId, sent)) ? '' : sent.GroupImageGUID,
  };
  const message = await write(userId, wish, at);
  await bringTogether(GUID, userId, at);
  return message;
}

/** Pictures stand together when the same person sent them to the same conversation. */
const isTakenGroup = async (userId: number, { GroupImageGUID, LocalConversationId }: Announcement) =>
  GroupImageGUID !== '' &&
  (await Message.count((q) =>
    q
      .where('GroupImageGUID', '=', GroupImageGUID)
      .where((eb) => eb.or([eb('CreatedBy', '<>', userId), eb('ConversationId', '<>', LocalConversationId)])),
  )) > 0;

serve(ConversationMessageWrapperAttachment_SendFile, signedIn, async (sent, { userId }) =>
  answerToSending(await announceFile(userId, sent)),
);

/**
 * The file's half of the pair. The row has to be stored before bringTogether runs, and the user
 * comes from the stored file. Anything but an image gets an empty SmallFileId.
 */
export async function takeFile(GUID: string, file: StoredFile, SkipPushNotification = false, at?: DateTime) {
  await ArrivedFile.createOrUpdate({
    GUID,
    UserId: file.UserId,
    FileId: file.Id,
    SmallFileId: messageTypeOf(file.MimeType) === MessageType.image ? await storeSmallCopy(file) : '',
    FileName: file.Name,
    MimeType: file.MimeType,
    Size: file.Size,
    SkipPushNotification,
    CreatedOn: moment(),
  });
  await bringTogether(GUID, file.UserId, at);
}
takeUploads('/Chatting_MCS/rest/BlobManage/FileBlobManage', {
  // Form values are text, so just the exact word 'true' suppresses the push; 'True' or '1' counts
  // as false.
  take: ({ file, value }) => takeFile(value('GUID'), file, value('SkipPushNotification') === 'true'),
  async failed({ value, caller: { userId } }) {
    const GUID = value('GUID');
    // CreatedBy is part of the search, so a GUID of somebody else's message finds nothing.
    const message = await Message.first((q) => q.where('GUID', '=', GUID).where('CreatedBy', '=', userId));
    // An upload that fails before its announcement has no message yet, and one that is past
    // processing needs no failure told.
    if (message?.MessageStatusId === MessageStatus.processing && value('SkipPushNotification') !== 'true')
      await tellFailure(message);
  },
});

/** Whoever sees the message sees what hangs on it; `attachment` is a stored file or a video's media asset. */
export async function maySeeAttachment(userId: number, attachment: string): Promise<boolean> {
  // Looks for the full file and the small copy alike, so both follow the same rule.
  const message = await Message.first((q) =>
    q.where((eb) => eb.or([eb('FileId', '=', attachment), eb('SmallFileId', '=', attachment)])),
  );
  // Having a member row is not enough: maySee still weighs that member against this message.
  // Without a message or a member the answer is false.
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
  // A caller may be allowed to read files of other kinds; this action hands out those of the chat
  // alone.
  if (file.Kind !== 'chat') throw new Refusal('Dit bestand hoort niet bij een gesprek.');
  return { Binary: file.Content };
});
