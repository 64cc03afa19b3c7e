// Smaller copies of pictures, for lists and slow connections.

/**
 * A JPEG that fits into a square of this many pixels, the right way up and without what the camera wrote into it.
 * Takes the bytes or a path; fails on what is no picture.
 */
export async function smallCopy(picture: Uint8Array | string, side: number): Promise<Uint8Array> {
  // loaded when first needed: the server starts without it
  const { default: sharp } = await import('sharp');
  return sharp(picture)
    .rotate()
    .resize(side, side, { fit: 'inside', withoutEnlargement: true })
    .flatten({ background: '#fff' })
    .jpeg({ quality: 75 })
    .toBuffer();
}
