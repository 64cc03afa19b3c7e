// Smaller copies of pictures, for lists and slow connections, and photos without what the camera wrote into them.
// One person's are made one after the other: together they would take the threads that everybody's answers need.
import { inTurn } from './turns';

/** More than a phone's camera puts into 10 MB. Larger ones are made to fill the memory of whoever opens them. */
const limitInputPixels = 100_000_000;

async function opened(picture: Uint8Array | string) {
  // loaded when first needed: the server starts without it
  const { default: sharp } = await import('sharp');
  return sharp(picture, { limitInputPixels });
}

/**
 * A JPEG whose shorter side has this many pixels, the right way up and without what the camera wrote into it: where it
 * is shown, the ends of a long picture are cut off, and what is left must be sharp. Takes the bytes or a path; fails
 * on what is no picture.
 */
export const smallCopy = (userId: number, picture: Uint8Array | string, side: number): Promise<Uint8Array> =>
  inTurn(`pictures of ${userId}`, async () =>
    (await opened(picture))
      .rotate()
      .resize(side, side, { fit: 'outside', withoutEnlargement: true })
      .flatten({ background: '#fff' })
      .jpeg({ quality: 75 })
      .toBuffer(),
  );

/** The same photo without the place and time that the camera wrote into it; nothing when it tells none. */
export const withoutTags = (userId: number, path: string): Promise<Uint8Array | undefined> =>
  inTurn(`pictures of ${userId}`, async () => {
    const photo = await opened(path);
    try {
      const { exif, xmp, iptc } = await photo.metadata();
      return exif || xmp || iptc ? await photo.rotate().jpeg().toBuffer() : undefined;
    } catch {
      return undefined; // not a whole picture: whoever takes it finds out
    }
  });
