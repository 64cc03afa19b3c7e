// Answers about documents, and files on the phone. What goes wrong stands in `Result` and `ErrorMessage`.
import { fromBase64 } from '#app/platform';
import { fetchFile } from '#app/platform/calls/fetchFile';
import { fileSize } from '#app/platform/fileSize';
import { type Answer, answer, valueOf } from '#app/platform/phone/answer';
import { pickPicture, pickVideo, takePicture } from '#app/platform/phone/camera';
import { readFile, writeFile } from '#app/platform/phone/files';
import { viewFile } from '#app/platform/phone/fileViewer';
import { failureText } from './failures';
import { FileRec } from './records';
import { AzureBlobStorage_GetSASURI } from './serverActions';
import { LocalGeneralSetting_GetByCode } from './settings';
import { isOnWhiteList } from './texts';

/** A kilobyte counts 1000 bytes here. */
export const Document_ConvertByteToKilobyte = (ByteNumber: number): number => Math.trunc(ByteNumber / 1000);

/** Times 0.00000095367432 in exact decimals: whole numbers first, the point last. */
export const Document_ConvertByteToMegabyte = (ByteNumber: number): number =>
  Number(`${BigInt(ByteNumber) * 95367432n}e-14`);

/** "1.5 MB" */
export const Format_FileSize = (Size: number): string => fileSize(Size);

/** Without the point; a name without one is its own extension. */
export const Document_GetExtensionByFileName = (FileName: string): string =>
  FileName.slice(FileName.lastIndexOf('.') + 1).slice(0, 255);

/** Whether images or documents of this type may be sent. */
export async function Document_CheckSupportedMIMEType(MimeType: string): Promise<boolean> {
  for (const code of ['KOVAIMGMIMEWHITELIST', 'KOVADOCMIMEWHITELIST']) {
    if (isOnWhiteList(MimeType, (await LocalGeneralSetting_GetByCode(code)).TextValue)) return true;
  }
  return false;
}

export const File_GetSize = (FileContent: Uint8Array): number => FileContent.length;

const asOutcome = ({ code, message }: Answer<unknown>) => ({ Result: code === '0', ErrorMessage: message });
/** Leaving the camera or the library without a choice is no failure. */
const choice = (answer: Answer<unknown>) =>
  answer.code === 'cancelled'
    ? { NoImageSelected: true, Result: true, ErrorMessage: '' }
    : { NoImageSelected: false, ...asOutcome(answer) };

export async function File_GetDataFromURI_WithoutBinary(URI: string) {
  const read = await readFile(URI);
  const { name = '', type = '', size = 0 } = read.value ?? {};
  return {
    File: FileRec({ FileName: name, MimeType: type, FileSize: size, FileURI: read.value && URI }),
    ...asOutcome(read),
  };
}

interface PictureWishes {
  ImageQuality?: number;
  ImageWidth?: number;
  ImageHeight?: number;
  /** False: from the photo library. */
  UseCamera: boolean;
}
export async function File_GetImageURI_New(wishes: PictureWishes) {
  const { ImageQuality = 60, ImageWidth = 1920, ImageHeight = 1920, UseCamera } = wishes;
  const picture = await (UseCamera ? takePicture : pickPicture)({
    quality: ImageQuality,
    width: ImageWidth,
    height: ImageHeight,
  });
  const read = await answer(async () => new Uint8Array(await valueOf(picture).content.arrayBuffer()));
  return { URI: picture.value?.uri ?? '', Image: read.value ?? new Uint8Array(), ...choice(read) };
}

export async function File_GetVideoURI() {
  const video = await pickVideo();
  const uri = video.value?.uri ?? '';
  return { URI: uri.startsWith('/') ? `file://${uri}` : uri, ...choice(video) };
}

/** Opens a document in the phone's viewer for its type. */
export async function File_Open({ FileName, Binary }: { FileName: string; Binary: Uint8Array | Blob }) {
  const written = await writeFile(FileName, Binary);
  return asOutcome(written.code === '0' ? await viewFile(written.value) : written);
}

/** Fetches a stored file and opens it; never fails otherwise than in its answer. */
export async function AzureBlobStorage_OpenFile(file: { URL: string; FileName: string; MimeType: string }) {
  try {
    const { SASURI } = await AzureBlobStorage_GetSASURI({ URI: file.URL });
    if (!SASURI)
      return { Result: false, ErrorMessage: 'Dit bestand is er niet meer, of is niet met je gedeeld.' };
    return await File_Open({ FileName: file.FileName, Binary: await fetchFile(SASURI) });
  } catch (error) {
    return { Result: false, ErrorMessage: await failureText('AzureBlobStorage_OpenFile', error) };
  }
}

const unknownType = 'application/octet-stream';
/** Types that the web view does not know by itself. */
const typesByExtension = new Map([
  ['pages', 'application/x-iwork-pages-sffpages'],
  ['numbers', 'application/x-iwork-numbers-sffnumbers'],
]);

/** The type of the file that was chosen in an upload control. */
export function JS_GetMIMEByUploadWidgetId({
  UploadId,
  Filename,
}: {
  UploadId: string;
  Filename: string;
}): string {
  const control = document
    .getElementById(UploadId)
    ?.querySelector<HTMLInputElement>(':scope > input[type=file]');
  const chosen = control?.files?.[0];
  if (!chosen) return unknownType;
  return chosen.type || (typesByExtension.get(Document_GetExtensionByFileName(Filename)) ?? unknownType);
}

/** Type and size of a file from the data address that a file reader has made of it. */
export function JS_GetMIMETypeAndSize(DataURL: string) {
  const [type, content] = DataURL.split(';');
  const MimeType = type.slice(type.lastIndexOf(':') + 1);
  try {
    if (content === undefined) throw new Error('there is no content');
    const SizeInBytes = fromBase64(content.slice(content.lastIndexOf(',') + 1)).length;
    return { MimeType, SizeInBytes, Result: true, ErrorMessage: '' };
  } catch (error) {
    return { MimeType, SizeInBytes: 0, Result: false, ErrorMessage: (error as Error).message };
  }
}
