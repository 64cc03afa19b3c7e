// What the phone asks about the shared documents. Each answer holds only what is shared with the caller.
import { FileEditStrRec, FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import {
  File_GetByGUID,
  File_GetURL,
  GetDownloadUsingBrowserFlag,
  GetFiles,
  Wrapper_SetFavourite,
} from '#app/documents/DocumentSharing_MCW/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { addressOf, signedAddress } from '../core/files';
import { settingOf } from '../libraries/generalSettings';
import { documentFor, documentsFor } from './sharing';
import { DocumentAudience, FavouriteDocument } from './tables';

// Favourites and documents are read apart and matched on FileGUID. A favourite whose document is
// no longer shared with the user keeps its row but shows in neither list, because both are built
// from what documentsFor returns.
serve(GetFiles, signedIn, async (_, { userId }) => {
  const marked = await FavouriteDocument.rows((q) => q.where('UserId', '=', userId));
  const favourites = new Set(marked.map(({ FileGUID }) => FileGUID));
  const Files = (await documentsFor(userId)).map((document) =>
    FileStrRec({
      ...document,
      IsFavourite: favourites.has(document.FileGUID),
      FileURL: addressOf({ Id: document.FileGUID, Name: document.FileName_Original }),
    }),
  );
  return { Files, FavoriteFiles: Files.filter(({ IsFavourite }) => IsFavourite) };
});

// The address is signed only after documentFor has found the document for this caller; otherwise
// URL stays undefined.
serve(File_GetURL, signedIn, async ({ GUID }, caller) => {
  const document = await documentFor(caller.userId, GUID);
  return { URL: document && (await signedAddress(GUID, caller)) };
});

// An unknown and an unshared document get the same empty answer. A document for everyone has no
// audience rows, so its Id_List is empty.
serve(File_GetByGUID, signedIn, async ({ GUID }, { userId }) => {
  const document = await documentFor(userId, GUID);
  if (!document) return {};
  const audience = await DocumentAudience.rows((q) => q.where('FileGUID', '=', GUID));
  const Id_List = audience.map(({ EntityId }) => EntityId);
  return { FileEditStr: FileEditStrRec({ ...document, Id_List }) };
});

/** Marks a document as one of the user's favourites, or no longer. */
export async function setFavourite(UserId: number, FileGUID: string, IsFavourite: boolean) {
  // This comes before both branches, so unmarking too is refused once the document is no longer
  // shared.
  if (!(await documentFor(UserId, FileGUID)))
    throw new Refusal('Dit document is er niet meer, of is niet met je gedeeld.');
  // The key is user plus document, so marking twice still leaves one row.
  if (IsFavourite) await FavouriteDocument.createOrUpdate({ UserId, FileGUID });
  else await FavouriteDocument.delete({ UserId, FileGUID });
}

serve(Wrapper_SetFavourite, signedIn, async ({ FileGUID, IsFavourite }, { userId }) => {
  // A Refusal thrown in setFavourite passes through here; the empty answer means that it
  // succeeded.
  await setFavourite(userId, FileGUID, IsFavourite);
  return {};
});

serve(GetDownloadUsingBrowserFlag, signedIn, async () => ({
  GetDownloadUsingBrowserFlag: (await settingOf('DOCUMENTSINBROWSER')).BooleanValue,
}));
