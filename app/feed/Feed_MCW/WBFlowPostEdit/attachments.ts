// The images, documents and video of the post that is being edited. Images and documents wait on the server from
// the moment that they are picked, the video on the phone, and so does what a dead line held up.
import { ref } from 'vue';
import { addAttachment, removeAttachment } from '#app/feed/Feed_MCS/attachments';
import { AttachmentStrRec, PostEditAttachmentRec, PostVideoAttachmentRec } from '#app/feed/Feed_MCS/records';
import { PostAttachmentType } from '#app/feed/Feed_MCS/staticLists';
import { mustBeAccepted, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { useSource } from '#app/platform/blocks/blocks';
import type { PickedFile } from './pickers/filePicker';
import * as server from './serverActions';

const listOf = (type: number) => (type === PostAttachmentType.image ? 'ImageList' : 'FileList');

const PostAttachmentException = 'Feed_MCW.PostAttachmentException';

/** `session` answers the GUID of this editing session. */
export function useAttachments(PostId: number, session: () => string) {
  const GetAttachments = useSource(server.GetAttachments.outputs(), () => server.GetAttachments({ PostId }));
  const PostChanged = ref(false);

  /** Hands a picked file to the server. */
  async function park(AttachmentTypeId: number, row: PostEditAttachmentRec) {
    const { FileName, MimeType } = row.FileImageStr;
    const picked = { FileName, MimeType, AttachmentTypeId, BinaryData: row.FileContent };
    const parked = await server.TemporaryBlob_Save({ SessionGUID: session(), ...picked });
    row.TemporaryBlobId = mustBeAccepted(parked, PostAttachmentException).TemporaryBlobId;
    // an image still shows what was picked
    if (AttachmentTypeId === PostAttachmentType.file) row.FileContent = new Uint8Array();
  }
  /** A file that the server does not have yet is known by a number below zero. */
  let lastUnsent = 0;
  async function Handler_FileSelected(
    type: number,
    ...[FileName, MimeType, , Size, FileContent, before]: PickedFile
  ) {
    PostChanged.value = true; // from now on: one that is on its way would be lost too
    const row = PostEditAttachmentRec({
      TemporaryBlobId: --lastUnsent,
      FileImageStr: AttachmentStrRec({ FileName, MimeType, Size }),
      FileContent,
    });
    await park(type, row).catch(unlessUnreachable);
    const { data } = GetAttachments;
    data[listOf(type)] = addAttachment(data[listOf(type)], row, before);
  }
  /** Before a save: what a dead line held up goes along. */
  async function parkRest() {
    for (const type of [PostAttachmentType.image, PostAttachmentType.file])
      for (const row of GetAttachments.data[listOf(type)]) if (row.TemporaryBlobId < 0) await park(type, row);
  }

  /** The row of a stored one stays until the server knows: it would still be in the post. */
  async function Handler_FileRemove(type: number, row: PostEditAttachmentRec) {
    PostChanged.value = true;
    const { TemporaryBlobId, PostAttachmentId } = row;
    const GUID = session();
    if (TemporaryBlobId > 0)
      await server.TemporaryBlob_DeleteById({ TemporaryBlobId, GUID }).catch(unlessUnreachable);
    else if (PostAttachmentId) {
      const freed = await server.TemporaryBlob_Unsave({ GUID, PostAttachmentId, AnotherGUID: '' });
      mustBeAccepted(freed, PostAttachmentException);
    }
    const { data } = GetAttachments;
    data[listOf(type)] = removeAttachment(data[listOf(type)], row);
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
    parkRest,
    Handler_FileRemove,
    Handler_VideoSelected,
    Handler_VideoRemoved,
  };
}
export type Attachments = ReturnType<typeof useAttachments>;
