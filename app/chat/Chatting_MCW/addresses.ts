import notFound from './img/Chatting_MCW.img_not_found.png?no-inline';
import { AzureBlobStorage_GetImageAuthorizedURL } from './serverActions';

/** An address that opens a stored picture for some minutes; that of a placeholder when the server gives none. */
export const AzureBlobStorage_GetSASURI = async (FileUrl: string): Promise<string> =>
  (await AzureBlobStorage_GetImageAuthorizedURL({ URL: FileUrl })).AuthenticatedURL || notFound;
