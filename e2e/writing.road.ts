/*
 * Follows posts from the editor to the phones of others, with an employee, a manager and ICT
 * signed in side by side. The helpers at the top drive the editor: `write` opens it with a title,
 * `setChoice` and `addPicture` fill in the rest, and placing is left to the steps. `heavyParts`
 * checks along the way that large scripts load only when they are needed. The steps share the
 * phones and the posts, so they have to run in this order.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { road } from './harness';
import { comeIn, findConnection, loseConnection, seeNews } from './people';
import { card, closeWithBack, message, pick, pressBack, settled, tap } from './screen';

async function write(page: Page, title: string) {
  await tap(page, 'Nieuw bericht');
  await page.getByLabel('Titel').fill(title);
  await page.getByLabel('Titel').blur();
  await settled(page);
}
/** Opens a choice, taps these rows and saves it. */
async function setChoice(page: Page, choice: string, ...rows: string[]) {
  await tap(page, choice);
  // Rows are found by part of their text, and the first match is taken. Without rows the choice is
  // saved just as it opens, which the ICT step uses for 'Zichtbaar voor'.
  for (const hasText of rows) await page.locator('label.row', { hasText }).first().click();
  await tap(page, 'Opslaan');
  await page.getByLabel('Titel').waitFor();
}
/**
 * Takes whatever Playwright accepts as a file: a path, or a name, type and content made up on the
 * spot.
 */
async function addPicture(page: Page, file: Parameters<Page['setInputFiles']>[1]) {
  await tap(page, 'Afbeelding toevoegen');
  await pick(page, 'Foto kiezen', file);
}

/** Which of the heavy parts have come into this page, by the names of their files. */
const heavyParts = (page: Page) =>
  page.evaluate(() =>
    ['PostEdit-', 'cropper', 'player-', 'hls'].filter((part) =>
      performance.getEntriesByType('resource').some(({ name }) => name.includes(`/assets/${part}`)),
    ),
  );

