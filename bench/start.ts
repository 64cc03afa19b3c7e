import { readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import { signIn } from '../e2e/people';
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
    files.map(
      async (path) => gzipSync(await readFile(`${process.env.BUILD_DIR}${path}`), { level: 9 }).length,
    ),
  );
  return sizes.reduce((sum, size) => sum + size, 0) / 1000;
});

measure('start to the first content from the store, slowed 4×', '1 s', async ({ phone, address }) => {
  const page = await phone();
  await page.goto(address);
  await signIn(page, 'Sanne');
  await page.getByRole('button', { name: 'Bilthoven' }).waitFor();
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const times: number[] = [];
  for (let run = 0; run < 5; run++) {
    // a start from the icon: no page of before still holds the store
    await page.waitForTimeout(2000);
    await page.goto('about:blank');
    await page.waitForTimeout(500);
    await page.goto(`${address}/Velaro/SelectStore`, { waitUntil: 'commit' });
    const shown = await page.waitForFunction(
      () => document.body?.textContent.includes('Bilthoven') && performance.now(),
    );
    times.push(Number(await shown.jsonValue()));
  }
  return times.sort((a, b) => a - b)[2] / 1000;
});
