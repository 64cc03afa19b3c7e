// The images, documents and video of the post that is being edited. Images and documents wait on the server from
// the moment that they are picked, the video on the phone.
import { ref } from 'vue';
import { addAttachment, removeAttachment } from '#app/feed/Feed_MCS/attachments';
import {
  AttachmentStrRec,
  type PostEditAttachmentRec,
  PostVideoAttachmentRec,
} from '#app/feed/Feed_MCS/records';
import { PostAttachmentType } from '#app/feed/Feed_MCS/staticLists';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { useSource } from '#app/platform/blocks/blocks';
import type { PickedFile } from './pickers/filePicker';
import * as server from './serverActions';

const listOf = (type: number) => (type === PostAttachmentType.image ? 'ImageList' : 'FileList');

const PostAttachmentException = 'Feed_MCW.PostAttachmentException';

/** `session` answers the GUID of this editing session. */
export function useAttachments(PostId: number, session: () => string) {
  const GetAttachments = useSource(server.GetAttachments.outputs(), () => server.GetAttachments({ PostId }));
  const PostChanged = ref(false);

  async function Handler_FileSelected(
    type: number,
    ...[FileName, MimeType, , Size, FileContent, before]: PickedFile
  ) {
    PostChanged.value = true; // from now on: one that is on its way would be lost too
    const parked = await server.TemporaryBlob_Save({
      SessionGUID: session(),
      BinaryData: FileContent,
      FileName,
      MimeType,
      AttachmentTypeId: type,
    });
    mustBeAccepted(parked, PostAttachmentException);
    const { data } = GetAttachments;
    const added = {
      TemporaryBlobId: parked.TemporaryBlobId,
      FileImageStr: AttachmentStrRec({ FileName, MimeType, Size }),
      ...(type === PostAttachmentType.image && { FileContent }),
    };
    data[listOf(type)] = addAttachment(data[listOf(type)], added, before);
  }

  /** The row stays until the server knows: it would still be in the post. */
  async function Handler_FileRemove(type: number, row: PostEditAttachmentRec) {
    const { TemporaryBlobId, PostAttachmentId } = row;
    const GUID = session();
    if (TemporaryBlobId) await server.TemporaryBlob_DeleteById({ TemporaryBlobId, GUID });
    else {
      const freed = await server.TemporaryBlob_Unsave({ GUID, PostAttachmentId, AnotherGUID: '' });
      mustBeAccepted(freed, PostAttachmentException);
    }
    const { data } = GetAttachments;
    data[listOf(type)] = removeAttachment(data[listOf(type)], row);
    PostChanged.value = true;
  }

  function Handler_VideoSelected(VideoFile: PostVideoAttachmentRec) {
    GetAttachments.data.Video = VideoFile;
    PostChanged.value = true;
  }
  const Handler_VideoRemoved = () => Handler_VideoSelected(PostVideoAttachmentRec());

  return {
    GetAttachments,
    PostChanged,
    Handler_FileSelected,
    Handler_FileRemove,
    Handler_VideoSelected,
    Handler_VideoRemoved,
  };
}
export type Attachments = ReturnType<typeof useAttachments>;
