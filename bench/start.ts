import { readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { comeIn, signIn } from '../e2e/people';
import { measure } from './harness';
import { startUntil, type Thing, timeOfStart } from './inSight';

/** Of the files that the page asks for until the thing is in sight. The SQL engine runs beside it, and does not count. */
async function kilobytesBefore(page: Page, address: string, thing: Thing): Promise<number> {
  const seenAt = await startUntil(page, address, thing);
  await page.waitForTimeout(1000); // a file is listed when it has come
  const paths = await page.evaluate(
    (until) =>
      performance
        .getEntriesByType('resource')
        .filter(({ startTime }) => startTime < until)
        .map(({ name }) => new URL(name).pathname),
    seenAt,
  );
  const files = new Set(paths.filter((path) => /\.(js|css)$/.test(path) && !path.includes('/worker-')));
  const sizes = await Promise.all(
    [...files].map(
      async (path) => gzipSync(await readFile(`${process.env.BUILD_DIR}${path}`), { level: 9 }).length,
    ),
  );
  return sizes.reduce((sum, size) => sum + size, 0) / 1000;
}

measure('script and style before the sign-in screen, compressed', '200 kB', async ({ phone, address }) =>
  kilobytesBefore(await phone(), address, { selector: 'button', text: 'Inloggen' }),
);

measure('script and style before the first post, compressed', '200 kB', async ({ phone, address }) => {
  const page = await phone();
  await page.goto(address);
  await comeIn(page, 'Daan');
  await page.goto('about:blank');
  return kilobytesBefore(page, address, { selector: '.feed-post-text' });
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
