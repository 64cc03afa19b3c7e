// Saves pictures of a conversation among the user's own.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { UserException } from '#app/platform';
import { saveToGallery } from '#app/platform/phone/gallery';
import { ConversationMessageException, outcomeOf } from './outcome';
import { AzureBlobStorage_GetFile } from './serverActions';
import { LocalConversationMessage } from './tables';

/**
 * Hands the bytes from storage to the phone's gallery. A failure is thrown, not answered, so that
 * it ends the caller's loop and outcomeOf turns it into `Result` and `ErrorMessage`.
 */
async function save(FileURL: string, FileName: string, MimeType: string) {
  const { Binary } = mustBeAccepted(
    await AzureBlobStorage_GetFile({ FileURL }),
    ConversationMessageException,
  );
  const picture = new Blob([Binary as Uint8Array<ArrayBuffer>], { type: MimeType });
  const { code, message } = await saveToGallery(picture, FileName);
  // Only the code '0' counts as saved. As a UserException the gallery's message reaches the user
  // and is not logged as an error.
  if (code !== '0') throw new UserException(ConversationMessageException, message);
}

/** All pictures that were sent together; the first that fails ends it. */
export const DownloadAndSave_MultiImage = (GroupImageGUID: string) =>
  outcomeOf('DownloadAndSave_MultiImage', {}, async () => {
    if (!GroupImageGUID) return; // that would be every picture sent by itself
    const messages = await LocalConversationMessage.rows((q) =>
      q.where('GroupImageGUID', '=', GroupImageGUID).where('FileURL', '<>', '').orderBy('CreatedOn'),
    );
    // One after the other, in the order of sending. Pictures saved before a failure are not taken
    // back.
    for (const { FileURL, FileName, MimeType } of messages) await save(FileURL, FileName, MimeType);
  });

export const DownloadAndSave_ImageGivenUrl = (FileURL: string) =>
  outcomeOf('DownloadAndSave_ImageGivenUrl', {}, async () => {
    // Without a row the picture is still saved, as foto.jpg and without a type; an empty file name
    // falls back to foto.jpg too.
    const message = await LocalConversationMessage.first((q) => q.where('FileURL', '=', FileURL));
    await save(FileURL, message?.FileName || 'foto.jpg', message?.MimeType ?? '');
  });
