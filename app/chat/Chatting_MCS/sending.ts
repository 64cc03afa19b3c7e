// Sending: the server accepts a message first, and its answer puts it into the conversation.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import type { PostVideoAttachmentRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting_GetGenericErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { Video_UploadVideoToAzure } from '#app/libraries/DOvuri_Lib/video';
import type { OnProgress } from '#app/media/AzureMediaServices_IS/requests';
import { caught, logError, UserException } from '#app/platform';
import { storeAnswer } from './answers';
import { ConversationMessageException, outcomeOf } from './outcome';
import { keepPicture } from './pictures';
import {
  ConversationMessageWrapper_SendText,
  ConversationMessageWrapper_SendTextAndVideo,
  ConversationMessageWrapperAttachment_SendFile,
} from './serverActions';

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
  /** Kept with this very text: however often that is sent, it is taken once. */
  ConversationMessageGUID?: string;
}

export const LocalConversationMessageWrapper_SendText = (text: Text) =>
  outcomeOf(
    'LocalConversationMessageWrapper_SendText',
    {},
    async () => {
      const sent = await ConversationMessageWrapper_SendText({ ConversationMessageGUID: '', ...text });
      await storeAnswer(mustBeAccepted(sent, ConversationMessageException));
    },
    withGenericText,
  );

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
export const LocalConversationMessageWrapper_SendTextAndVideo = (
  { Video, ...message }: Video,
  onProgress?: OnProgress,
) =>
  outcomeOf(
    'LocalConversationMessageWrapper_SendTextAndVideo',
    {},
    async () => {
      mustBeAccepted(await Video_UploadVideoToAzure(Video, onProgress), ConversationMessageException);
      const { FileName, MimeType: MIMEType, Size: FileSize } = Video;
      const sent = await ConversationMessageWrapper_SendTextAndVideo({
        ...message,
        FileName,
        MIMEType,
        FileSize,
      });
      await storeAnswer(mustBeAccepted(sent, ConversationMessageException));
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

/**
 * Announces a file. A refusal is raised. When the server has the file already, its answer holds the finished message; a
 * small copy of a picture then need not come back over the line.
 */
export async function LocalConversationMessageWrapper_SendFile(file: File, small?: Blob): Promise<void> {
  const answer = await ConversationMessageWrapperAttachment_SendFile(file);
  const { LocalConversationMessages } = mustBeAccepted(answer, ConversationMessageException);
  const address = LocalConversationMessages[0]?.LQFileURL;
  if (small && address)
    await keepPicture(address, small).catch((error) => logError('keepPicture', caught(error)));
  await storeAnswer(answer);
}