road(
  'Jamila writes, Daan answers, and ICT writes to two stores',
  async ({ address, phone, step, expectError }) => {
    // The results keep the order of the names, whichever phone is ready first, so each page ends
    // up in the right variable.
    const [jamila, daan, ruben] = await Promise.all(
      ['Jamila', 'Daan', 'Ruben'].map(async (name) => {
        const page = await phone(name);
        await comeIn(page, name);
        return page;
      }),
    );
    // The tags are part of the title on purpose: the cards are looked up by this literal text, and
    // would not be found if the tags were taken as markup.
    const title = 'Nieuwe <b>plaids</b>';
    await step('what cannot be placed says why', async () => {
      // The browser stops recording loaded files once its buffer is full, by default at 250.
      // `heavyParts` reads that record and would then miss a script.
      await jamila.evaluate(() => performance.setResourceTimingBufferSize(5000));
      await card(jamila, 'woonplein').waitFor();
      assert.deepEqual(await heavyParts(jamila), []);
      await write(jamila, title);
      await tap(jamila, 'Plaats bericht');
      await jamila.getByText('Kies wie het bericht mag zien.').click();
      await addPicture(jamila, { name: 'a.txt', mimeType: 'text/plain', buffer: Buffer.from('tekst') });
      await jamila.getByText('Upload een document met een .jpg of .png extensie.').click();
      await tap(jamila, 'Zichtbaar van - tot');
      await jamila.getByText('Haal het bericht later weer').click();
      // A date long past, so the refusal does not depend on the day the road runs.
      await jamila.getByLabel('Einddatum').fill('2020-01-01');
      await tap(jamila, 'Opslaan');
      await jamila.getByText('Kies een einde dat nog komt').click();
      await tap(jamila, 'Sluiten');
    });
    await step('a picture is turned upright, and the cropper loads only for that', async () => {
      await addPicture(jamila, 'server/demo/art/demo-2.jpg');
      await jamila.getByRole('img', { name: 'Afbeelding 1' }).waitFor();
      assert.deepEqual(await heavyParts(jamila), ['PostEdit-']);
      await tap(jamila, 'Afbeelding 1 bijsnijden');
      await jamila.waitForFunction(() => document.querySelector('cropper-selection')?.clientWidth);
      await jamila.getByLabel('Draaien').click();
      await jamila.getByText('Gereed').click();
      await jamila.waitForFunction(() => {
        // A turned picture is higher than it is wide. That no others follow shows that the cropped
        // picture took the place of the first instead of being added to it.
        const [one, ...others] = document.querySelectorAll<HTMLImageElement>('.post-edit-thumbnail img');
        return one.naturalHeight > one.naturalWidth && others.length === 0;
      });
      assert.deepEqual(await heavyParts(jamila), ['PostEdit-', 'cropper']);
    });
    await step('the browser’s Back asks first, and a save that fails loses nothing', async () => {
      // The post now has its audience, the lack of which stopped 'Plaats bericht' in the first
      // step.
      await setChoice(jamila, 'Zichtbaar voor', 'De hele winkel');
      // The first Back brings up the question and the second, in `closeWithBack`, dismisses it. A
      // third brings it up again, so that 'Opslaan als concept' can be tried without a connection.
      await pressBack(jamila);
      await closeWithBack(jamila, 'Bericht sluiten');
      await pressBack(jamila);
      await loseConnection(jamila);
      await jamila.getByText('Opslaan als concept').click();
      await jamila.getByText('Er is geen verbinding').click();
      await findConnection(jamila);
      await tap(jamila, 'Plaats bericht');
      // The picture on the placed card shows that it survived both the dismissed question and the
      // failed save.
      await card(jamila, title).getByRole('button', { name: 'Vergroot foto' }).waitFor();
    });
    await step('Daan is offered the post, and Jamila sees his Vorje and comment come', async () => {
      await tap(daan, 'Nieuwe berichten');
      // Without `exact`, the name would also match a longer one that contains it, such as '1
      // Vorje'.
      await card(daan, title).getByRole('button', { name: 'Vorje', exact: true }).click();
      await card(daan, title).getByRole('button', { name: 'Reageer' }).click();
      await daan.getByLabel('Schrijf een reactie').fill('Mooi!');
      await tap(daan, 'Verstuur je reactie');
      for (const count of ['1 Vorje', '1 reactie']) await card(jamila, title).getByText(count).waitFor();
    });
    await step('an ICT post shows in the store whose manager places it', async () => {
      await write(ruben, 'Nieuwe pinapparaten');
      await setChoice(ruben, 'Winkels', 'Gekozen winkels', 'Utrecht', 'Zeist');
      await setChoice(ruben, 'Zichtbaar voor');
      await tap(ruben, 'Plaats bericht');
      await card(ruben, 'pinapparaten').waitFor();
      await jamila.locator('.segment', { hasText: 'Communicatie' }).click();
      await card(jamila, 'pinapparaten').getByRole('button', { name: 'Opties van het bericht' }).click();
      await jamila.getByText('Bekijken en plaatsen').click();
      await jamila.getByText('Bericht plaatsen op newsfeed').waitFor();
      await jamila.getByText('plaats je zoals het is').waitFor();
      await tap(jamila, 'Plaats bericht');
      await jamila.getByText('Wijzigingen zijn opgeslagen.').waitFor();
      // Daan is still at the post he commented on, so he goes back to the news before the reload.
      await daan.goBack();
      await seeNews(daan);
      await daan.reload();
      await card(daan, 'pinapparaten').waitFor();
    });
    await step('and not in the store where it still waits', async () => {
      const sanne = await phone('Sanne');
      await comeIn(sanne, 'Sanne', 'Zeist');
      // `count()` does not wait and would also give 0 on a list that is still empty; a post known
      // to be in this store shows that the news has come.
      await card(sanne, 'De etalage is klaar').waitFor();
      if (await card(sanne, 'pinapparaten').count()) throw new Error('it shows in Zeist');
      await write(sanne, 'Mijn concept is klaar');
      await setChoice(sanne, 'Zichtbaar voor', 'Zeist');
      await tap(sanne, 'Plaats bericht');
      // Placing first raises a question. Back dismisses it without placing anything, and the
      // second attempt confirms it.
      await closeWithBack(sanne, 'juiste collega');
      await tap(sanne, 'Plaats bericht');
      await sanne.getByRole('button', { name: 'Bevestigen' }).click();
      await card(sanne, 'Mijn concept is klaar').waitFor();
    });
    await step('a post that is gone closes the editor, and the news says why', async () => {
      // Announced before the visit, as the refused request is logged while the page loads.
      expectError(/status of 403/);
      await ruben.goto(new URL('/Velaro/PostEdit?PostId=9999&FeedViewTypeId=2', address).href);
      await seeNews(ruben);
      await message(ruben, 'Het bericht is niet meer beschikbaar.').waitFor();
    });
    await step('the player loads when a video comes near', async () => {
      assert.deepEqual(await heavyParts(daan), []);
      // Listens before the scrolling starts, since the request may go out before the player is in
      // the page.
      const loaded = daan.waitForRequest(/\/assets\/player-/);
      // The function runs again and again until it returns an element, and moves the list 50
      // pixels on each time. The small steps bring the video near gradually, however far down it
      // is.
      await daan.waitForFunction(() => {
        document.querySelector('.active-screen .content')?.scrollBy(0, 50);
        return document.querySelector('.media-player');
      });
      await loaded;
    });
  },
);
