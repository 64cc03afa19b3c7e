// Sends one file in the background: the server names it first, the phone's transfer brings it, and a push tells
// what became of it.
import { Domain_Get } from '#app/libraries/DOvuri_Lib/platform';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { currentUserId, type Outcome } from '#app/platform';
import { writeFile } from '#app/platform/phone/files';
import { resizeImage } from '#app/platform/phone/images';
import { isTransferAvailable, startUpload, type Transfer } from '#app/platform/phone/transfer';
import { FileStructRec, type Upload_StructRec } from './records';
import { Espace_GetNameWrapper, TempBlob_GenerateGUID } from './serverActions';

interface Header {
  Name: string;
  Value: string;
}

interface Upload {
  FileName: string;
  MimeType: string;
  /** Where the file lies on the phone. */
  FileURI: string;
  /** Who takes the file on the server. */
  CSURL: string;
  GUID: string;
  SkipPushNotification?: boolean;
  /** What else the server's taker wants to know. */
  Upload_StructList: Upload_StructRec[];
}

/** The name under which the server expects the file; each file needs its own. */
export const Upload_GenerateGUID = async (FileName: string): Promise<string> =>
  (await TempBlob_GenerateGUID({ FileName })).GUID;

export async function URL_Get(): Promise<string> {
  const { eSpaceName } = await Espace_GetNameWrapper({});
  return `https://${Domain_Get()}/${eSpaceName}/rest/DideDovor/Chomp`;
}

export const Upload_SimpleHeaderBuild = (header: Header): Header => ({ ...header });

/** A header takes one line of plain characters; the server decodes the rest. */
const inHeader = (value: string) => value.replace(/[^\x20-\x7e]|%/gu, encodeURIComponent);

export function Upload_BuildHeaders({
  Upload_StructList,
  SkipPushNotification = false,
  UserId = 0,
  FileName,
  MimeType,
  FileURI,
  CSURL,
  GUID,
}: Upload & { UserId?: number }): Header[] {
  const values = { FileName, MimeType, FileURI, UserId, CSURL, GUID, SkipPushNotification };
  return [
    ...Upload_StructList.map(({ Key, Value }) => [Key, Value]),
    ...Object.entries(values).map(([name, value]) => [name, String(value)]),
  ].map(([Name, value]) => Upload_SimpleHeaderBuild({ Name, Value: inHeader(value) }));
}

/** Ends when the transfer has started: `Result` says no more than that, and `Transfer` tells what becomes of it. */
export async function Upload_SendFile(upload: Upload): Promise<Outcome & { Transfer?: Transfer }> {
  const headers = Upload_BuildHeaders({ ...upload, UserId: currentUserId() });
  const address = await URL_Get();
  if (!isTransferAvailable()) return { Result: false, ErrorMessage: 'File Transfer PLugin Not Available' };
  const Transfer = startUpload({
    address,
    file: upload.FileURI,
    type: upload.MimeType,
    headers: Object.fromEntries(headers.map(({ Name, Value }) => [Name, Value])),
  });
  return { Result: true, ErrorMessage: '', Transfer };
}

/** Gives a picked file that exists only as content a place on the phone; pictures are made smaller on the way. */
export async function Upload_GetFileURI(File: FileStructRec) {
  const settings = await LocalGeneralSetting.rows((q) => q.where('Code', '=', 'KOVAIMGMIMEWHITELIST'));
  const isPicture = settings.some(({ TextValue }) => isOnWhiteList(File.MimeType, TextValue));
  const FileContent = isPicture
    ? await resizeImage(File.FileContent, { width: 1920, height: 1920 })
    : File.FileContent;
  // a second file of that name must not replace one that is still being sent
  const { code, message, value } = await writeFile(`${crypto.randomUUID()}-${File.FileName}`, FileContent);
  const IsError = !FileSystem_GetSuccessFromCode(code);
  return { IsError, ErrorMessage: IsError ? message : '', FileURI: value ?? '', FileContent };
}

export const Upload_ResetFile = (): FileStructRec => FileStructRec();

export const FileSystem_GetSuccessFromCode = (ErrorCode: string): boolean => ErrorCode === '0';
/** The transfer also says success with an empty code. */
export const FileTransfer_GetSuccessFromCode = (ErrorCode: string): boolean => ['0', ''].includes(ErrorCode);
