/*
 * Opens one shared document by its GUID. The address is requested first; the browser or the viewer
 * then takes it, and a failure of either is thrown with its message.
 */
import { AzureBlobStorage_OpenFile } from '#app/libraries/DOvuri_Lib/files';
import { UserException } from '#app/platform';
import { openBrowser } from '#app/platform/phone/browser';
import { File_GetByGUID, File_GetURL } from './serverActions';
import { variables } from './variables';

const DocumentException = (message: string) =>
  new UserException('DocumentSharing_MCW.DocumentException', message);

/** Opens a shared file: in the phone's browser when the server wants that, else in the viewer for its type. */
export async function openDocument(GUID: string): Promise<void> {
  const address = File_GetURL({ GUID }).then(({ URL }) => URL);
  // The browser is called before the first `await` and gets the promise, not the finished address.
  const opening = variables.DownloadUsingBrowser ? openBrowser(address, 'system') : undefined;
  const URL = await address;
  // Checked before the browser's outcome, so a missing file gives this text on both routes.
  if (!URL) throw DocumentException('Dit document is er niet meer, of is niet met je gedeeld.');
  if (opening) {
    const { message } = await opening;
    if (message) throw DocumentException(message);
    return;
  }
  const { FileName_Original, MimeType } = (await File_GetByGUID({ GUID })).FileEditStr;
  const opened = await AzureBlobStorage_OpenFile({ URL, FileName: FileName_Original, MimeType });
  if (!opened.Result) throw DocumentException(opened.ErrorMessage);
}
