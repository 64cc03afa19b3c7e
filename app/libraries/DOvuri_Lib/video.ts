import type { OnProgress } from '#app/media/AzureMediaServices_IS/requests';
import { UploadVideoBinaryToAzure } from '#app/media/AzureMediaServices_IS/upload';
import { currentUserId, formatDateTime, now, ServerFailure } from '#app/platform';
import { failureText } from './failures';
import { Document_GetExtensionByFileName } from './files';
import type { PostVideoAttachmentRec } from './records';
import { LocalGeneralSetting_GetByCode } from './settings';

/** "1234_05032024140709.MOV": who sends it, and when. */
export const videoFileName = (picked: string): string =>
  `${currentUserId()}_${formatDateTime(now(), 'ddMMyyyyHHmmss')}.${Document_GetExtensionByFileName(picked)}`;

/** Sends a picked video to the media service, which encodes it afterwards. */
export async function Video_UploadVideoToAzure(Video: PostVideoAttachmentRec, onProgress?: OnProgress) {
  try {
    const { TextValue: TransformName } = await LocalGeneralSetting_GetByCode('KOVAVIDEOTRANSFNAME');
    if (!TransformName) throw new Error('no transform is set for videos');
    const { Result, ErrorMessage, Failure } = await UploadVideoBinaryToAzure({
      FileName: Video.FileName,
      FileBinary: Video.FileContent,
      ContentType: Video.MimeType,
      TransformName,
      VideoDescription: Video.FileName,
      onProgress,
    });
    // what the server says is for the user; other texts are about requests, and in English
    if (Failure && !(Failure instanceof ServerFailure)) throw Failure;
    return { Result, ErrorMessage };
  } catch (error) {
    return { Result: false, ErrorMessage: await failureText('Video_UploadVideoToAzure', error) };
  }
}
