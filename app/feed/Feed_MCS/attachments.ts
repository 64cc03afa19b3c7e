// The images and documents of a post that is being edited. A list is empty or ends with the tile that adds one.
import { PostEditAttachmentRec } from './records';

type Known = Pick<PostEditAttachmentRec, 'TemporaryBlobId' | 'PostAttachmentId'>;

/** A new upload is known by its `TemporaryBlobId`, a stored attachment by its own. */
const placeOf = (rows: PostEditAttachmentRec[], { TemporaryBlobId, PostAttachmentId }: Known) =>
  rows.findIndex((row) =>
    TemporaryBlobId ? row.TemporaryBlobId === TemporaryBlobId : row.PostAttachmentId === PostAttachmentId,
  );

/** It comes last, or before one whose place it is to take. */
export function addAttachment(
  rows: PostEditAttachmentRec[],
  added: Partial<PostEditAttachmentRec>,
  before?: Known,
): PostEditAttachmentRec[] {
  const present = rows.slice(0, -1);
  const at = before ? placeOf(present, before) : -1;
  present.splice(at < 0 ? present.length : at, 0, PostEditAttachmentRec(added));
  return [...present, PostEditAttachmentRec({ IsAddAttachment: true })];
}

export function removeAttachment(rows: PostEditAttachmentRec[], removed: Known): PostEditAttachmentRec[] {
  const at = placeOf(rows, removed);
  const left = rows.filter((_, i) => i !== at);
  return left.length === 1 && left[0].IsAddAttachment ? [] : left;
}
