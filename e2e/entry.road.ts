/*
 * Walks through signing in, choosing a store, the first-time steps and signing out, each on a
 * phone of its own. Connections are broken in two ways: the browser is told that it is offline, or
 * it believes that it is online while requests fail. After a failure the same action is done again
 * with a connection, so each road also shows that nothing is stuck. Within a road the steps share
 * one browser context, and its cookies, storage and address carry over from step to step.
 */
import { road } from './harness';
import { findConnection, loseConnection, seeNews, signIn } from './people';
import { button, closeWithBack, pressBack, rowOf, tap } from './screen';

road('Sanne signs in, and her stores stay on her phone', async ({ phone, step }) => {
  const sanne = await phone('Sanne');
  const stores = ['Amersfoort Vathorst', 'Bilthoven', 'Utrecht Centrum', 'Zeist Slotlaan'];
  const seeStores = async () => {
    for (const name of stores) await rowOf(sanne, name).waitFor();
  };
  await step('she signs in at the directory', () => signIn(sanne, 'Sanne'));
  await step('she chooses between the stores where she works', seeStores);
  await step('without a connection they are still there', async () => {
    // The connection goes before the reload, so the list can come only from what the phone has
    // kept.
    await loseConnection(sanne);
    await sanne.reload();
    await seeStores();
  });
  await step('the store that she chooses is hers, and the app opens', async () => {
    await rowOf(sanne, 'Zeist Slotlaan').click();
    await sanne.getByText('Je bent overgeschakeld naar “VORA Zeist Slotlaan”').waitFor();
    await seeNews(sanne);
  });
  await step('on this first screen Back closes a sheet, and only the next one leaves the app', async () => {
    await tap(sanne, 'Zeist Slotlaan');
    // The sheet has to take up the first Back by itself. If it did not, the app would already be
    // left here and the news would not be found.
    await closeWithBack(sanne, 'Kies je winkel');
    await seeNews(sanne);
    await pressBack(sanne);
    // The blank page is what came before the app in the history, so arriving there means that no
    // extra entry was left behind.
    await sanne.waitForURL('about:blank');
  });
});

