import type { PostVideoAttachmentRec } from './records';
import { genericTextFor, LocalGeneralSetting_GetByCode } from './settings';

interface VideoUpload {
  FileName: string;
  FileBinary: Blob;
  ContentType: string;
  /** How the media service encodes it. */
  TransformName: string;
  VideoDescription: string;
}
type Uploader = (video: VideoUpload) => Promise<{ Result: boolean; ErrorMessage: string }>;

let upload: Uploader = async () => {
  throw new Error('there is no media service');
};
/** The media service's upload, `UploadVideoBinaryToAzure`. */
export const useVideoUploader = (uploader: Uploader) => {
  upload = uploader;
};

/** Sends a picked video to the media service, which encodes it afterwards. */
export async function Video_UploadVideoToAzure(Video: PostVideoAttachmentRec) {
  try {
    const { TextValue: TransformName } = await LocalGeneralSetting_GetByCode('KOVAVIDEOTRANSFNAME');
    if (!TransformName) throw new Error('no transform is set for videos');
    const { Result, ErrorMessage } = await upload({
      FileName: Video.FileName,
      FileBinary: Video.FileContent,
      ContentType: Video.MimeType,
      TransformName,
      VideoDescription: Video.FileName,
    });
    return { Result, ErrorMessage };
  } catch (error) {
    return { Result: false, ErrorMessage: await genericTextFor('Video_UploadVideoToAzure', error) };
  }
}
