// Draws the app's icon and splash in the place of the templates' pictures, each in the size that it has there.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { root } from '../tools/setup.mjs';

export const icon = join(root, 'app/public/app-icon.svg');
export const plum = '#5A2350';

export async function drawIcons(folder) {
  const pictures = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter(({ name }) => /^(ic_launcher|splash|AppIcon).*\.png$/.test(name))
    .map((entry) => join(entry.parentPath, entry.name));
  for (const picture of pictures) {
    const { width, height } = await sharp(picture).metadata();
    // Android cuts a shape of its own out of the foreground
    const part = /splash/.test(picture) ? 1 / 3 : /foreground/.test(picture) ? 3 / 4 : 1;
    const size = Math.round(Math.min(width, height) * part);
    const drawn = await sharp(icon, { density: 300 }).resize(size, size).toBuffer();
    await sharp({ create: { width, height, channels: 3, background: plum } })
      .composite([{ input: drawn }])
      // Apple's store refuses an icon that could be seen through
      .removeAlpha()
      .png()
      .toFile(picture);
  }
}
