// npm run picture: takes the picture of the README anew, from the app as it is.
import { mkdir } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { openBrowser, openPhone } from './harness';
import { signIn } from './people';
import { holdBuild, startServer } from './server';

const letGo = await holdBuild();
const server = await startServer();
const browser = await openBrowser();
const shots: string[] = [];
async function take(page: Page) {
  // once the former screen and the messages are gone
  await page.waitForFunction(() => document.querySelectorAll('.screen, .message').length === 1);
  shots.push((await page.screenshot()).toString('base64'));
}

const phone = await (await openPhone(browser)).newPage();
await phone.goto(server.address);
await phone.getByRole('button', { name: 'Inloggen' }).waitFor();
await take(phone);
await signIn(phone, 'Sanne');
const store = phone.locator('.row', { hasText: 'Utrecht Centrum' });
await store.locator('.badge').waitFor();
await take(phone);
await store.click();
await phone.locator('.post img').first().waitFor();
await take(phone);

const sheet = await browser.newPage({ viewport: { width: 1040, height: 700 }, deviceScaleFactor: 2 });
await sheet.setContent(`<style>
  body { margin: 0; display: flex; gap: 40px; justify-content: center; align-items: center; height: 100vh; }
  img { height: 640px; border-radius: 14px; box-shadow: 0 2px 18px #24182244; }
</style>${shots.map((shot) => `<img src="data:image/png;base64,${shot}">`).join('')}`);
await mkdir('docs', { recursive: true });
await sheet.screenshot({ path: 'docs/velaro.png', omitBackground: true });
await browser.close();
await server.stop();
await letGo();
