// The images and documents of a post that is being edited. A list is empty or ends with the tile that adds one.
import { PostEditAttachmentRec } from './records';

export const addAttachment = (
  rows: PostEditAttachmentRec[],
  added: Partial<PostEditAttachmentRec>,
): PostEditAttachmentRec[] => [
  ...rows.slice(0, -1),
  PostEditAttachmentRec(added),
  PostEditAttachmentRec({ IsAddAttachment: true }),
];

/** A new upload is known by its `TemporaryBlobId`, a stored attachment by its own. */
export function removeAttachment(
  rows: PostEditAttachmentRec[],
  { TemporaryBlobId, PostAttachmentId }: Pick<PostEditAttachmentRec, 'TemporaryBlobId' | 'PostAttachmentId'>,
): PostEditAttachmentRec[] {
  const at = rows.findIndex((row) =>
    TemporaryBlobId ? row.TemporaryBlobId === TemporaryBlobId : row.PostAttachmentId === PostAttachmentId,
  );
  const left = rows.filter((_, i) => i !== at);
  return left.length === 1 && left[0].IsAddAttachment ? [] : left;
}
