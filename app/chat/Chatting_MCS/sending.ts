// Sending: the server accepts a message first, then the conversation shows it as its last one.
import type { PostVideoAttachmentRec } from '#app/libraries/DOvuri_Lib/records';
import {
  LocalGeneralSetting_GetByCode,
  LocalGeneralSetting_GetGenericErrorMessage,
} from '#app/libraries/DOvuri_Lib/settings';
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { Video_UploadVideoToAzure } from '#app/libraries/DOvuri_Lib/video';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId, type DateTime, UserException } from '#app/platform';
import { transaction } from '#app/platform/store/store';
import { storeAnswer } from './answers';
import { settleEarlyAttachment } from './attachmentPushes';
import { accept, ConversationMessageException, outcomeOf } from './outcome';
import { GetLocalConversationById, GetLocalConversationMessageById, GetLocalUserById } from './queries';
import { LocalConversationMessageRec } from './records';
import { LocalConversation_CreateOrUpdate } from './rows';
import {
  ConversationMessageWrapper_SendText,
  ConversationMessageWrapper_SendTextAndVideo,
  ConversationMessageWrapperAttachment_SendFile,
} from './serverActions';
import { MessageType } from './staticLists';

const withGenericText = {
  textFor: (error: Error) =>
    error instanceof UserException ? error.message : LocalGeneralSetting_GetGenericErrorMessage(),
};

interface Text {
  LocalConversationId: number;
  Message: string;
  IsFirstMessage: boolean;
  ApplicationId: string;
  DesktopApplicationId: string;
  /** The quoted message; all empty without one. */
  ReplyMsgGUID: string;
  ReplyMsgDescription: string;
  ReplyMsgFileURL: string;
  ReplyMsgUser: string;
  ReplyMsgMessageType: string;
  ReplyMsgFilename: string;
  GroupImageGUID: string;
}

export const LocalConversationMessageWrapper_SendText = (text: Text) =>
  outcomeOf(
    'LocalConversationMessageWrapper_SendText',
    {},
    () =>
      takenOnce(text, async (ConversationMessageGUID) => {
        const sent = await ConversationMessageWrapper_SendText({ ...text, ConversationMessageGUID });
        const { CreationDateTime } = accept(sent, ConversationMessageException);
        await showAsLast(text.LocalConversationId, text.Message, CreationDateTime);
      }),
    withGenericText,
  );

interface Failed {
  GUID: string;
  at: number;
}
/** Texts whose sending failed, by all that was sent. */
const failed = new Map<string, Failed>();

/** After a failure the server may have the text all the same: sent again, it keeps its GUID and is taken once. */
async function takenOnce(text: Text, send: (GUID: string) => Promise<void>) {
  const content = JSON.stringify([currentUserId(), text]);
  const before = failed.get(content);
  failed.delete(content);
  const GUID = before && (await isRepeated(before)) ? before.GUID : crypto.randomUUID();
  try {
    await send(GUID);
  } catch (error) {
    if (!(error instanceof UserException)) failed.set(content, { GUID, at: Date.now() });
    throw error;
  }
}

/** Once the first one stands in the conversation, somebody who types the same some time later means it anew. */
const isRepeated = async ({ GUID, at }: Failed): Promise<boolean> =>
  Date.now() - at < 60_000 || !(await GetLocalConversationMessageById(GUID));

interface Video {
  LocalConversationId: number;
  Message: string;
  IsFirstMessage: boolean;
  Video: PostVideoAttachmentRec;
  ConversationMessageGUID: string;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** The video goes to the media service; the message then names it. */
export const LocalConversationMessageWrapper_SendTextAndVideo = ({ Video, ...message }: Video) =>
  outcomeOf(
    'LocalConversationMessageWrapper_SendTextAndVideo',
    {},
    async () => {
      accept(await Video_UploadVideoToAzure(Video), ConversationMessageException);
      const { FileName, MimeType: MIMEType, Size: FileSize } = Video;
      const sent = await ConversationMessageWrapper_SendTextAndVideo({
        ...message,
        FileName,
        MIMEType,
        FileSize,
      });
      const { CreationDateTime } = accept(sent, ConversationMessageException);
      await showAsLast(message.LocalConversationId, message.Message, CreationDateTime);
    },
    withGenericText,
  );

interface File {
  LocalConversationId: number;
  Message: string;
  IsFirstMessage: boolean;
  MIMEType: string;
  FileName: string;
  FileSize: number;
  /** The GUID under which the file itself is uploaded. */
  ConversationMessageGUID: string;
  GroupImageGUID: string;
  /** Its place among the files that are sent together. */
  CurrentRowNumber: number;
}

/** Announces a file. A refusal is raised; a push tells later that the file has come. */
export async function LocalConversationMessageWrapper_SendFile(file: File): Promise<void> {
  const answer = accept(
    await ConversationMessageWrapperAttachment_SendFile(file),
    ConversationMessageException,
  );
  const sent = await sentByMe(answer.CreationDateTime, MessageStatus.processing);
  const pictures = await LocalGeneralSetting_GetByCode('KOVAIMGMIMEWHITELIST');
  const isPicture = isOnWhiteList(file.MIMEType, pictures.TextValue);
  const message = LocalConversationMessageRec({
    Id: file.ConversationMessageGUID,
    ConversationId: file.LocalConversationId,
    MessageTypeId: isPicture ? MessageType.image : MessageType.document,
    Message: file.Message,
    MessageStatusId: MessageStatus.processing,
    CreatedByUserDisplayName: sent.LastMessageUserDisplayName,
    CreatedBy: currentUserId(),
    CreatedOn: answer.CreationDateTime,
    IsSynced: true,
    FileName: file.FileName,
    MimeType: file.MIMEType,
    Size: file.FileSize,
    GroupImageGUID: file.GroupImageGUID,
  });
  // somebody's answer may have come in between
  const isLast = answer.LocalConversation.IsLastMessageSentByMe;
  await storeAnswer({
    AnsweredOn: answer.AnsweredOn,
    conversations: [{ ...answer.LocalConversation, ...(isLast && sent) }],
    messages: [message],
  });
  await settleEarlyAttachment(message.Id);
}

/** The sender's part of a conversation's last message. */
async function sentByMe(LastMessageDateTime: DateTime, MessageStatusId: number) {
  const me = await GetLocalUserById(currentUserId());
  return {
    LastMessageLocalUserId: currentUserId(),
    LastMessageUserDisplayName: me?.Name ?? '',
    LastMessageDateTime,
    IsLastMessageSentByMe: true,
    MessageStatusId,
    IsActive: true,
  };
}

async function showAsLast(ConversationId: number, LastMessage: string, sentOn: DateTime) {
  const sent = await sentByMe(sentOn, MessageStatus.sent);
  await transaction(async (within) => {
    const row = await GetLocalConversationById(ConversationId, within);
    // somebody's answer may have come in between
    if (!row || row.LastMessageDateTime > sentOn) return;
    await LocalConversation_CreateOrUpdate({ ...row, LastMessage, ...sent }, within);
  });
}
