/*
 * Follows one browser profile through the trouble its local store can have: two windows that want
 * it, a full disk and a lost key. The first window is carried through the whole road, signed in
 * once at the start, and the second lives in the same browser context, so that both share their
 * storage. The last step ends that sign-in, so it has to stay last.
 */
import { road } from './harness';
import { seeNews, signIn } from './people';
import { message } from './screen';

road(
  'Sanne opens the app in a second window, and loses the key of its store',
  async ({ phone, step, expectError }) => {
    const first = await phone('Sanne');
    const stores = (page: typeof first) => page.getByRole('button', { name: 'Zeist Slotlaan' });
    await signIn(first, 'Sanne');
    await stores(first).waitFor();
    const second = await first.context().newPage();
    const here = (page: typeof first) => page.getByRole('button', { name: 'Hier verder' });
    await step('the second window says that the app is open already', async () => {
      await second.goto(first.url());
      await here(second).waitFor();
    });
    await step('she goes on there, and the first window says so', async () => {
      await here(second).click();
      await here(first).waitFor();
      await stores(second).waitFor();
    });
    await step('when the second window closes, the first one goes on', async () => {
      // Listening starts before the window closes, as the reload may be over by the time close()
      // returns.
      const loaded = first.waitForEvent('load');
      await second.close();
      await loaded;
      await stores(first).waitFor();
    });
    await step('a full phone says so, and goes on once there is room', async () => {
      const browser = await first.context().newCDPSession(first);
      const { origin } = new URL(first.url());
      const notice = first.locator('.network-status', { hasText: 'Je telefoon lijkt vol' });
      expectError(/could not write everything|No space available/);
      // One byte of quota makes further writes fail, as on a full phone.
      await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 });
      await stores(first).click();
      await message(first, 'Je telefoon lijkt vol').waitFor(); // that choice has failed; the notice may be another's
      await notice.waitFor();
      // Without a quotaSize the override is lifted and the browser's own quota holds again.
      await browser.send('Storage.overrideQuotaForOrigin', { origin });
      await stores(first).click();
      await seeNews(first);
      await notice.waitFor({ state: 'detached' });
    });
    await step('without its key the store starts empty, and she can sign in again', async () => {
      await first.evaluate(
        () =>
          new Promise((done) => {
            // Success comes once the database is really gone, so the reload below can't still find
            // the key.
            indexedDB.deleteDatabase('velaro-secrets').onsuccess = done;
          }),
      );
      await first.reload();
      await first.getByRole('button', { name: 'Inloggen' }).waitFor();
    });
  },
);
