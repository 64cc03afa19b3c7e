import { longInteger, type RecordOf, record, text } from '#app/platform';

/** A captured file, as the phone's capture facility reports it. */
export const FileRec = record('FileRec', {
  name: text,
  localURL: text,
  type: text,
  size: longInteger,
  fullPath: text,
});
export type FileRec = RecordOf<typeof FileRec>;
export const ErrorRec = record('ErrorRec', { code: text, message: text });
