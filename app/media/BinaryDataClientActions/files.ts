import { fromBase64, toBase64 } from '#app/platform';

export const Base64ToBinaryData = (Base64String: string): Uint8Array => fromBase64(Base64String);
export const BinaryDataToBase64 = (BinaryData: Uint8Array): string => toBase64(BinaryData);

/** The types of the files chosen in an upload element, as a JSON list. */
export const GetFileContentType = (UploadId: string) => listOfFiles(UploadId, ({ type }) => type);
/** Their sizes in bytes, as a JSON list. */
export const GetFileSize = (UploadId: string) => listOfFiles(UploadId, ({ size }) => size);

function listOfFiles(uploadId: string, fact: (file: File) => string | number): string {
  if (typeof FileReader === 'undefined') return '';
  const upload = document.getElementById(uploadId);
  const input = upload?.querySelector<HTMLInputElement>(':scope > input[type=file]');
  if (!input) throw new Error(`${uploadId} is no upload element`);
  return JSON.stringify([...(input.files ?? [])].map(fact));
}
