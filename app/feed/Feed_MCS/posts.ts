// Checking and saving the post that the user writes.
import { failureText } from '#app/libraries/DOvuri_Lib/failures';
import { PostVideoAttachmentRec as LibraryVideoRec } from '#app/libraries/DOvuri_Lib/records';
import { CheckIfCurrentUserHasRole, OS_KOVA_ICT_Communication } from '#app/libraries/DOvuri_Lib/roles';
import { Video_UploadVideoToAzure } from '#app/libraries/DOvuri_Lib/video';
import { nextSaveNumber } from './drafts';
import { problemIn } from './postRules';
import { type PostEditAttachmentRec, PostEditStrRec, PostVideoAttachmentRec } from './records';
import { Post_CreateOrUpdate, Post_CreateOrUpdate_Communication } from './serverActions';

/**
 * `Post` is the whole edit record, which has the post proper in a `Post` of its own; hence
 * `Post.Post` below.
 */
interface Edited {
  Post: PostEditStrRec;
  ImageList: PostEditAttachmentRec[];
  FileList: PostEditAttachmentRec[];
}
interface Saved extends Edited {
  VideoAttachment: PostVideoAttachmentRec;
  GUID: string;
  StoreId: number;
  ApplicationId: string;
  DesktopApplicationId: string;
  IsDraftPost: boolean;
  /**
   * Filled in by `save` itself; a number given by the caller is overwritten.
   */
  SaveNumber: number;
}
interface Outcome {
  Success: boolean;
  ErrorMessage: string;
}

/** A draft may be kept in any state. */
export function Post_Validate({ Post }: Edited): { Result: boolean; ErrorMessage: string } {
  const isForStores = CheckIfCurrentUserHasRole(OS_KOVA_ICT_Communication);
  // An empty text means that the post may be placed, so `Result` follows from the message alone.
  const ErrorMessage = Post.Post.IsDraft ? '' : problemIn(Post, isForStores);
  return { Result: !ErrorMessage, ErrorMessage };
}

/**
 * `IsToSendFeed` is taken out here and added again when sending, because the shared `save` does
 * not know it.
 */
export const CreateOrUpdatePost_Wrapper = ({
  IsToSendFeed = false,
  ...edited
}: Partial<Saved & { IsToSendFeed: boolean }>): Promise<Outcome> =>
  save('CreateOrUpdatePost_Wrapper', edited, (post) => Post_CreateOrUpdate({ ...post, IsToSendFeed }));

export const CreateOrUpdatePost_Communication_Wrapper = (edited: Partial<Saved>): Promise<Outcome> =>
  save('CreateOrUpdatePost_Communication_Wrapper', edited, Post_CreateOrUpdate_Communication);

/**
 * The common path of both wrappers: upload the video, then hand the completed post to `send`.
 * Errors thrown on the way come back as an outcome with `Success` false.
 */
async function save(
  source: string,
  { Post = PostEditStrRec(), VideoAttachment = PostVideoAttachmentRec(), ...edited }: Partial<Saved>,
  send: (post: Saved) => Promise<Outcome>,
): Promise<Outcome> {
  try {
    // A video without content skips the upload. A failed upload returns at once, so no post is
    // saved without its video.
    if (VideoAttachment.FileContent.size > 0) {
      const uploaded = await Video_UploadVideoToAzure(LibraryVideoRec(VideoAttachment));
      if (!uploaded.Result) return { Success: false, ErrorMessage: uploaded.ErrorMessage };
    }
    // The order matters: defaults come first, what the caller gave replaces them, and the fields
    // after the spread win over both. The save number is drawn after the upload, so it follows the
    // order of sending.
    const { Success, ErrorMessage } = await send({
      GUID: '',
      StoreId: 0,
      ApplicationId: '',
      DesktopApplicationId: '',
      IsDraftPost: false,
      ...edited,
      // the server has the author's picture
      Post: { ...Post, UserAvatar_BinaryData: new Uint8Array() },
      ImageList: withoutContent(edited.ImageList),
      FileList: withoutContent(edited.FileList),
      VideoAttachment,
      SaveNumber: nextSaveNumber(),
    });
    return { Success, ErrorMessage };
  } catch (error) {
    // Callers must look at `Success`; a failed call does not reach them as an exception.
    return { Success: false, ErrorMessage: await failureText(source, error) };
  }
}

/** The uploads themselves wait on the server already. */
const withoutContent = (rows: PostEditAttachmentRec[] = []): PostEditAttachmentRec[] =>
  rows.filter((row) => !row.IsAddAttachment).map((row) => ({ ...row, FileContent: new Uint8Array() }));
