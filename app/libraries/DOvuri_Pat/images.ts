// How many pictures belong together, and picking several at once.
import { isOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { pickPictures } from '#app/platform/phone/camera';
import { showError } from '#app/platform/screens/messages';
import { ChosenFileRec } from './records';
import * as server from './serverActions';

export const GetMaxImages = async (): Promise<number> => (await server.GetMaxImages({})).MaxImages;

const mostAtOnce = 10;

interface Picking {
  NumberOfFilesSelected: number;
  /** Separated by commas; "" accepts every picture. */
  AcceptedMimes?: string;
  /** Megabytes for each picture. */
  MaxSizeImage?: number;
  /** For other files, which this picker does not offer. */
  MaxSizeFile?: number;
  chosen?: () => unknown;
}
/** Pictures beside those that the caller already holds. What may not be sent stays out, and the user is told. */
export async function GetMultiImages({
  NumberOfFilesSelected,
  AcceptedMimes = '',
  MaxSizeImage = 10,
  chosen,
}: Picking) {
  const room = mostAtOnce - NumberOfFilesSelected;
  if (room <= 0) showError(`Je kunt niet meer dan ${mostAtOnce} afbeeldingen tegelijk versturen.`);
  const picked = room > 0 ? await pickPictures(room, { chosen }) : undefined;
  if (picked?.code === 'missing' || picked?.code === 'failed') showError(picked.message);
  const files = picked?.value ?? [];
  const accepted = files
    .filter(
      ({ type, size }) =>
        (!AcceptedMimes || isOnWhiteList(type, AcceptedMimes)) && size <= MaxSizeImage * 1024 * 1024,
    )
    .slice(0, room);
  if (accepted.length < files.length)
    showError(
      `Niet alle afbeeldingen zijn toegevoegd: meer dan ${mostAtOnce}, te groot (boven ${MaxSizeImage} MB) of niet ondersteund.`,
    );
  return {
    FilesSelected: accepted.length > 0,
    FilesStructure: accepted.map(({ uri, name, type }) =>
      ChosenFileRec({ Uri: uri, Name: name, MimeType: type }),
    ),
  };
}
