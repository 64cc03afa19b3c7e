/*
 * Lets one page go through the same screens again and again and counts what stays behind. A second
 * person sends a message in each round, so that pushes are part of it, and a made-up return to the
 * foreground adds a sync. The figure is the difference between two counts of nodes, listeners and
 * timers, so what the app holds once and for all falls out of it.
 */
import { comeIn, seeNews } from '../e2e/people';
import { openTab, settled } from '../e2e/screen';
import { goBack, lineOf, openChatTab, openConversation, say } from '../e2e/talking';
import { measure } from './harness';
import { tabsOf } from './tabs';

/** Of ten screens each. */
const rounds = 10;

measure('left behind by 100 screens with pushes and syncs', '30 things', async ({ phone, address }) => {
  const [sanne, jamila] = [await phone(), await phone()];
  // Has to be added before `goto`: an init script runs ahead of the page's own scripts, so the app
  // finds only the wrapped timers.
  await sanne.addInitScript(() => {
    const timers = new Set<unknown>();
    Object.assign(window, { timers });
    const { setTimeout, setInterval, clearTimeout } = window;
    window.setTimeout = ((run: () => void, ...rest: number[]) => {
      const over = () => {
        // A timeout that has gone off is no longer held and leaves the set by itself. An interval
        // stays in it until it is cleared.
        timers.delete(id);
        run();
      };
      const id = setTimeout(over, ...rest);
      timers.add(id);
      return id;
    }) as typeof setTimeout;
    window.setInterval = ((run: () => void, ...rest: number[]) => {
      const id = setInterval(run, ...rest);
      timers.add(id);
      return id;
    }) as typeof setInterval;
    // Browsers keep timeouts and intervals in one list of numbers, so one function can clear both.
    window.clearTimeout = window.clearInterval = (id) => {
      timers.delete(id);
      clearTimeout(id);
    };
  });
  await Promise.all([sanne.goto(address), jamila.goto(address)]);
  await comeIn(jamila, 'Jamila');
  await openChatTab(jamila);
  await openConversation(jamila, 'Sanne');
  await comeIn(sanne, 'Sanne');

  const browser = await sanne.context().newCDPSession(sanne);
  await browser.send('Performance.enable');
  /** Elements, also those that only a script still holds, listeners and timers. */
  async function count() {
    // Gives short timers time to run out, and comes before the garbage collection so that what
    // they held can go too.
    await sanne.waitForTimeout(3000);
    await browser.send('HeapProfiler.collectGarbage');
    const { metrics } = await browser.send('Performance.getMetrics');
    const found = metrics.filter(({ name }) => ['Nodes', 'JSEventListeners'].includes(name));
    const timers = await sanne.evaluate(() => (window as unknown as { timers: Set<unknown> }).timers.size);
    return found.reduce((sum, { value }) => sum + value, timers);
  }
  async function round() {
    for (const tab of await tabsOf(sanne)) {
      await openTab(sanne, tab);
      await sanne.waitForTimeout(300);
    }
    await openChatTab(sanne);
    await openConversation(sanne, 'Jamila');
    // A new text each round, or the wait below could be content with the line of an earlier round.
    const text = `Hallo ${crypto.randomUUID()}`;
    await say(jamila, text);
    await lineOf(sanne, text).waitFor();
    await goBack(sanne);
    await openTab(sanne, 'Nieuws');
    await sanne.locator('.feed-post-title button, button.feed-post-title').first().click();
    await sanne.getByRole('textbox', { name: 'Schrijf een reactie' }).waitFor();
    await settled(sanne);
    // the app comes back to the foreground, and syncs
    await sanne.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await sanne.getByRole('button', { name: 'Terug' }).click();
    await seeNews(sanne);
    await settled(sanne);
  }
  async function countAfter(times: number) {
    for (let i = 0; i < times; i++) await round();
    return count();
  }
  // Two rounds go first, so that what is loaded or made once is in both counts. The result is the
  // count after twelve rounds less the count after two.
  const before = await countAfter(2);
  return (await countAfter(rounds)) - before;
});
