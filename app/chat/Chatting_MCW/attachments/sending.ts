// Sends the files that the user has picked, one message each. The file goes first and is announced once the server has
// it: a message never waits for a file that does not come.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import type { Upload_StructRec } from '#app/libraries/DOvuri_Pat/records';
import { Upload_GenerateGUID, Upload_SendFile } from '#app/libraries/DOvuri_Pat/uploads';
import { CommunicationFailure, now, UserException } from '#app/platform';
import { resizeImage } from '#app/platform/phone/images';
import { inTurn } from '#app/platform/turns';
import { untilLogout } from '#app/platform/untilLogout';
import { writingIn } from '../../Chatting_MCS/drafts';
import { ConversationMessageException } from '../../Chatting_MCS/outcome';
import {
  LocalConversationMessageWrapper_SendFile,
  LocalConversationMessageWrapper_SendTextAndVideo,
} from '../../Chatting_MCS/sending';
import { ApplicationId } from '../application';
import { type Attachment, type Batch, forgetFile, keepBatch, nameFile } from './batches';
import { isPicture, isVideo } from './checks';

export const CONST_GetChattingUploadFileEntrypoint = (): string =>
  '/Chatting_MCS/rest/BlobManage/FileBlobManage';

export const UploadStruct_Generate = (LocalConversationId: number): Upload_StructRec[] => [
  { Key: 'ConversationId', Value: String(LocalConversationId) },
];

interface Sender {
  IsFirstMessage: boolean;
  DesktopApplicationId: string;
}

/** Sends what the server does not have yet. One that fails holds up no other; the first failure is raised at the end. */
export const sendBatch = (batch: Batch, sender: Sender): Promise<void> =>
  untilLogout((mustGoOn) => sendNow(batch, sender, mustGoOn));

async function sendNow(batch: Batch, sender: Sender, mustGoOn: () => void): Promise<void> {
  const { files, ConversationId } = batch;
  batch.isRunning = true;
  try {
    const group = files.find((file) => file.GroupImageGUID)?.GroupImageGUID || crypto.randomUUID();
    if (files.length > 1) for (const file of files) file.GroupImageGUID = group;
    await keepBatch(batch);
    mustGoOn();
    for (const file of files) {
      if (file.Draft) await writingIn(ConversationId).giveAway(file.Draft);
      file.Draft = '';
    }
    // what was sent first stands first
    const failures = await inTurn(`files of conversation ${ConversationId}`, () =>
      sendAll(batch, sender, mustGoOn),
    );
    if (failures.length > 0) throw failures[0];
  } finally {
    batch.isRunning = false;
  }
}

async function sendAll(batch: Batch, sender: Sender, mustGoOn: () => void): Promise<unknown[]> {
  const failures: unknown[] = [];
  let breaks = 0;
  for (const [i, file] of batch.files.entries()) {
    if (file.IsSent) continue;
    const message = {
      LocalConversationId: batch.ConversationId,
      IsFirstMessage: sender.IsFirstMessage && i === 0,
      Message: file.Message.trim(),
      CurrentRowNumber: i + 1,
    };
    try {
      // a shop's line carries one at a time, also to several conversations
      await inTurn('files of the chat', () => sendOne(file, message, sender.DesktopApplicationId, mustGoOn));
      await forgetFile(file.Id, batch);
      breaks = 0;
    } catch (error) {
      mustGoOn();
      failures.push(error);
      breaks = error instanceof CommunicationFailure ? breaks + 1 : 0;
      if (breaks === 2) break; // the line has gone: each of the others would wait as long
    }
  }
  return failures;
}

interface Message {
  LocalConversationId: number;
  IsFirstMessage: boolean;
  Message: string;
  CurrentRowNumber: number;
}

async function sendOne(
  file: Attachment,
  { CurrentRowNumber, ...written }: Message,
  DesktopApplicationId: string,
  mustGoOn: () => void,
) {
  mustGoOn();
  const message = { ...written, ConversationMessageGUID: await nameOf(file) };
  mustGoOn();
  if (isVideo(file.MimeType)) return sendVideo(file, { ...message, ApplicationId, DesktopApplicationId });
  await upload(file, message.ConversationMessageGUID, message.LocalConversationId);
  mustGoOn();
  const { FileName, MimeType: MIMEType, FileContent, GroupImageGUID = '' } = file;
  await LocalConversationMessageWrapper_SendFile(
    { ...message, CurrentRowNumber, FileName, MIMEType, FileSize: FileContent.size, GroupImageGUID },
    isPicture(MIMEType) ? await smallCopyOf(FileContent) : undefined,
  );
}

/** Nothing on a phone that cannot make it: the server has one too. */
const smallCopyOf = (picture: Blob) =>
  resizeImage(picture, { width: 480, height: 480, isFilled: true }).catch(() => undefined);

type VideoMessage = Omit<Parameters<typeof LocalConversationMessageWrapper_SendTextAndVideo>[0], 'Video'>;

async function sendVideo(file: Attachment, message: VideoMessage) {
  const { FileName, MimeType, FileContent, Uri: LocalFileURI } = file;
  const Video = { FileName, MimeType, FileContent, LocalFileURI, Size: FileContent.size };
  const answer = await LocalConversationMessageWrapper_SendTextAndVideo(
    { ...message, Video },
    (sent, total) => {
      file.Progress = { sent, total };
    },
  );
  mustBeAccepted(answer, ConversationMessageException);
}

/** The server forgets the name of an upload after a day. */
const nameLasts = 20 * 3_600_000;

/** The same at a second try, so that the server takes the file once. */
async function nameOf(file: Attachment): Promise<string> {
  const isKnown = file.GUID && Date.now() - Date.parse(file.NamedOn ?? '') < nameLasts;
  if (!isKnown) await nameFile(file, await Upload_GenerateGUID(file.FileName), now());
  return file.GUID!;
}

/** Ends when the server has the file. */
async function upload(file: Attachment, GUID: string, LocalConversationId: number) {
  const { Transfer, ...started } = await Upload_SendFile({
    FileName: file.FileName,
    MimeType: file.MimeType,
    FileURI: file.CropImageURIToSend || file.Uri,
    CSURL: CONST_GetChattingUploadFileEntrypoint(),
    GUID,
    SkipPushNotification: false,
    Upload_StructList: UploadStruct_Generate(LocalConversationId),
  });
  mustBeAccepted(started, ConversationMessageException);
  file.Progress = Transfer;
  const ended = await Transfer?.done;
  if (ended?.code === 'disconnected') throw new CommunicationFailure(ended.message);
  if (ended?.code !== '0')
    throw new UserException(ConversationMessageException, `“${file.FileName}”: ${ended?.message}`);
}
