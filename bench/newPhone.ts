// What a phone shows after a sign-in, which every logout leads to, on the line of a shop.
import { openLine } from '../e2e/line';
import { signIn } from '../e2e/people';
import { addGroups, longName, newestText } from './fullChat';
import { type Bench, measure } from './harness';
import { slowDown, timeToSight } from './inSight';
import { withOwnServer } from './ownServer';

/**
 * 200,000 bytes a second times 8 bits is the 1.6 Mbit/s in the names below.
 */
export const shopLine = { bytesPerSecond: 200_000, delay: 150 };
const longRow = { selector: '.active-screen .conversation-row', text: longName };

/**
 * One walk gives both times in seconds, but each measure makes the whole walk on a new server and
 * keeps only its own half.
 */
async function times({ phone }: Bench) {
  return withOwnServer(addGroups, async (address) => {
    const line = await openLine();
    const page = await phone(line);
    page.setDefaultTimeout(120_000);
    await page.goto(address);
    await page.evaluate(() => navigator.serviceWorker.ready); // the app's files are on the phone
    await slowDown(page);
    // The line turns slow only now that the first load is over. The sign-in and all that follows
    // go over it.
    line.set(shopLine);
    await signIn(page, 'Sanne');
    await page.getByRole('button', { name: 'Utrecht Centrum' }).click();
    const chat = page.getByRole('navigation').getByRole('button', { name: 'Chat' });
    // The tab has to be there before the clock starts, or the wait for the sign-in would count as
    // time for the list.
    await chat.waitFor();
    const list = await timeToSight(page, () => chat.click(), longRow);
    const newest = { selector: '.active-screen .chat-line', text: newestText };
    const row = page.locator(longRow.selector, { hasText: longName });
    // Starts from the list that the step before has brought into sight, so the two cannot change
    // places.
    const message = await timeToSight(page, () => row.click(), newest);
    line.close();
    return { list: list / 1000, message: message / 1000 };
  });
}

measure(
  'new phone at 1.6 Mbit/s: the tab to the list of 200 conversations, page slowed',
  '5 s',
  async (bench) => (await times(bench)).list,
);
measure(
  'new phone at 1.6 Mbit/s: a tap to the newest of 10,000 messages, page slowed',
  '3 s',
  async (bench) => (await times(bench)).message,
);
