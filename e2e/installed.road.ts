/*
 * Walks the life of an installed app on a played Android phone: start, sign-in, pushes, restarts,
 * Back, links, logout and a second user. Naomi writes from a browser phone, and the road itself
 * decides when a push that reached android.arrived is handed to the app, by receive or tap, or is
 * left lying. Its steps build on each other: the session from the first lasts until the logout,
 * and Daan's sign-in gives the interrupted logout something to end. Trouble is set up between end
 * and start, so that the app meets it while starting.
 */
import { pushChannel } from '#app/platform/calls/pushMessage';
import { installedRoad, until } from './installed';
import { comeIn, seeNews, writeTo } from './people';
import { openTab, settled, tap } from './screen';
import { lineOf, openConversation } from './talking';

installedRoad(
  'On a played phone the app starts, signs in, gets pushes and signs out',
  async ({ installed, phone, step, address }) => {
    const android = await installed('Android');
    const { page } = android;
    const naomi = await phone('Naomi');
    const back = () => android.tell('App.backButton', { canGoBack: true });
    const inList = (text: string) =>
      page.locator('.active-screen .conversation-row', { hasText: text }).waitFor();
    // Finds the first arrived push whose body holds the text, so each message needs a word that no
    // earlier one had. It only looks the push up; the app hears nothing until receive or tap.
    const pushWith = (text: string) =>
      until(() => android.arrived.find(({ notification }) => notification?.body.includes(text)));
    // Call this before the sign-in and await it after; a wait begun later could miss the
    // registration.
    const registered = () =>
      page.waitForResponse(
        (reply) => reply.url().endsWith('ActionRegisterDevice') && reply.request().method() === 'POST',
        { timeout: 120_000 }, // a whole sign-in lies before it
      );

    await step('Sanne signs in in the phone’s browser, and the phone registers', async () => {
      const registration = registered();
      // The clock's style tells how far the app is: DARK before the sign-in, LIGHT once the news
      // is there.
      await until(() => android.clockOn === 'DARK');
      await android.signIn('Sanne');
      await page.getByRole('button', { name: 'Utrecht Centrum' }).click();
      await seeNews(page);
      await until(() => android.clockOn === 'LIGHT');
      await registration;
      // These settle in no fixed order, so they are asked together until all hold: the splash
      // screen is gone, a token is made and the channel for pushes exists.
      await until(
        () => !android.isSplashShown && android.pushToken && android.channels.includes(pushChannel),
      );
    });
    await step('the news has its pictures and its writers’ faces', () =>
      page.waitForFunction(() =>
        ['.post-pictures img', '.avatar img'].every((kind) =>
          [...document.querySelectorAll<HTMLImageElement>(`.active-screen ${kind}`)].some(
            ({ naturalWidth }) => naturalWidth > 0,
          ),
        ),
      ),
    );
    await step('a visible push brings the message', async () => {
      await comeIn(naomi, 'Naomi');
      await openTab(page, 'Chat');
      await writeTo(naomi, 1, 'Zijn de lampen er?');
      await android.receive(await pushWith('lampen'));
      await inList('Zijn de lampen er?');
    });
    await step('so does a silent one', async () => {
      await writeTo(naomi, 1, 'En de vazen?');
      // The same push without its visible part: the app gets only the rest, and must fetch the
      // message itself.
      await android.receive({ ...(await pushWith('vazen')), notification: undefined });
      await inList('En de vazen?');
    });
    await step('coming back to the app fetches what no push told', async () => {
      await writeTo(naomi, 1, 'En de kaarsen?');
      // This push is never handed over, so only the return to the app can bring the message into
      // the list.
      await android.tell('App.resume');
      await inList('En de kaarsen?');
    });
    await step('a safe that is busy costs starts, not her data', async () => {
      await android.end();
      // Set while the app is ended, so the new start finds every read of the safe rejected.
      android.isSafeBusy = true;
      await android.start();
      // The button loads the page anew. Both are awaited together, because a load that came before
      // the wait began would go unseen.
      await Promise.all([
        page.waitForEvent('load'),
        page.getByRole('button', { name: 'Opnieuw proberen' }).click(),
      ]);
      await page.getByText('Wacht vijf minuten').waitFor();
      // Freed for the next step, which shows that the failed starts left the session in the safe.
      android.isSafeBusy = false;
    });
    await step('a tapped push starts the app in its conversation, still signed in', async () => {
      await android.end();
      await writeTo(naomi, 1, 'Kom je even?');
      // Tapped while the app is ended, so the start itself must lead to the conversation and not
      // to the first screen.
      await android.tap(await pushWith('Kom je'));
      await android.start();
      await lineOf(page, 'Kom je even?').waitFor();
      await settled(page);
    });
    await step('over a dead line it starts with what it has', async () => {
      await android.end();
      // Dead before the start, so whatever the list shows comes from the phone's own store. The
      // line is mended before the conversation is opened.
      android.line.set({ isDead: true });
      await android.start();
      await openTab(page, 'Chat');
      await inList('Kom je even?');
      android.line.set({});
      await openConversation(page, 'Naomi');
    });
    async function attachPhoto() {
      android.choice = "Foto's kiezen";
      await tap(page, 'Bijlage toevoegen');
      await page.locator('.attachment-preview img').waitFor();
    }
    await step(
      'Back closes one thing at a time: the crop page, the attachment, the files, the panel',
      async () => {
        // The first wait matters: hidden also holds for an element that never came, so without it
        // Back could be pressed too early and the check would still pass. The last wait shows that
        // Back closed no more than one thing.
        async function backFrom(gone: string, stays: string) {
          await page.locator(gone).waitFor();
          await back();
          await page.locator(gone).waitFor({ state: 'hidden' });
          await page.locator(stays).waitFor();
        }
        await attachPhoto();
        await tap(page, 'Bijsnijden');
        await until(() => android.clockOn === 'DARK');
        await backFrom('.crop-page', '.attachment-step');
        await backFrom('.attachment-step', '.chat-composer');
        // Two layers are opened on top of each other, and two Backs must take them off in reverse
        // order.
        await tap(page, 'Gespreksinfo');
        await tap(page, 'Alle media');
        await backFrom('.conversation-files', '.conversation-details');
        await backFrom('.conversation-details', '.chat-composer');
      },
    );
    await step('Back leads to the list, and from there out of the app', async () => {
      await back();
      await inList('Kom je even?');
      // Lets the app finish first, so that a closing set off by the first Back has had time to
      // show.
      await settled(page);
      if (android.isClosed) throw new Error('one Back closed the app');
      await back();
      await until(() => android.isClosed);
    });
    await step('a link in a mail says nothing in the app’s name, and holds her nowhere', async () => {
      // The words stand where a careless app would show them as its own title or version.
      const words = 'Bel 0900-1234';
      const held = { IsUpdateFound: 'true', IsMandatory: 'true', VersionNumber: words };
      // The update link is packed into the roster link as the page to go back to. URLSearchParams
      // encodes its question mark and ampersands, so it stays one value.
      const update = `/Velaro/Update?${new URLSearchParams(held)}`;
      const roster = { WeeklyTimeTableId: '1', RoosterTitle: words, PreviousPageURL: update };
      await android.openLink(
        `nl.vora.velaro.development://Velaro/RoosterWeek?${new URLSearchParams(roster)}`,
      );
      // Exact, so a heading that took over the title from the link, or added it, doesn't count.
      await page.getByRole('heading', { name: 'Rooster', exact: true }).waitFor();
      await back();
      // The link claims a mandatory update, yet Back must end at the message that the app is up to
      // date.
      await page.getByText('Je app is bijgewerkt').waitFor();
    });
    const isCleared = () => !android.pushToken && android.safe.size === 1 && !android.files().length;
    await step('logout ends the session, the pushes and what renews the sign-in', async () => {
      // Read before the logout, which empties the safe. With this copy the server can be asked
      // afterwards whether it still knows the session.
      const { secret } = JSON.parse(android.secretNamed('session')!);
      const headers = { 'x-velaro-session': secret, origin: new URL(page.url()).origin };
      const userOfSession = async () => {
        const reply = await fetch(`${address}/moduleservices/session`, { headers });
        return (await reply.json()).outputs.UserId;
      };
      if (!(await userOfSession())) throw new Error('she had no session');
      // Puts two photos on the disk, so that the check for an empty disk has something to prove.
      android.leavePhotos();
      await android.openLink('nl.vora.velaro.development://Velaro/Settings');
      await page.getByRole('button', { name: 'Uitloggen' }).click();
      await page.getByRole('button', { name: 'Inloggen' }).waitFor();
      // Asked once and without waiting: by the time the sign-in button shows, the server must have
      // ended the session.
      if (await userOfSession()) throw new Error('her session is still open');
      await until(isCleared); // but for the store's key
    });
    await step('the next person signs in with a password, and gets pushes of his own', async () => {
      const registration = registered();
      await android.signIn('Daan');
      await registration;
      await seeNews(page);
    });
    await step('a logout that the end of the app cuts off is done at the next start', async () => {
      android.leavePhotos();
      await android.openLink('nl.vora.velaro.development://Velaro/Settings');
      await page.getByRole('button', { name: 'Uitloggen' }).click();
      // Ended straight after the press, with no wait for the logout. What is left of it must be
      // done by the start that follows.
      await android.end();
      await android.start();
      await page.getByRole('button', { name: 'Inloggen' }).waitFor();
      await until(isCleared);
    });
    await step('who refuses notifications is pointed to the settings, and hears the open app', async () => {
      const other = await installed('Android without notifications');
      // Set before the sign-in, because the phone decides at the moment that the app asks for
      // permission.
      other.refusesNotifications = true;
      await other.signIn('Sanne');
      await until(() => other.dialogs.some((text) => /melding|notificatie/i.test(text)));
      await other.page.getByRole('button', { name: 'Utrecht Centrum' }).click();
      await seeNews(other.page);
      await openTab(other.page, 'Chat');
      await writeTo(naomi, 1, 'Hoor je dit?');
      await other.page.locator('.active-screen .conversation-row', { hasText: 'Hoor je dit?' }).waitFor();
      // Checked after the message came in, so the open app demonstrably heard it without a push
      // token.
      if (other.pushToken) throw new Error('the phone registered all the same');
      other.notifications = 'granted'; // in the phone's settings
      // The app isn't told of the changed setting; it must look again on its return and only then
      // fetch a token.
      await other.tell('App.resume');
      await until(() => other.pushToken);
    });
  },
);
