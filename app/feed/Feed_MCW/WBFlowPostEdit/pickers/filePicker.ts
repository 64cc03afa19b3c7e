// What the pickers of images and of documents do with a file that the user picked.

import type { ExtractPropTypes } from 'vue';
import type { PostEditAttachmentRec } from '#app/feed/Feed_MCS/records';
import { useFileLoading } from '#app/libraries/DOvuri_Pat/fileLoading';
import { boolean, startingAt } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import type { Answer } from '#app/platform/phone/answer';
import type { PhoneFile } from '#app/platform/phone/files';
import { closeMessage, showError } from '#app/platform/screens/messages';
import { refusalOf, useLimits } from './limits';

/**
 * The values are raised by position, so handOver and the handlers of FileSelected must keep to
 * this order.
 */
export type PickedFile = [
  FileName: string,
  MimeType: string,
  FileURI: string,
  FileSize: number,
  FileContent: Uint8Array,
  /** It comes before this one, not at the end. */
  Before?: PostEditAttachmentRec,
];

export const filePickerProps = {
  ...inputs({ IsOnline: startingAt(boolean, true) }),
  FileSelected: event<PickedFile>(),
  FileRemove: event<[PostEditAttachmentRec]>(),
  ToggleLoading: event<[boolean]>(),
};

/**
 * Shared by the pickers, which differ only in the codes of their settings. Until both the type and
 * the size setting are there, the limits are an empty list of types and 0 megabytes.
 */
export function useFilePicker(
  props: ExtractPropTypes<typeof filePickerProps>,
  codes: { types: string; size: string; extensions: string },
) {
  const { raise } = useBlock(props);
  const limits = useLimits(codes, { needsBoth: true });
  const { whileLoading, sinceChosen } = useFileLoading((isLoading) => raise(props.ToggleLoading, isLoading));

  // A cancelled choice ends without a word and leaves an earlier message standing; an answer
  // without a file shows its own message. Only a real file goes on to the checks, and its bytes
  // are read after it has passed them.
  async function handOver({ code, message, value: file }: Answer<PhoneFile>, before?: PostEditAttachmentRec) {
    if (code === 'cancelled') return;
    if (!file) return showError(message);
    closeMessage(); // it was about the file before
    await whileLoading(async () => {
      // The maximum itself is still allowed: with 5 megabytes a file of 5,242,880 bytes passes and
      // one byte more is refused.
      const refusal = await refusalOf(file, limits.value, codes.extensions);
      if (refusal) return showError(refusal);
      const { name, type, uri, size } = file;
      const content = new Uint8Array(await file.content.arrayBuffer());
      // Awaited, so that the loading covers the parent's handling of the file too.
      await raise(props.FileSelected, name, type, uri, size, content, before);
    });
  }
  // Counts as loading in the same way as an addition.
  const remove = (row: PostEditAttachmentRec) => whileLoading(() => raise(props.FileRemove, row));
  return { raise, limits, sinceChosen, handOver, remove };
}

/** A row is new or stored, and the add tile neither. */
export const keyOf = (row: PostEditAttachmentRec) => `${row.PostAttachmentId}-${row.TemporaryBlobId}`;
