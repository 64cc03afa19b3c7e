// Reading the news. Writing it has roads of its own.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { road } from './harness';
import { comeIn, findConnection, loseConnection, publish, seeNews } from './people';
import { button, card, openTab, press, screen, segment, settled } from './screen';

/** Scrolls down, screen by screen, until the post is there. */
async function scrollTo(page: Page, text: string) {
  // The function is called again in the page until it returns something. Each miss scrolls 200
  // pixels further, which gives a list that loads while scrolling the time to grow; a hit is put
  // in the middle of the screen.
  await page.waitForFunction((wanted) => {
    const list = document.querySelector('.active-screen .content')!;
    const found = [...list.querySelectorAll('article')].find((one) => one.textContent.includes(wanted));
    if (found) found.scrollIntoView({ block: 'center' });
    else list.scrollBy(0, 200);
    return found;
  }, text);
}

road('Sanne reads the news, with and without a connection', async ({ phone, step }) => {
  const sanne = await phone('Sanne');
  await comeIn(sanne, 'Sanne');
  // A locator looks again at each use, so the same one can later tell that the card has gone and
  // that it is back.
  const first = card(sanne, 'Zo staat het woonplein erbij');

  await step('a picture opens large, and a document opens', async () => {
    await first.getByRole('button', { name: 'Vergroot foto 1 van 2' }).click();
    await sanne.locator('.van-image-preview').getByRole('button', { name: 'Sluiten' }).click();
    // The wait starts before the click, or a quick download could pass unheard.
    const opened = sanne.waitForEvent('download');
    await first.getByRole('button', { name: 'Presentatieplan.pdf' }).click();
    assert.equal((await opened).suggestedFilename(), 'Presentatieplan.pdf');
  });
  await step('she sees who gave a Vorje', async () => {
    await first.getByRole('button', { name: '7 Vorjes' }).click();
    await screen(sanne).locator('.row', { hasText: 'Emre Yildiz' }).getByText('Kassa en service').waitFor();
    await press(sanne, 'Sluiten');
  });
  await step('she answers the poll once', async () => {
    await press(sanne, 'Geef je antwoord');
    // The second click replaces the first: the poll takes one answer, and below only Zondagmiddag
    // counts as chosen.
    for (const evening of ['Vrijdagavond', 'Zondagmiddag']) await screen(sanne).getByText(evening).click();
    await press(sanne, 'Verstuur je antwoord');
    await screen(sanne).getByText('Je hebt geantwoord').waitFor();
    assert.deepEqual(await screen(sanne).locator('.poll-option.chosen > span:not(.icon)').allTextContents(), [
      'Zondagmiddag',
    ]);
    await press(sanne, 'Terug');
    await button(sanne, 'Bekijk je antwoord').waitFor();
  });
  await step('the second page comes by itself, and the cards far above have gone', async () => {
    await settled(sanne);
    await scrollTo(sanne, 'Folder van volgende week');
    // Detached means gone from the document and not merely out of sight, so a long feed does not
    // keep all its cards.
    await first.waitFor({ state: 'detached' });
  });
  await step('a link opens outside the app', async () => {
    // The route is set on the context, because one on the page would not hold for the new page
    // that the link opens.
    await sanne.context().route('https://www.vora.test/**', (route) => route.fulfill({ body: 'folder' }));
    const opened = sanne.context().waitForEvent('page');
    await press(sanne, 'www.vora.test/folder');
    const site = await opened;
    await site.waitForURL('https://www.vora.test/folder');
    await site.close();
  });
  await step('Back leads to the same place, with her Vorje, also when news has come above it', async () => {
    const post = card(sanne, 'Welkom Mila');
    // A trial does the scrolling and the checks of a click without clicking. The real click then
    // no longer moves the list, and the position measured next is the one she leaves from.
    await button(sanne, 'Welkom Mila').click({ trial: true });
    const before = await post.boundingBox();
    const newest = screen(sanne).locator('[data-post]').first();
    // Remembered to tell later whether another post has taken the first place.
    const wasNewest = await newest.getAttribute('data-post');
    await press(sanne, 'Welkom Mila');
    await screen(sanne).getByText('Nog geen reacties').waitFor();
    await press(sanne, 'Vorje');
    await post.getByRole('button', { pressed: true }).waitFor();
    await publish(sanne, 'Er staat taart in de kantine');
    await press(sanne, 'Terug');
    await seeNews(sanne);
    // The first post has to be another one than before, and empty: the news did come in above, but
    // its content is not drawn that far out of view. Without this wait the equal position below
    // could merely mean that the feed had not been refreshed yet.
    await newest.and(sanne.locator(`:empty:not([data-post="${wasNewest}"])`)).waitFor();
    await settled(sanne);
    await post.getByRole('button', { pressed: true }).waitFor();
    // The list has grown above the card, yet the card stands at the same height on the screen.
    assert.equal((await post.boundingBox())!.y, before!.y);
  });
  await step('so does closing the editor in which she wrote nothing', async () => {
    const post = card(sanne, 'Welkom Mila');
    const before = await post.boundingBox();
    await press(sanne, 'Nieuw bericht');
    await press(sanne, 'Sluiten');
    await seeNews(sanne);
    await settled(sanne);
    assert.equal((await post.boundingBox())!.y, before!.y);
    // There must be nothing to go forward to. The text in the assertion below describes the
    // failure: closing the editor may not leave it ahead in the history.
    await sanne.goForward();
    assert.match(sanne.url(), /FeedList/, 'Forward opens the editor again');
    await settled(sanne);
  });
  await step('a comment that does not arrive stays in its field, and markup is text', async () => {
    await press(sanne, 'Welkom Mila');
    await screen(sanne).getByText('Nog geen reacties').waitFor();
    await press(sanne, 'Reageer');
    await sanne.keyboard.type('<b>Welkom!</b>');
    // Cut only after typing, so that sending is what fails. The second press below sends without
    // typing again, which works only if the field kept its text.
    await loseConnection(sanne);
    await press(sanne, 'Verstuur je reactie');
    await sanne.getByRole('alert').getByRole('button').click();
    await findConnection(sanne);
    await press(sanne, 'Verstuur je reactie');
    // This finds the tags as literal characters; had the browser read them as markup, the text
    // would be just the word.
    await screen(sanne).locator('.bubble', { hasText: '<b>Welkom!</b>' }).waitFor();
    // Once the comment has arrived the field is empty, so it cannot be sent twice by mistake.
    assert.equal(await screen(sanne).getByRole('textbox').inputValue(), '');
  });
  await step('she deletes it again', async () => {
    await screen(sanne).getByText('1 reactie').waitFor();
    await press(sanne, 'Opties');
    await sanne.getByRole('button', { name: 'Verwijderen' }).click();
    await screen(sanne).getByText('Nog geen reacties').waitFor();
    // The list and the counter are separate on the screen, so both have to follow the removal.
    await screen(sanne).getByText('0 reacties').waitFor();
    await press(sanne, 'Terug');
    await first.waitFor();
  });
  await step('offline what was loaded stays, and what was not says so and comes later', async () => {
    await openTab(sanne, 'Documenten');
    await screen(sanne).getByText('Gedeelde documenten').waitFor();
    // Goes offline on another tab, so that coming back to the news has to show what was loaded
    // before.
    await sanne.context().setOffline(true);
    await openTab(sanne, 'Nieuws');
    // Exact, because "7 Vorjes" contains the same word. The button is there but disabled while
    // there is no connection.
    await first.getByRole('button', { name: 'Vorje', exact: true, disabled: true }).waitFor();
    await segment(sanne, 'Communicatie').click();
    // This segment has not been opened before, so there is nothing to show but the offer to try
    // again, without an error message.
    await button(sanne, 'Opnieuw').waitFor();
    assert.equal(await sanne.locator('.message-error').count(), 0);
    await sanne.context().setOffline(false);
    // Nobody pressed the button: the posts come by themselves once the connection is back.
    await card(sanne, 'De voorjaarscollectie').getByText('Hoofdkantoor').waitFor();
  });
  await step('Back also finds the view in which she was', async () => {
    await press(sanne, 'De voorjaarscollectie komt eraan');
    await press(sanne, 'Terug');
    await screen(sanne).getByRole('radio', { name: 'Communicatie', checked: true }).waitFor();
  });
});

