/*
 * Plays a chat between two phones, Sanne's and Jamila's, and checks that messages arrive, that
 * drafts and the reading position survive, and that nothing jumps. The steps build on each other:
 * texts written in one are looked up in later ones, and screens are left open between them, so
 * their order matters. Gates hold back requests to choose the moment at which an answer comes,
 * while heightsOf records where a row was painted meanwhile. The message list counts from the
 * bottom: the newest message comes first in the document and scrolling up gives negative
 * positions.
 */
import { deepEqual, equal, ok } from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import {
  ConversationMessageWrapper_MarkAsRead,
  ProcessNotification_NewMessage,
} from '#app/chat/Chatting_MCS/serverActions';
import { road } from './harness';
import { comeIn, writeTo } from './people';
import { card, choose, closeWithBack, openTab, pick, screenOf, settled } from './screen';
import { fieldOf, goBack, lineOf, openChatTab, openConversation, say } from './talking';

const topOf = async (part: Locator) => Math.round((await part.boundingBox())!.y);
/**
 * The first callback runs before a frame is painted and the second after that, so one whole frame
 * has been on the screen.
 */
const nextFrames = (page: Page) =>
  page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));

/** Holds requests until it is opened. */
function gate() {
  // The executor below runs at once, so open is the real one by the time gate returns.
  let open = () => {};
  const opened = new Promise<void>((done) => {
    open = done;
  });
  return { open, opened };
}

/** Every height at which a row was painted while something happened. */
async function heightsOf(row: Locator, happen: () => Promise<unknown>): Promise<number[]> {
  // Lets earlier changes be painted first, so that they don't count as movement.
  await nextFrames(row.page());
  const seen = await row.evaluateHandle((element) => {
    // Rounded heights in a set: a row that stays put leaves one number, one that moves from 300 to
    // 366 leaves at least two.
    const heights = new Set<number>();
    // a size that changes every frame is reported last of all, just before the painting
    const probe = document.body.appendChild(document.createElement('div'));
    const frames = new ResizeObserver(() => heights.add(Math.round(element.getBoundingClientRect().top)));
    frames.observe(probe);
    // Swapping 1px and 2px gives the observer something to report in each frame; removing the
    // probe ends the loop.
    const tick = () => {
      probe.style.width = probe.style.width === '1px' ? '2px' : '1px';
      if (probe.isConnected) requestAnimationFrame(tick);
    };
    tick();
    // Returned as a handle, so that the set stays in the page and goes on filling while the test
    // does something.
    return { heights, probe };
  });
  // The height at rest must be in the set before anything happens.
  await nextFrames(row.page());
  await happen();
  await nextFrames(row.page());
  return seen.evaluate(({ heights, probe }) => {
    probe.remove();
    return [...heights];
  });
}

