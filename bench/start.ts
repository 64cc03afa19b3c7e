import { readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import { signIn } from '../e2e/people';
import { measure } from './harness';
import { timeOfStart } from './inSight';

measure('script and style before the first screen, compressed', '200 kB', async ({ phone, address }) => {
  const page = await phone();
  await page.goto(address);
  await page.locator('.screen').first().waitFor();
  // the SQL engine loads in its worker, which this list leaves out
  const paths = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname),
  );
  const files = paths.filter((path) => /\.(js|css)$/.test(path));
  const sizes = await Promise.all(
    files.map(
      async (path) => gzipSync(await readFile(`${process.env.BUILD_DIR}${path}`), { level: 9 }).length,
    ),
  );
  return sizes.reduce((sum, size) => sum + size, 0) / 1000;
});

measure('start to the first content from the store, slowed 4×', '0.8 s', async ({ phone, address }) => {
  const page = await phone();
  await page.goto(address);
  await signIn(page, 'Sanne');
  await page.getByRole('button', { name: 'Bilthoven' }).waitFor();
  return timeOfStart(page.context(), `${address}/Velaro/SelectStore`, {
    selector: '.row-title',
    text: 'Bilthoven',
  });
});