road(
  'Mila comes in for the first time, and loses her connection at every step',
  async ({ phone, step, expectError }) => {
    const mila = await phone('Mila');
    // The same text may stand on the screen more than once, and waiting on several matches is an
    // error; the first one is enough.
    const reads = (text: string | RegExp) => mila.getByText(text).first().waitFor();
    /** The phone knows that it is offline: it says so, and what needs a connection waits. */
    async function waitsOffline(name: string) {
      await mila.context().setOffline(true);
      await reads('Je bent offline');
      // Both locators must match the same button, so this waits for the state to change instead of
      // looking at it once.
      await button(mila, name).and(mila.locator(':disabled')).waitFor();
      await mila.context().setOffline(false);
      await button(mila, name).and(mila.locator(':enabled')).waitFor();
    }
    /** The phone thinks that it is online, but nothing arrives: the step tells, and can be done again. */
    async function failsOnce(tap: () => Promise<void>, stays: string) {
      await loseConnection(mila);
      // This is the action that was passed in, which hides the imported helper of the same name
      // within this function.
      await tap();
      await mila
        .getByRole('alert')
        .getByText(/verbinding/)
        .first()
        .waitFor();
      // The button named here must be usable again while the connection is still gone; otherwise
      // she could not try again.
      await button(mila, stays).and(mila.locator(':enabled')).waitFor();
      await findConnection(mila);
    }

    await step('a start without all of the app’s files says so, and can be done again', async () => {
      expectError(/sqlite3/);
      // The void keeps the registration in the page, as only plain values can be handed over to
      // the test.
      const hasAllFiles = () => mila.evaluate(async () => void (await navigator.serviceWorker.ready));
      // A worker that is still installing could fill the caches again after they have been emptied
      // below.
      await hasAllFiles();
      await mila.evaluate(async () => {
        // With the worker and its caches gone, the reload has to fetch every file over the
        // network, where the next route stops the wasm file.
        for (const worker of await navigator.serviceWorker.getRegistrations()) await worker.unregister();
        for (const name of await caches.keys()) await caches.delete(name);
      });
      await mila.context().route('**/*.wasm', (route) => route.abort('internetdisconnected'));
      await mila.reload();
      await reads('herstart de app');
      await findConnection(mila);
      await mila.getByRole('button', { name: 'Opnieuw proberen' }).click();
      // The sign-in button appears only after a start that succeeded, so this shows that the retry
      // did more than hide the message.
      await button(mila, 'Inloggen').waitFor();
      await hasAllFiles(); // or the next step cuts the line under them
    });
    await step('the sign-in waits for a connection', () => waitsOffline('Inloggen'));
    await step('a sign-in that breaks off can be done again', async () => {
      // The whole sign-in runs without a connection first, and then once more with one. The
      // conditions come into sight only after the second.
      await failsOnce(() => signIn(mila, 'Mila Bos'), 'Inloggen');
      await signIn(mila, 'Mila Bos');
      await reads('gebruiksvoorwaarden van Velaro');
    });
    await step('she accepts the conditions, the second time with a connection', async () => {
      // The list of checkboxes is taken as it is at this moment, without waiting. The text of the
      // conditions, awaited in the step before, makes sure that they are there.
      for (const box of await mila.getByRole('checkbox').all()) await box.click();
      await waitsOffline('Start');
      await failsOnce(() => button(mila, 'Start').click(), 'Start');
      // After the failed attempt the conditions must come back, as nothing was accepted. The
      // reload also clears the ticks; a click on a box that was still ticked would take its tick
      // away.
      await mila.reload();
      await reads('gebruiksvoorwaarden van Velaro');
      for (const box of await mila.getByRole('checkbox').all()) await box.click();
      await button(mila, 'Start').click();
    });
    await step('the steps of the onboarding come when there is a connection', async () => {
      // This button shows that the conditions were accepted; only then may the connection go, or
      // the reload would lead back to them.
      await button(mila, 'Volgende').waitFor();
      await loseConnection(mila);
      await mila.reload();
      await reads('Laden is niet gelukt');
      await findConnection(mila);
      await button(mila, 'Opnieuw').click();
      // Three taps lead to the last slide, where the button has another name. A tap during the
      // movement could be lost, hence the pause after each.
      for (let i = 0; i < 3; i++) {
        await button(mila, 'Volgende').click();
        await mila.waitForTimeout(600); // the slide moves
      }
      await failsOnce(() => button(mila, 'Aan de slag').click(), 'Aan de slag');
      await button(mila, 'Aan de slag').click();
    });
    await step('she is in, and a page that was closed opens where it was', async () => {
      await seeNews(mila);
      await mila.reload();
      await seeNews(mila);
      // The address of a step that she has already finished must lead to the news and not show the
      // conditions again.
      await mila.goto(new URL('/Velaro/ConsentPage', mila.url()).href);
      await seeNews(mila);
    });
  },
);

road('On his first visit Daan signs in before the browser has a store', async (world) => {
  const { phone, step, address, expectError } = world;
  // He starts on a blank page, so that the block on the wasm file is in place before the app loads
  // for the first time.
  const daan = await phone('Daan', 'about:blank');
  const engine = '**/*.wasm';
  await step('one that cannot be made is told', async () => {
    expectError(/sqlite3/);
    await daan.context().route(engine, (route) => route.abort('internetdisconnected'));
    await daan.goto(address);
    await daan.getByText('herstart de app').waitFor();
    // The block has to be lifted here, because the next step sets up a route of its own for the
    // same file.
    await findConnection(daan);
  });
  await step('he signs in while it is still on its way, and comes in once it is there', async () => {
    // The function inside the promise runs at once, so the real one has replaced this empty one
    // before anybody calls it.
    let arrive = () => {};
    const arrived = new Promise<void>((done) => {
      arrive = done;
    });
    // Requests for the file are held until the promise is fulfilled, and then go on to the server
    // as usual. The sign-in therefore takes place while the store cannot exist yet.
    await daan.context().route(engine, (route) => arrived.then(() => route.continue()));
    await daan.getByRole('button', { name: 'Opnieuw proberen' }).click();
    await signIn(daan, 'Daan');
    arrive();
    await daan.waitForResponse(/ActionSyncUserData/); // its answer goes into the store
    await seeNews(daan);
  });
  await step('the next time he is in at once', async () => {
    await daan.reload();
    await seeNews(daan);
  });
});