road('Sanne and Jamila talk', async ({ phone, step, address, expectError }) => {
  const [sanne, jamila] = [await phone('Sanne'), await phone('Jamila')];
  const chooseFor = async (line: Locator, option: string) => {
    await line.getByRole('button', { name: 'Opties' }).click();
    await choose(line.page(), option);
    await line.page().locator('.van-action-sheet').waitFor({ state: 'detached' });
  };
  const loadMore = sanne.getByRole('button', { name: 'Laad meer berichten' });
  // Looked up anew at each use, so it means whichever open panel is the last at that moment.
  const layer = sanne.locator('.popup-panel.open').last();
  await Promise.all([comeIn(sanne, 'Sanne'), comeIn(jamila, 'Jamila')]);
  await Promise.all([openChatTab(sanne), openChatTab(jamila)]);
  await openConversation(jamila, 'Sanne Vermeer');

  await step('she reads it, and the pictures come without moving anything', async () => {
    const pictures = gate();
    await sanne.context().route('**/files/**', (route) => pictures.opened.then(() => route.continue()));
    await openConversation(sanne, 'Jamila Bakkali');
    await lineOf(jamila, 'prijskaartjes').getByRole('img', { name: 'Gelezen' }).waitFor();
    await sanne.getByRole('heading', { name: 'Online' }).waitFor();
    const heights = await heightsOf(lineOf(sanne, 'Goedemorgen'), async () => {
      pictures.open();
      await sanne.locator('.collage .loaded').nth(3).waitFor();
    });
    equal(heights.length, 1);
    await sanne.context().unrouteAll();
  });

  await step('the collage opens, then a picture, then the lightbox', async () => {
    await sanne.getByRole('button', { name: "7 foto's bekijken" }).click();
    await layer.locator('.chat-picture').nth(6).click();
    await layer.getByRole('button', { name: 'Foto vergroten' }).click();
    await closeWithBack(sanne, 'Vergrote foto');
    // Two panels are left after the lightbox: nth(1) goes first, then nth(0).
    for (const open of [2, 1]) {
      await layer.locator('.header-button').first().click();
      await sanne
        .locator('.popup-panel.open')
        .nth(open - 1)
        .waitFor({ state: 'detached' });
    }
  });

  await step('an answer quotes; a deleted message says so on both phones', async () => {
    await chooseFor(lineOf(sanne, 'prijskaartjes'), 'Beantwoorden');
    await say(sanne, 'Ja, ik ben er om tien voor tien');
    await lineOf(jamila, 'tien voor tien').locator('.quote', { hasText: 'prijskaartjes' }).waitFor();
    await sanne.locator('.composer .quote').waitFor({ state: 'detached' });
    await chooseFor(lineOf(jamila, 'prijskaartjes'), 'Verwijderen');
    for (const page of [sanne, jamila]) {
      await lineOf(page, 'Dit bericht is verwijderd').waitFor();
      await page.locator('.quote', { hasText: 'Dit bericht is verwijderd' }).waitFor();
    }
  });

  await step('a picture takes the draft along as its words', async () => {
    await fieldOf(sanne).fill('Zo staat de bank');
    await sanne.locator('.composer-line').getByRole('button').first().click();
    await pick(sanne, "Foto's kiezen", 'server/demo/art/demo-5.jpg');
    await layer.locator('img').first().waitFor();
    await layer.getByRole('button', { name: 'Versturen' }).click();
    for (const page of [sanne, jamila]) await lineOf(page, 'Zo staat de bank').locator('.loaded').waitFor();
    equal(await fieldOf(sanne).inputValue(), '');
  });

  await step('odd texts are text, and stay inside their bubble', async () => {
    // Markup, one word without a break, forty lines, joined emoji and a right-to-left script. The
    // trims drop the last newline and space, as the texts are compared exactly later on.
    const odd = [
      '<img src=x onerror=alert(1)>',
      'w'.repeat(500),
      'regel\n'.repeat(40).trim(),
      '👩‍👩‍👧🎉'.repeat(30),
      'مرحبا بكم في المتجر '.repeat(9).trim(),
    ];
    for (const text of odd) await writeTo(jamila, 1, text);
    // Eight units are enough to find a line and don't cut the emoji: the family of three takes 2 +
    // 1 + 2 + 1 + 2.
    for (const text of odd) await lineOf(sanne, text.slice(0, 8)).waitFor();
    // Only texts that fit in their bubble and in the window are kept, so one that sticks out goes
    // missing and fails the comparison.
    const shown = await sanne
      .locator('.bubble-text > p')
      .evaluateAll((texts) =>
        texts
          .filter(
            (text) => text.scrollWidth <= text.clientWidth && text.getBoundingClientRect().right < innerWidth,
          )
          .map((text) => text.textContent),
      );
    // The newest comes first in the document, hence the reverse.
    deepEqual(shown.slice(0, odd.length).reverse(), odd);
  });

  await step('sixty messages come while she has no network, and their pushes bring nothing', async () => {
    // These requests fail even when the network is back, so the sixty can't arrive that way.
    await sanne
      .context()
      .route(`**/${ProcessNotification_NewMessage.endpoint}`, (route) => route.abort('internetdisconnected'));
    await sanne.context().setOffline(true);
    // Not sent: the next step looks for this draft after a new start.
    await fieldOf(sanne).fill('En dit');
    await writeTo(jamila, 1, 'Ja hoor');
    // The full stop keeps a search for number 6 from finding number 60.
    const sixty = Array.from({ length: 60 }, (_, i) => `Doos ${i + 1}.`);
    for (const text of sixty) await writeTo(jamila, 1, text);
    await sanne.context().setOffline(false);
    await lineOf(sanne, 'Doos 60.').waitFor();
    // Compares the whole list, so a message lost, doubled or out of order shows.
    deepEqual((await lineOf(sanne, 'Doos').locator('.bubble-text').allTextContents()).reverse(), sixty);
    await sanne.context().unrouteAll();
  });

  await step('what she typed outlives the app; a notification leads back to it', async () => {
    // A full load with the same conversation in the address: what the page held in memory is gone,
    // so the draft must have been stored.
    await sanne.goto(sanne.url().replace('ConversationDetail', 'ConversationPushEntry'));
    await sanne.locator('.composer-copy[data-text="En dit"] + textarea').waitFor();
    await settled(sanne);
  });

  await step('without a network it opens and pages, without a flash and without an error', async () => {
    await goBack(sanne);
    await sanne.context().setOffline(true);
    await openConversation(sanne, 'Jamila Bakkali');
    await loadMore.scrollIntoViewIfNeeded();
    // Pages hold 25 messages: the first shows 60 down to 36, the next 35 down to 11.
    const oldest = lineOf(sanne, 'Doos 36.');
    const before = await topOf(oldest);
    const heights = await heightsOf(oldest, async () => {
      await loadMore.click();
      await lineOf(sanne, 'Doos 11.').waitFor();
    });
    const wanted = (await topOf(sanne.locator('.conversation .content'))) + 66;
    // The row may be painted at its old place or at its new one, within a pixel; a height anywhere
    // else is a flash.
    deepEqual(
      heights.filter((height) => Math.abs(height - before) > 1 && Math.abs(height - wanted) > 1),
      [],
    );
    ok(Math.abs((await topOf(oldest)) - wanted) <= 1);
    for (const next of ['Ja hoor', 'Goedemorgen']) {
      await loadMore.click();
      await lineOf(sanne, next).waitFor();
    }
    await loadMore.waitFor({ state: 'detached' });
    await sanne.locator('.collage .loaded').nth(3).waitFor(); // she has seen them before
    equal(await sanne.locator('.message').count(), 0);
    await sanne.context().setOffline(false);
    await sanne.getByText('Je bent offline').waitFor({ state: 'detached' });
  });

  await step('at the first message nothing moves when the keyboard closes, also on an iPhone', async () => {
    const first = lineOf(sanne, 'Goedemorgen');
    for (const phone of ['android', 'ios']) {
      // Tried under both body classes; each is taken off at the end, so that the rounds don't mix.
      await sanne.evaluate((name) => document.body.classList.add(name), phone);
      // A window 244 pixels lower plays the open keyboard; growing back to 844 is its closing.
      await sanne.setViewportSize({ width: 390, height: 600 });
      // Zero is the newest message and up is negative, so minus the full height ends at the first
      // one; the browser stops at the edge.
      await sanne.locator('.conversation .content').evaluate((list) => list.scrollTo(0, -list.scrollHeight));
      const heights = await heightsOf(first, () => sanne.setViewportSize({ width: 390, height: 844 }));
      ok(Math.max(...heights) - Math.min(...heights) <= 1, `${phone}: it stood at ${heights}`);
      await sanne.evaluate((name) => document.body.classList.remove(name), phone);
    }
  });

  await step(
    'further up nothing moves when a message comes, the keyboard opens or the field grows',
    async () => {
      const reading = lineOf(sanne, 'Doos 20.');
      const readOn = async () => {
        await reading.evaluate((row) => row.scrollIntoView({ block: 'center' }));
        await nextFrames(sanne); // nobody turns a phone in the frame in which they scroll
      };
      await readOn();
      await sanne.setViewportSize({ width: 844, height: 390 });
      await nextFrames(sanne);
      ok((await topOf(reading)) < 300, 'a turned phone hides it');
      await sanne.setViewportSize({ width: 390, height: 844 });
      await readOn();
      // The keyboard, a field of three lines and a new message fall in one measurement; the notice
      // proves that the message was there before it ended.
      const heights = await heightsOf(reading, async () => {
        await sanne.setViewportSize({ width: 390, height: 600 });
        await fieldOf(sanne).fill('een\ntwee\ndrie');
        await say(jamila, 'Ben je er nog?');
        await sanne.getByText('1 nieuw bericht').waitFor();
      });
      ok(Math.max(...heights) - Math.min(...heights) <= 1, `it stood at ${heights}`);
    },
  );

  await step("the browser's Back closes the panel; after a search she reads on where she was", async () => {
    const reading = lineOf(sanne, 'Doos 20.');
    const before = await topOf(reading);
    const openPanel = async () => {
      await sanne.getByRole('button', { name: 'Gespreksinfo' }).click();
      await layer.getByText('Contact info').waitFor();
    };
    await openPanel();
    // Going back must close only the panel: without the conversation the second openPanel would
    // find no button.
    await sanne.goBack();
    await layer.waitFor({ state: 'detached' });
    await openPanel();
    await layer.getByRole('button', { name: 'Zoeken' }).click();
    await screenOf(sanne, 'Zoeken in berichten');
    await sanne.locator('.active-screen .header-button').first().click();
    await reading.waitFor();
    await settled(sanne);
    ok(Math.abs((await topOf(reading)) - before) <= 1);
  });

  await step('the jump reaches the newest message, also one that comes on the way', async () => {
    const answer = gate();
    await sanne.context().route(
      `**/${ProcessNotification_NewMessage.endpoint}`,
      async (route) => {
        // The real answer is fetched at once but handed over only when the gate opens; with times
        // at 1, later requests go through untouched.
        const response = await route.fetch();
        await answer.opened;
        await route.fulfill({ response });
      },
      { times: 1 },
    );
    await say(jamila, 'Ik wacht bij de deur');
    const area = sanne.locator('.active-screen .content');
    const start = await area.evaluate((list) => list.scrollTop);
    await sanne.getByRole('button', { name: 'Naar het nieuwste bericht' }).click();
    // Returns as soon as the list has begun to scroll, so that the held message comes in during
    // the jump. scrollTop grows on the way down, towards zero.
    await area.evaluate(
      (list, from) =>
        new Promise<void>((done) => {
          const look = () => (list.scrollTop > from ? done() : requestAnimationFrame(look));
          look();
        }),
      start,
    );
    answer.open();
    await lineOf(sanne, 'Ik wacht bij de deur').waitFor();
    await sanne.locator('[data-value=bottomoflist]').waitFor();
  });

  await step('her own text or photo brings the list down as it leaves, and not when it arrives', async () => {
    const toNewest = sanne.getByRole('button', { name: 'Naar het nieuwste bericht' });
    const readFurtherUp = async () => {
      await lineOf(sanne, 'Doos 20.').evaluate((row) => row.scrollIntoView({ block: 'center' }));
      await toNewest.waitFor();
    };
    const isDown = () => sanne.locator('[data-value=bottomoflist]').waitFor();
    await readFurtherUp();
    await say(sanne, 'Ik loop naar je toe');
    await isDown();

    // Holds the upload, so that leaving and arriving are two separate moments.
    const upload = gate();
    await sanne
      .context()
      .route('**/Chomp', (route) => upload.opened.then(() => route.continue()), { times: 1 });
    // Within this step, layer means the attachment screen and not the last open panel.
    const layer = sanne.locator('.attachment-step');
    await readFurtherUp();
    await sanne.getByRole('button', { name: 'Bijlage toevoegen' }).click();
    await pick(sanne, "Foto's kiezen", 'server/demo/art/demo-6.jpg');
    await layer.getByRole('button', { name: 'Versturen' }).click();
    await layer.getByRole('button', { name: 'Sluiten' }).click();
    await isDown();
    await readFurtherUp();
    upload.open();
    await sanne.locator('.unsent-files').waitFor({ state: 'detached' });
    // Leaves time for a jump to be painted; the click after it needs the button that shows while
    // she reads further up.
    await nextFrames(sanne);
    await toNewest.click();
    await isDown();
    await lineOf(sanne, 'Ik loop naar je toe').waitFor();
  });

  await step('what comes while the app is in the background is read when she looks again', async () => {
    const isRead = (text: string) => lineOf(jamila, text).getByRole('img', { name: 'Gelezen' }).waitFor();
    // Waits out the marks of earlier messages, or a late one would be counted below.
    await isRead('Ik wacht bij de deur');
    const marks: string[] = [];
    sanne.on('request', (request) => {
      if (request.url().endsWith(ConversationMessageWrapper_MarkAsRead.endpoint)) marks.push(request.url());
    });
    const turnTo = (state: string) =>
      sanne.evaluate((value) => {
        // Configurable, because the property is defined a second time when she looks again; the
        // event is sent by hand, as changing the value fires none.
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }, state);
    await turnTo('hidden');
    await say(jamila, 'Zie je dit?');
    await lineOf(sanne, 'Zie je dit?').waitFor();
    await writeTo(sanne, 2, 'Ik kijk zo'); // long enough for a mark to leave
    await lineOf(jamila, 'Ik kijk zo').waitFor();
    deepEqual(marks, []);
    await turnTo('visible');
    await isRead('Zie je dit?');
  });

  await step('a conversation of another store than the one in session stays current too', async () => {
    const here = sanne.url();
    await goBack(sanne);
    await openTab(sanne, 'Nieuws');
    await sanne.getByRole('button', { name: 'Utrecht Centrum' }).click();
    await sanne.getByRole('button', { name: 'Zeist Slotlaan' }).click();
    await card(sanne, 'De etalage is klaar').waitFor();
    // within the running app, as a tapped notification does
    await sanne.evaluate((to) => {
      // pushState fires no popstate, so the app is told by hand; loading the address would start
      // it anew.
      history.pushState(null, '', to);
      dispatchEvent(new PopStateEvent('popstate'));
    }, here);
    await say(sanne, 'Ik ben in een andere winkel');
    await lineOf(sanne, 'andere winkel').getByRole('img', { name: 'Gelezen' }).waitFor();
    await lineOf(sanne, 'Ben je er nog?').waitFor();
    // Deleting swaps the text, so a search by the old words finds nothing any more.
    await chooseFor(lineOf(jamila, 'Ben je er nog?'), 'Verwijderen');
    await lineOf(sanne, 'Ben je er nog?').waitFor({ state: 'detached' });
  });

  await step("the address of somebody else's conversation leads to the list", async () => {
    // Announced before the visit, since the refusal is part of what should happen.
    expectError(/403.*SyncConversationMessages/);
    // the channel of a store where only Sanne works
    await jamila.goto(`${address}/Velaro/ConversationPushEntry?LocalConversationId=2`);
    await jamila.locator('.conversation-row').first().waitFor();
  });
});
