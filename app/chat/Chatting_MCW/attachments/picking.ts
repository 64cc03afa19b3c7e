// The sources of an attachment other than a video.
import { GetMultiImages } from '#app/libraries/DOvuri_Pat/images';
import type { Answer } from '#app/platform/phone/answer';
import { chooseFile } from '#app/platform/phone/fileChooser';
import type { PhoneFile } from '#app/platform/phone/files';
import { showError } from '#app/platform/screens/messages';
import { documentLimits, pictureLimits } from './checks';

/** Nothing when the user has given up, or has been told what went wrong. */
export function fileIn({ code, message, value }: Answer<PhoneFile>): PhoneFile | undefined {
  if (!value && code !== 'cancelled') showError(message);
  return value;
}

export const chooseDocument = async () => chooseFile({ accept: (await documentLimits()).types });

/** Pictures of the phone's library that may be sent, beside a number that is there already. */
export async function choosePictures(NumberOfFilesSelected: number, chosen?: () => unknown) {
  const { types: AcceptedMimes, megabytes: MaxSizeImage } = await pictureLimits();
  const asked = { NumberOfFilesSelected, AcceptedMimes, MaxSizeImage, chosen };
  return (await GetMultiImages(asked)).FilesStructure;
}
