/*
 * Registers the start of the chat list, with and without a network, and a search in the long
 * conversation. Each measure runs inside withFullChat, which hands over a phone that has already
 * synced. The starts answer seconds and the search milliseconds, as their goals do.
 */
import { openChatTab } from '../e2e/talking';
import { longName, withFullChat } from './fullChat';
import { measure } from './harness';
import { median, slowDown, timeOfStart, timeToSight } from './inSight';

for (const isOffline of [false, true]) {
  const name = `warm start to the list of 200 conversations${isOffline ? ' without a network' : ''}, page slowed`;
  measure(name, '0.8 s', (bench) =>
    withFullChat(bench, async ({ sanne, address }) => {
      await openChatTab(sanne);
      // A start without a network needs the service worker to serve the page, so it must be ready
      // before the line goes.
      await sanne.evaluate(() => navigator.serviceWorker.ready);
      await sanne.context().setOffline(isOffline);
      const firstRow = { selector: '.conversation-row', text: longName };
      return timeOfStart(sanne.context(), `${address}/Velaro/ConversationList`, firstRow);
    }),
  );
}

const typingPause = 500;

measure('a search through 10,000 messages after its pause, page slowed', '100 ms', (bench) =>
  withFullChat(bench, async ({ sanne, address, longId }) => {
    await sanne.goto(`${address}/Velaro/ConverstionSearch?LocalConversationId=${longId}`);
    const field = sanne.getByRole('searchbox');
    await field.waitFor();
    await sanne.waitForTimeout(2000); // what a start does behind its first screen
    await slowDown(sanne);
    const times: number[] = [];
    // each is one of the oldest, so that all messages are looked at
    for (let n = 1; n <= 7; n++) {
      await field.fill(`bericht ${n}`);
      const hit = { selector: '.search-converstion-content', text: `Bericht ${n}:` };
      // The clock starts at the key, so the pause is taken off: a hit seen after 560 ms counts as
      // 60.
      times.push((await timeToSight(sanne, () => sanne.keyboard.press(':'), hit)) - typingPause);
    }
    return median(times);
  }),
);
