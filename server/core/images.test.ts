import sharp from 'sharp';
import { expect, test } from 'vitest';
import { smallCopy } from './images';

test('a small file that holds an enormous picture is refused', async () => {
  const create = { width: 12_000, height: 9_000, channels: 3, background: '#fff' } as const;
  const picture = await sharp({ create }).png().toBuffer();
  expect(picture.length).toBeLessThan(1_000_000);
  await expect(smallCopy(picture, 640)).rejects.toThrow('pixel limit');
});