road('Lin works in no store, and Sanne takes the phone over', async ({ phone, step }) => {
  const lin = await phone('Lin');
  await step('Lin reads why there is nothing', async () => {
    await signIn(lin, 'Lin');
    await lin.getByText('Je werkt nog in geen winkel').waitFor();
  });
  await step('also at another address, and with a connection that fails at the logout', async () => {
    await lin.goto(new URL('/Velaro/DocumentSharingList', lin.url()).href);
    await lin.getByText('Je werkt nog in geen winkel').waitFor();
    await loseConnection(lin);
    await button(lin, 'Uitloggen').click();
    // The logout request cannot arrive, yet she must get the sign-in button: leaving does not wait
    // for the server. The next step checks that the server hears of it later.
    await button(lin, 'Inloggen').waitFor();
    await findConnection(lin);
  });
  await step('with a connection again, nobody can go on in Lin’s name', async () => {
    // The logout is sent again during the start, so the wait for its answer has to be there before
    // the reload.
    const ended = lin.waitForResponse(/ActionDoLogout/);
    await lin.reload();
    await ended;
    // This request uses the cookies of the phone's browser, so the server answers for the session
    // that this phone still carries.
    const session = await lin.context().request.get(new URL('/moduleservices/session', lin.url()).href);
    if ((await session.json()).outputs.UserId) throw new Error('the server still has her session');
  });
  await step('Sanne signs in on the same phone', async () => {
    // The page keeps its variable name, but from here on it is Sanne who uses it. The greeting
    // must carry her name and not that of the user before her.
    await signIn(lin, 'Sanne');
    await lin.getByText('Hi Sanne').waitFor();
  });
});

road(
  'Jamila’s session ends, and she goes on as long as the directory knows her',
  async ({ phone, step, expectError }) => {
    expectError(/401/);
    const jamila = await phone('Jamila');
    await step('at the next start her sign-in renews itself', async () => {
      await signIn(jamila, 'Jamila');
      await seeNews(jamila);
      const address = jamila.url();
      await jamila.goto('about:blank'); // the page that is open must not find out
      // Only this one cookie goes. Those of the directory stay, and they are what lets the sign-in
      // renew itself without her.
      await jamila.context().clearCookies({ name: 'velaro' });
      // The answer may come before or after the news is in sight; a wait that is already running
      // catches both.
      const renewed = jamila.waitForResponse(/ActionLogin_Server/);
      await jamila.goto(address);
      await seeNews(jamila);
      await renewed;
    });
    await step('when nobody knows her any more, she signs in anew', async () => {
      const address = jamila.url();
      await loseConnection(jamila); // the page that is open must not find out
      // Now all cookies go, those of the directory too, so nothing is left to renew the sign-in
      // with.
      await jamila.context().clearCookies();
      await jamila.evaluate(() => {
        // The names are copied into a list first, so removing entries does not make the loop skip
        // any. What starts with "velaro" stays, so the app still has its own data.
        for (const name of Object.keys(localStorage))
          if (!name.startsWith('velaro')) localStorage.removeItem(name);
      });
      // in a window that nobody has touched: looking into a page counts as a touch, which opens the directory's window
      const again = await jamila.context().newPage();
      // The old page closes before the connection returns, so it cannot notice the lost session
      // first. The new one shares its cookies and storage.
      await jamila.close();
      await findConnection(again);
      await again.goto(address);
      // The app must come to this address by itself, as the test opened the page where she was
      // before.
      await again.waitForURL('**/LoginAzure');
      await again.getByText('Je bent uitgelogd').waitFor();
      await button(again, 'Inloggen').waitFor();
    });
  },
);
