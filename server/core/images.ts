// Smaller copies of pictures, for lists and slow connections.
import { Refusal } from './actions';
import { pathOf, type StoredFile, storeFile } from './files';

/** More than a phone's camera puts into 10 MB. Larger ones are made to fill the memory of whoever opens them. */
const mostPixels = 100_000_000;

/**
 * A JPEG that fits into a square of this many pixels, the right way up and without what the camera wrote into it.
 * Takes the bytes or a path; fails on what is no picture.
 */
export async function smallCopy(picture: Uint8Array | string, side: number): Promise<Uint8Array> {
  // loaded when first needed: the server starts without it
  const { default: sharp } = await import('sharp');
  return sharp(picture, { limitInputPixels: mostPixels })
    .rotate()
    .resize(side, side, { fit: 'inside', withoutEnlargement: true })
    .flatten({ background: '#fff' })
    .jpeg({ quality: 75 })
    .toBuffer();
}

/** The small copy of a stored picture as a file of its own, parked like any other; refuses what is no picture. */
export async function storeSmallCopy(file: StoredFile): Promise<string> {
  const content = await smallCopy(pathOf(file), 640).catch(() => {
    throw new Refusal('Deze afbeelding is niet te openen.');
  });
  const about = { Name: file.Name, Kind: file.Kind, UserId: file.UserId, IsParked: true };
  return (await storeFile([content], about, [{ types: ['image/jpeg'], maxSize: Infinity }])).Id;
}
