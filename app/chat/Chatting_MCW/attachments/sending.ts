// Sends the files that the user has picked, one message each.
import type { Upload_StructRec } from '#app/libraries/DOvuri_Pat/records';
import { Upload_GenerateGUID, Upload_SendFile } from '#app/libraries/DOvuri_Pat/uploads';
import { LocalConversationDraft_Delete } from '../../Chatting_MCS/drafts';
import { accept, ConversationMessageException } from '../../Chatting_MCS/outcome';
import {
  LocalConversationMessageWrapper_SendFile,
  LocalConversationMessageWrapper_SendTextAndVideo,
} from '../../Chatting_MCS/sending';
import { ApplicationId } from '../application';
import type { FileStructureRec } from '../records';
import { isVideo } from './checks';
import { conversationWithDraft } from './loading';
import { beginRun } from './running';

export const CONST_GetChattingUploadFileEntrypoint = (): string =>
  '/Chatting_MCS/rest/BlobManage/FileBlobManage';

export const UploadStruct_Generate = (LocalConversationId: number): Upload_StructRec[] => [
  { Key: 'ConversationId', Value: String(LocalConversationId) },
];

/** With how far it has come, so that a second try sends nothing twice. */
export interface Attachment extends FileStructureRec {
  GUID?: string;
  GroupImageGUID?: string;
  IsSent?: boolean;
}

interface Destination {
  LocalConversationId: number;
  IsFirstMessage: boolean;
  DesktopApplicationId: string;
}

/** Ends when all are announced and on their way; the first failure ends it and is raised. */
export async function sendAttachments(files: readonly Attachment[], to: Destination): Promise<void> {
  const mustGoOn = beginRun();
  const draft = await draftOf(to);
  mustGoOn();
  for (const [i, file] of files.entries()) {
    if (file.IsSent) continue;
    file.GUID ??= isVideo(file.MimeType) ? crypto.randomUUID() : await Upload_GenerateGUID(file.FileName);
    // also those that were added after a failure
    if (files.length > 1) for (const one of files) one.GroupImageGUID = files[0].GroupImageGUID ?? file.GUID;
    const message = {
      LocalConversationId: to.LocalConversationId,
      IsFirstMessage: to.IsFirstMessage && i === 0,
      Message: file.Message.trim(),
      ConversationMessageGUID: file.GUID,
    };
    if (isVideo(file.MimeType)) await sendVideo(file, message, to.DesktopApplicationId);
    else {
      await announce(file, message, i + 1);
      mustGoOn();
      await upload(file, message);
    }
    mustGoOn();
    file.IsSent = true;
  }
  // the user may have closed the step and begun another message
  if (draft === (await draftOf(to))) await LocalConversationDraft_Delete(to.LocalConversationId);
}

const draftOf = async ({ LocalConversationId }: Destination) =>
  (await conversationWithDraft(LocalConversationId)).LocalConversationDraftMessage.Message;

interface Message {
  LocalConversationId: number;
  IsFirstMessage: boolean;
  Message: string;
  ConversationMessageGUID: string;
}

const announce = (file: Attachment, message: Message, CurrentRowNumber: number) =>
  LocalConversationMessageWrapper_SendFile({
    ...message,
    MIMEType: file.MimeType,
    FileName: file.FileName,
    FileSize: file.FileContent.size,
    GroupImageGUID: file.GroupImageGUID ?? '',
    CurrentRowNumber,
  });

async function upload(file: Attachment, message: Message) {
  const started = await Upload_SendFile({
    FileName: file.FileName,
    MimeType: file.MimeType,
    FileURI: file.CropImageURIToSend || file.Uri,
    CSURL: CONST_GetChattingUploadFileEntrypoint(),
    GUID: message.ConversationMessageGUID,
    SkipPushNotification: false,
    Upload_StructList: UploadStruct_Generate(message.LocalConversationId),
  });
  accept(started, ConversationMessageException);
}

async function sendVideo(file: Attachment, message: Message, DesktopApplicationId: string) {
  const { FileName, MimeType, FileContent, Uri: LocalFileURI } = file;
  const sent = await LocalConversationMessageWrapper_SendTextAndVideo({
    ...message,
    Video: { FileName, MimeType, FileContent, LocalFileURI, Size: FileContent.size },
    ApplicationId,
    DesktopApplicationId,
  });
  accept(sent, ConversationMessageException);
}
