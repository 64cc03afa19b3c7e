/*
 * Makes pictures with sharp and checks what becomes of them, both directly through smallCopy and
 * by way of stored files. The started server gives the storing tests their database and data
 * folder. Sizes are read back from the files on disk, so they show what was really written.
 */
import sharp from 'sharp';
import { afterAll, expect, test } from 'vitest';
import { fileAt, pathOf, storeFile, storeSmallCopy } from './files';
import { smallCopy } from './images';
import { startTestServer } from './testing';

const server = startTestServer();
afterAll(server.close);

test('a small file that holds an enormous picture is refused', async () => {
  // 12,000 × 9,000 is 108 million pixels, over the limit of 100 million, while a single colour
  // compresses to almost nothing.
  const create = { width: 12_000, height: 9_000, channels: 3, background: '#fff' } as const;
  const picture = await sharp({ create }).png().toBuffer();
  expect(picture.length).toBeLessThan(1_000_000);
  await expect(smallCopy(1, picture, 640)).rejects.toThrow('pixel limit');
});

test('nobody waits for the many pictures of somebody else', async () => {
  const picture = (width: number) =>
    sharp({ create: { width, height: width, channels: 3, background: '#fff' } })
      .png()
      .toBuffer();
  const [large, small] = [await picture(6000), await picture(60)];
  let made = 0;
  // All twelve are asked for before the other user's picture, and queue under user 1. User 2 has a
  // queue of its own; in one shared queue, made would be 12 by then.
  const many = Array.from({ length: 12 }, async () => {
    await smallCopy(1, large, 640);
    made += 1;
  });
  await smallCopy(2, small, 640);
  expect(made).toBeLessThan(3);
  await Promise.all(many);
});

test('a stored photo does not tell where it was taken', async () => {
  const create = { width: 40, height: 20, channels: 3, background: '#fff' } as const;
  const GPS = { GPSLatitudeRef: 'N', GPSLatitude: '52/1 5/1 24/1' };
  const photo = await sharp({ create })
    .withExif({ IFD3: GPS })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();
  // Guards the test itself: without tags in the original, their absence at the end would prove
  // nothing.
  expect((await sharp(photo).metadata()).exif).toBeDefined();
  const about = { Name: 'thuis.jpg', Kind: 'photo', UserId: 1 };
  const file = await storeFile([photo], about, [{ types: ['image/jpeg'], maxSize: Infinity }]);
  const { width, height, exif } = await sharp(pathOf(file)).metadata();
  // Orientation 6 asks for a quarter turn. As that tag goes too, the pixels themselves must be
  // turned: 40 × 20 becomes 20 × 40.
  expect([width, height, exif]).toEqual([20, 40, undefined]);
});

test('the small copy of a screenshot or a panorama is sharp enough to be cut off', async () => {
  const sizes = [];
  for (const [width, height] of [
    [1200, 2600],
    [1920, 360],
    [1600, 1200],
  ]) {
    const picture = await sharp({ create: { width, height, channels: 3, background: '#fff' } })
      .png()
      .toBuffer();
    const about = { Name: 'scherm.png', Kind: 'photo', UserId: 1 };
    const file = await storeFile([picture], about, [{ types: ['image/png'], maxSize: Infinity }]);
    const copy = await fileAt(await storeSmallCopy(file));
    const small = await sharp(pathOf(copy!)).metadata();
    sizes.push([small.width, small.height]);
  }
  // The shorter side becomes 480: 1200 × 2600 shrinks by 0.4 to 480 × 1040. The panorama is only
  // 360 high and is never enlarged, so it keeps its size.
  expect(sizes).toEqual([
    [480, 1040],
    [1920, 360],
    [640, 480],
  ]);
});
