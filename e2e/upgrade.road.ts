/*
 * Checks how the app renews itself in two ways: by new files that the service worker fetches, and
 * by a version that the server announces. For the first, a small proxy before the real server
 * rewrites a few files so that they look like a later release, and can hold one back to leave a
 * release half arrived. For the second, the answer of the version check is replaced in the
 * browser, so no proxy is needed. In both roads the steps build on each other, because the phone
 * keeps its worker and what it has stored.
 */
import { createServer, request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { App_VersionNumberRec } from '#app/home/MobileForceInstallManager_Ext/records';
import { Server_VersionCheck } from '#app/home/MobileForceInstallManager_Ext/serverActions';
import { road } from './harness';

/** Stands before the server, and can hand out the app's files as those of a later version. */
async function startFront(address: string) {
  // At 0 the files pass through as they are; from 1 on the number is written into them.
  let version = 0;
  // A request for /index.html waits for this promise. It starts out resolved, so nothing is held
  // until `publishInPart` puts an open one in its place.
  let whole = Promise.resolve();
  const front = createServer(async (asked, answer) => {
    if (asked.url === '/index.html') await whole;
    // The text can be rewritten only if it comes uncompressed, and in full: without a matching
    // etag the server has no reason to answer 304 with an empty body.
    const options = {
      method: asked.method,
      headers: { ...asked.headers, 'accept-encoding': 'identity', 'if-none-match': '' },
    };
    const passed = request(`${address}${asked.url}`, options, (reply) => {
      // Matches the worker's script, `/` and `/index.html`. Something like `/assets/player-1.js`
      // passes through untouched, also after a release.
      const isChanged = version > 0 && /serviceWorker\.js|^\/(index\.html)?$/.test(asked.url!);
      // The rewritten text is longer than the original, so the old length would cut it off, and
      // the old etag would stand for other content.
      const { 'content-length': _, etag: __, ...headers } = reply.headers;
      answer.writeHead(reply.statusCode!, isChanged ? headers : reply.headers);
      if (!isChanged) return reply.pipe(answer);
      let text = '';
      // Decoding on the stream keeps a character whole when its bytes are spread over two parts.
      reply.setEncoding('utf8').on('data', (part) => {
        text += part;
      });
      // Each replacement touches the first match only. At version 2, `"version":"abc"` becomes
      // `"version":"2abc"` and the title becomes `Velaro 2`; a changed worker script is what makes
      // the browser install a new worker.
      reply.on('end', () =>
        answer.end(
          text
            .replace('"version":"', `"version":"${version}`)
            .replace('<title>Velaro', `<title>Velaro ${version}`),
        ),
      );
    });
    passed.on('error', () => answer.destroy()); // the server is not there: the page hears it as it would without us
    // Also ends the outgoing request, which without this would never be completed, even when there
    // is no body.
    asked.pipe(passed);
  });
  // Port 0 lets the system pick a free one, so the address can be read only after listening has
  // begun.
  await new Promise<void>((done) => front.listen(0, '127.0.0.1', done));
  front.unref(); // ends with the run, however the road ends
  return {
    address: `http://localhost:${(front.address() as AddressInfo).port}`,
    publish: () => {
      version += 1;
    },
    /** A version of which one file does not come yet; answers how to let it come. */
    publishInPart() {
      version += 1;
      let complete = () => {};
      // The function given to a promise runs at once, so `complete` already holds the real
      // resolver when it is returned.
      whole = new Promise((done) => {
        complete = done;
      });
      return complete;
    },
  };
}

road('the app opens without a network, and takes in its new versions', async ({ phone, step, address }) => {
  const front = await startFront(address);
  const page = await phone('Sanne');
  const opens = () => page.getByRole('button', { name: 'Inloggen' }).waitFor();
  const title = (text: string) => page.waitForFunction((wanted) => document.title === wanted, text);
  await step('after the first visit its files are on the phone', async () => {
    await page.goto(front.address);
    await opens();
    // The page can be reloaded offline only when an active worker controls it; going offline any
    // sooner would make the step depend on timing.
    await page.waitForFunction(() => navigator.serviceWorker.controller?.state === 'activated');
    await page.context().setOffline(true);
    await page.reload();
    await opens();
    await page.context().setOffline(false);
  });
  const offer = page.getByText('Er staan verbeteringen klaar, klik hier');
  // Makes the browser compare the worker's script now instead of at a moment of its own. It does
  // not wait until the new worker has all its files, which is what lets the next step reload while
  // a release is incomplete.
  const lookForVersion = () => page.evaluate(async () => (await navigator.serviceWorker.ready).update());
  await step('one that is complete only after the start is offered', async () => {
    const complete = front.publishInPart();
    await lookForVersion();
    // This start still runs on the old files, as the new index.html is held. Only after it is the
    // release completed, so the offer has to appear in a page that is already open.
    await page.reload();
    await opens();
    complete();
    await offer.click();
    await title('Velaro 1');
    await opens();
  });
  await step('one that she does not take in then comes with the next start', async () => {
    front.publish();
    await lookForVersion();
    await offer.waitFor();
    await page.reload();
    await title('Velaro 2');
    await opens();
  });
});

road('a newer app can wait, unless it must be installed', async ({ phone, step, address }) => {
  const page = await phone('Sanne');
  const opens = () => page.getByRole('button', { name: 'Inloggen' }).waitFor();
  /** What the server says of versions from now on. */
  async function release(VersionNumber: string, MustUpdate: boolean) {
    const version = App_VersionNumberRec({ Id: 1, VersionNumber, UserFlagMustInstallNewBuild: MustUpdate });
    // The dots are dropped: 7.1.0 becomes 710.
    version.VersionInteger = Number(VersionNumber.replaceAll('.', ''));
    const outputs = { IsOutdated: true, MustUpdate, RecentVersions: [version] };
    // Removes the answer of an earlier call, so that 7.2.0 takes the place of 7.1.0.
    await page.context().unrouteAll();
    await page
      .context()
      .route(`**/${Server_VersionCheck.endpoint}`, (route) => route.fulfill({ json: { outputs } }));
    await page.goto(address);
  }
  await step('she sets it aside, and is not asked again', async () => {
    await opens();
    await page.evaluate(() => navigator.serviceWorker.ready); // a first visit has the newest, and asks nothing
    await release('7.1.0', false);
    await page.getByText('Versie 7.1.0 staat voor je klaar').waitFor();
    await page.getByRole('button', { name: 'Later' }).click();
    await opens();
    await page.reload();
    await opens();
  });
  await step('the browser’s Back to what an earlier start found looks anew', async () => {
    // Adds two entries without loading anything, Update and then LoginAzure; going back from the
    // second lands on /Velaro/Update, where the app has to ask again although 'Later' was chosen
    // before.
    await page.evaluate(() => {
      for (const screen of ['Update', 'LoginAzure']) history.pushState({}, '', `/Velaro/${screen}`);
      history.back();
    });
    await page.getByText('Versie 7.1.0 staat voor je klaar').waitFor();
  });
  await step('one that must be installed holds her, whatever she asks for', async () => {
    await release('7.2.0', true);
    const held = () => page.getByText('Installeer versie 7.2.0 om verder te gaan').waitFor();
    await held();
    await page.goto(`${address}/Velaro/DocumentSharingList`);
    await held();
    // `count()` does not wait, so the absence of these buttons means something only because
    // `held()` has just seen the screen.
    for (const name of ['Later', 'Terug'])
      if (await page.getByRole('button', { name }).count()) throw new Error(`${name} is offered`);
  });
});