road('Sanne taps the notification of a post in another store', async ({ phone, step }) => {
  const [sanne, ruben] = [await phone('Sanne'), await phone('Ruben')];
  await comeIn(sanne, 'Sanne');
  await comeIn(ruben, 'Ruben');

  await step('Ruben sees what the stores did with his post', async () => {
    await card(ruben, 'Printers krijgen').getByRole('button', { name: '1 gelezen' }).click();
    await screen(ruben).getByText('Zeist Slotlaan').waitFor();
    await segment(ruben, 'Gelezen').click();
    // Zeist, seen in the first list, has to be missing here, as only Utrecht read the post.
    assert.deepEqual(await screen(ruben).locator('.row-title').allTextContents(), ['Utrecht Centrum']);
    await press(ruben, 'Terug');
  });
  await step('she goes to a store in which she does not see Utrecht’s news', async () => {
    await press(sanne, 'Utrecht Centrum');
    await sanne.getByRole('button', { name: 'Zeist Slotlaan' }).click();
    await card(sanne, 'De etalage is klaar').waitFor();
    // Checked only after a card of Zeist has come; in a feed that is still empty a count of 0
    // would prove nothing.
    assert.equal(await card(sanne, 'woonplein').count(), 0);
    await settled(sanne);
  });
  await step('the tap brings her to Utrecht and into the post', async () => {
    await sanne.evaluate(() => {
      // a page in the background, whose notifications are tapped as they come
      Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
      // Both properties are set on the document itself and so hide those of the browser, until the
      // reload further on.
      Object.defineProperty(document, 'hidden', { value: true });
      function Notification() {
        const shown = { close() {}, onclick() {} };
        // A function that returns an object gives that object to new as well. The timer lets the
        // app put its own onclick on it first; the tap then calls that one and not the empty one
        // above.
        setTimeout(() => shown.onclick());
        return shown;
      }
      Object.assign(window, { Notification: Object.assign(Notification, { permission: 'granted' }) });
    });
    // Published only when the played Notification is in place, as the tap follows at once.
    await publish(ruben, 'De wifi is even weg');
    await sanne.getByText('Je bent overgeschakeld naar “VORA Utrecht Centrum”').waitFor();
    await card(sanne, 'De wifi is even weg').getByText('De hele winkel').waitFor();
  });
  await step('when it has been deleted she reads so, in the feed of that store', async () => {
    await segment(ruben, 'Winkel').click();
    const post = card(ruben, 'De wifi is even weg');
    await post.getByRole('button', { name: 'Opties' }).click();
    await ruben.getByRole('button', { name: 'Verwijderen' }).click();
    // The deletion has to be done before she reloads, or she might still find the post.
    await post.waitFor({ state: 'detached' });
    await sanne.reload();
    await sanne.getByText('Het bericht is niet meer beschikbaar').waitFor();
    // This card was not to be seen in Zeist, so the feed behind the message is that of Utrecht.
    await card(sanne, 'woonplein').waitFor();
  });
});
