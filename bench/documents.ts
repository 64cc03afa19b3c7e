/*
 * Times single key presses in the search field of a library with 2,000 documents. The listener is
 * placed in the page before each press, and the page itself works out the duration, so the traffic
 * with the browser stays out of it. Slowing begins only once the library is open.
 */
import type { Page } from 'playwright-core';
import { openLibrary, shareMany } from '../e2e/library';
import { measure } from './harness';
import { median, slowDown } from './inSight';

/** From the press of a key until the page shows what it did. */
async function timeOf(page: Page, key: string): Promise<number> {
  await page.evaluate(() => {
    const pressed = (event: Event) => {
      const { port1, port2 } = new MessageChannel();
      // The message is handled after the frame has been drawn, whereas the frame callback itself
      // runs before that.
      port1.onmessage = () => Object.assign(window, { took: performance.now() - event.timeStamp });
      // after the next picture
      requestAnimationFrame(() => port2.postMessage(0));
    };
    // Without this the wait below would end at once with the time of the key before.
    Object.assign(window, { took: undefined });
    addEventListener('keydown', pressed, { capture: true, once: true });
  });
  await page.keyboard.press(key);
  const shown = await page.waitForFunction(() => (window as { took?: number }).took);
  return Number(await shown.jsonValue());
}

measure('a key press in the search of 2,000 documents, page slowed', '50 ms', async ({ phone, address }) => {
  const page = await phone();
  await shareMany(page, 2000);
  await page.goto(address);
  await openLibrary(page);
  await slowDown(page);
  await page.getByRole('searchbox').focus();
  const times: number[] = [];
  for (let run = 0; run < 5; run++) {
    // Seven characters and seven times Backspace: each run begins with an empty field and gives 14
    // times, 70 in all.
    for (const key of [...'kassa 1', ...Array(7).fill('Backspace')]) times.push(await timeOf(page, key));
  }
  return median(times);
});
