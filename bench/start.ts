import { readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import { measure } from './harness';

measure('script and style before the first screen, compressed', '250 kB', async ({ phone, address }) => {
  const page = await phone();
  await page.goto(address);
  await page.locator('.screen').first().waitFor();
  // the SQL engine loads in its worker, which this list leaves out
  const paths = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname),
  );
  const files = paths.filter((path) => /\.(js|css)$/.test(path));
  const sizes = await Promise.all(
    files.map(async (path) => gzipSync(await readFile(`dist${path}`), { level: 9 }).length),
  );
  return sizes.reduce((sum, size) => sum + size, 0) / 1000;
});
