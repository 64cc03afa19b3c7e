// npm run picture: takes the picture of the README anew, from the app as it is.
import { mkdir } from 'node:fs/promises';
import sharp from 'sharp';
import { openBrowser, openPhone } from './harness';
import { comeIn } from './people';
import { openTab, rowOf, screen, sees } from './screen';
import { holdBuild, startServer } from './server';
import { goBack, openConversation } from './talking';
import { atRest } from './tour/inspect';

/**
 * Comes before startServer, because it puts the copy's folder in BUILD_DIR and the server inherits
 * the environment as it is when it starts.
 */
const letGo = await holdBuild();
const server = await startServer();
const browser = await openBrowser();
const phone = await (await openPhone(browser)).newPage();
const shots: string[] = [];
async function take() {
  await phone.locator('.message').waitFor({ state: 'detached' });
  await atRest(phone);
  // as in production, which has no sticker
  await phone.locator('.environment-sticker').evaluateAll((stickers) => {
    // Done again at each shot, as a screen opened since may have drawn a new sticker; without one,
    // nothing happens.
    for (const sticker of stickers) sticker.style.display = 'none';
  });
  shots.push((await phone.screenshot()).toString('base64'));
}

await phone.goto(server.address);
await comeIn(phone, 'Sanne');
await screen(phone).locator('.bottom-bar .badge').nth(1).waitFor();
await take();
await openTab(phone, 'Chat');
await sees(phone, 'prijskaartjes');
await take();
await openConversation(phone, 'Jamila Bakkali');
// Counts from zero, so this waits for the fourth loaded picture of the collage.
await phone.locator('.collage .loaded').nth(3).waitFor();
await take();
await goBack(phone);
for (const [tab, row] of [
  ['Planning', 'staat klaar'],
  ['Documenten', 'Veilig tillen'],
  ['Instellingen', 'Sanne Vermeer'],
]) {
  await openTab(phone, tab);
  await rowOf(phone, row).first().waitFor();
  await take();
}

/**
 * The height fits two rows: 2 × 640 and the gap of 40 make 1320 of 1380. At scale 2 the sheet
 * becomes 2080 by 2760 pixels.
 */
const sheet = await browser.newPage({ viewport: { width: 1040, height: 1380 }, deviceScaleFactor: 2 });
await sheet.setContent(`<style>
  body { margin: 0; display: flex; flex-wrap: wrap; gap: 40px; place-content: center; height: 100vh; }
  img { height: 640px; border-radius: 14px; box-shadow: 0 2px 18px #24182244; }
</style>${shots.map((shot) => `<img src="data:image/png;base64,${shot}">`).join('')}`);
await mkdir('docs', { recursive: true });
// Leaving out the background keeps the space around the shots transparent, and a palette makes the
// file smaller.
await sharp(await sheet.screenshot({ omitBackground: true }))
  .png({ palette: true })
  .toFile('docs/velaro.png');
await browser.close();
await server.stop();
// Last, since the server uses this copy until it has stopped.
await letGo();
