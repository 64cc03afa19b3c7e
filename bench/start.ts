/*
 * Measures how much script and style a start of the app costs, and how long a start takes, on a
 * phone from the bench. The size is found by noting the requests, keeping those that began before
 * the awaited thing was seen, and gzipping the built files they name. Both size measures take that
 * path and report a second figure with the engine included; the last measure times a start
 * instead.
 */
import { readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import type { Page, Request } from 'playwright-core';
import { comeIn, signIn } from '../e2e/people';
import { type Bench, measure } from './harness';
import { startUntil, type Thing, timeOfStart } from './inSight';

const isEngine = (path: string) => /\/worker-|\.wasm$/.test(path);

/** Of the files that the page and its worker ask for until the thing is in sight. */
async function kilobytesBefore(
  page: Page,
  address: string,
  thing: Thing,
  withEngine: boolean,
): Promise<number> {
  const asked: Request[] = [];
  // Listens before the start, or the first requests would go uncounted.
  page.on('request', (request) => asked.push(request));
  const seenAt = await startUntil(page, address, thing);
  // seenAt counts from the page's time origin and startTime from 1970, so the origin is added to
  // compare them: 900 with an origin of 5,000 gives 5,900.
  const until = seenAt + (await page.evaluate(() => performance.timeOrigin));
  await Promise.all(asked.map((request) => request.response())); // only then it knows when it began
  // A set, since a file that is asked for twice should count once.
  const files = new Set(
    asked
      .filter((request) => request.timing().startTime < until)
      .map((request) => new URL(request.url()).pathname)
      .filter((path) => /\.(js|css|wasm)$/.test(path) && (withEngine || !isEngine(path))),
  );
  const sizes = await Promise.all(
    [...files].map(
      async (path) => gzipSync(await readFile(`${process.env.BUILD_DIR}${path}`), { level: 9 }).length,
    ),
  );
  return sizes.reduce((sum, size) => sum + size, 0) / 1000;
}

for (const [what, before] of Object.entries({
  'the sign-in screen': async ({ phone, address }: Bench, withEngine: boolean) =>
    kilobytesBefore(await phone(), address, { selector: 'button', text: 'Inloggen' }, withEngine),
  'the first post': async ({ phone, address }: Bench, withEngine: boolean) => {
    const page = await phone();
    await page.goto(address);
    await comeIn(page, 'Daan');
    // Leaves the app, so that what signing in fetched is past before the counting begins.
    await page.goto('about:blank');
    return kilobytesBefore(page, address, { selector: '.feed-post-text' }, withEngine);
  },
}))
  measure(
    `compressed script and style before ${what}, without the store's engine`,
    '200 kB',
    (bench) => before(bench, false),
    { with: 'the engine and its worker', take: (bench) => before(bench, true) },
  );

measure('start to the first content from the store, page slowed', '0.8 s', async ({ phone, address }) => {
  const page = await phone();
  await page.goto(address);
  await signIn(page, 'Sanne');
  await page.getByRole('button', { name: 'Bilthoven' }).waitFor();
  return timeOfStart(page.context(), `${address}/Velaro/SelectStore`, {
    selector: '.row-title',
    text: 'Bilthoven',
  });
});
