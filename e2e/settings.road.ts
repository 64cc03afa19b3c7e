/*
 * Changes settings on Jamila's phone and looks on Sanne's at what comes of them: photo, number,
 * alerts, read marks and absence. Both phones are listened to from before they sign in, so the
 * steps can judge what the server sent as well as what the screen shows. The steps build on one
 * conversation and on each other's messages, and end with a change of store, a logout and another
 * person on Sanne's phone. Where something must be absent, the code first waits for a sign that
 * the screen or the answer has come.
 */
import assert from 'node:assert/strict';
import type { Locator, Page, Route } from 'playwright-core';
import sharp from 'sharp';
import { PushNotificationField_GetNotificationFields as fieldsOf } from '#app/libraries/DOvuri_Lib/notifications';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { PushMessage } from '#app/platform/calls/pushMessage';
import { patience, road } from './harness';
import { comeIn, writeTo } from './people';
import { closeWithBack, openTab, pick, press, screen, settled, tap } from './screen';
import { goBack, lineOf, openChatTab, openConversation, say } from './talking';

/** A page under the settings, from any tab. */
async function inSettings(page: Page, row: RegExp, work: () => Promise<unknown>) {
  // The work has to end on the page where it began, since the last line presses the button Terug
  // of the active screen. Afterwards the phone is back at the settings.
  await openTab(page, 'Instellingen');
  await tap(page, row);
  await screen(page).getByRole('button', { name: 'Terug' }).waitFor();
  await settled(page);
  await work();
  await press(page, 'Terug');
}
/** Ends when the server has the new position. */
async function flip(page: Page, name: string) {
  // Listens before the click, or a quick answer could come and go unnoticed.
  const answered = page.waitForResponse(/ActionWrapper_/);
  await screen(page).getByRole('switch', { name }).click();
  await answered;
}

/** All answers and pushes that reach a phone from now on. */
async function overhear(page: Page) {
  // The answers are kept as promises, because a body is read later than its response is reported.
  // A body that can't be read any more counts as empty text.
  const heard = { answers: [] as Promise<string>[], pushes: [] as PushMessage[] };
  page.on(
    'response',
    (reply) => reply.url().includes('/screenservices/') && heard.answers.push(reply.text().catch(() => '')),
  );
  // The pushes come over an event stream, a response that doesn't end and so has no full text to
  // read. Chromium's own protocol reports its events one by one.
  const browser = await page.context().newCDPSession(page);
  browser.on(
    'Network.eventSourceMessageReceived',
    ({ eventName, data }) => eventName === 'message' && heard.pushes.push(JSON.parse(data)),
  );
  await browser.send('Network.enable');
  return heard;
}

/** Ends when the picture on the screen is the red one. */
async function turnsRed(picture: Locator) {
  // Looks again and again until patience runs out, for the new photo arrives at a moment of its
  // own.
  for (const until = Date.now() + patience; Date.now() < until; ) {
    const shot = await picture.screenshot().catch(() => undefined); // it is drawn anew
    // Without a shot the colour counts as black, and the loop goes on. Pure red is 255, 0, 0; the
    // bounds leave room for what jpeg and scaling do to it.
    const { r = 0, g = 0 } = shot ? (await sharp(shot).stats()).dominant : {};
    if (r > 200 && g < 60) return;
  }
  throw new Error('it stays the old photo');
}

road('Jamila changes her settings, and Sanne notices each of them', async ({ phone, step, expectError }) => {
  const [jamila, sanne] = [await phone('Jamila'), await phone('Sanne')];
  // Before signing in, so that the first answers are heard too; the step about her number searches
  // them all.
  const [byJamila, bySanne] = [await overhear(jamila), await overhear(sanne)];
  await Promise.all([comeIn(jamila, 'Jamila'), comeIn(sanne, 'Sanne')]);
  await writeTo(jamila, 1, 'Hoi Sanne');
  const number = '06 1234 5602';
  async function inTheirChat(work: () => Promise<unknown>) {
    await openChatTab(sanne);
    // Waiting for this answer gives meaning to a check that something is not there: before it, a
    // missing absence message would prove nothing.
    const asked = sanne.waitForResponse(/GetUserStatus/);
    await openConversation(sanne, 'Jamila');
    await asked;
    await work();
    await goBack(sanne);
  }
  async function setPhoto(name: string, mimeType: string, buffer: Buffer) {
    await tap(jamila, /Foto wijzigen/);
    await pick(jamila, 'Foto kiezen', { name, mimeType, buffer });
  }

  await step('a bad photo gets its text, a good one shows in chat and news', async () => {
    expectError(/404 .*\/photos\//); // the news may come just before the photo changes
    const red = await sharp({ create: { width: 600, height: 400, channels: 3, background: 'red' } })
      .jpeg()
      .toBuffer();
    await inSettings(jamila, /Foto en telefoonnummer/, async () => {
      // Two kinds of bad file: the first has a type that is not accepted, the second has the right
      // name and type but breaks off after 100 bytes and can't be decoded.
      await setPhoto('ik.gif', 'image/gif', Buffer.from('GIF89a'));
      await jamila.getByText('Upload een document met een .jpg of .png extensie.').waitFor();
      await setPhoto('ik.jpg', 'image/jpeg', red.subarray(0, 100));
      await jamila.getByText('Deze afbeelding is niet te openen.').click();
      // the server has it, and its answer gets lost
      expectError(/ERR_FAILED .*ChangeUserPicture/);
      // The server stores the photo while the phone hears of a failure; her own picture must turn
      // red all the same.
      const lose = (route: Route) => route.fetch().then(() => route.abort());
      await jamila.route('**/*ChangeUserPicture', lose, { times: 1 });
      await setPhoto('ik.jpg', 'image/jpeg', red);
      await turnsRed(jamila.locator('.profile-photo .avatar'));
    });
    await openTab(sanne, 'Chat');
    await turnsRed(
      sanne.locator('.conversation-row', { hasText: 'Jamila Bakkali' }).locator('.avatar').first(),
    );
    await openTab(sanne, 'Nieuws');
    await turnsRed(
      sanne.locator('article', { hasText: 'Zo staat het woonplein erbij' }).locator('.avatar').first(),
    );
  });

  await step('her number reaches the other phone only once she shows it', async () => {
    await inTheirChat(async () => {
      // Not just the screen: no answer so far may carry the number, even if the app would not show
      // it.
      assert(!(await Promise.all(bySanne.answers)).some((answer) => answer.includes(number)));
    });
    await inSettings(jamila, /Foto en telefoonnummer/, async () => {
      await flip(jamila, 'Telefoonnummer zichtbaar');
      await jamila.getByText('Je voorkeur is opgeslagen').click();
    });
    await inTheirChat(async () => {
      await press(sanne, 'Gespreksinfo');
      await sanne.getByText(number).waitFor();
      await sanne
        .locator('.overlay:not([inert] *, [inert])')
        .getByRole('button', { name: /Terug|Sluiten/ })
        .last()
        .click();
    });
  });

  await step('a muted kind of chat counts on her badge, without an alert', async () => {
    await inSettings(jamila, /Meldingen/, () => flip(jamila, 'Gesprekken met één collega'));
    const badge = screen(jamila).locator('.bottom-bar-item', { hasText: 'Chat' }).locator('.badge');
    await openTab(jamila, 'Chat');
    // Opening the conversation reads what is in it. She then leaves it, so that the next message
    // counts as unread and raises the badge by one.
    await openConversation(jamila, 'Sanne');
    await goBack(jamila);
    await openTab(jamila, 'Instellingen');
    await badge.waitFor();
    const before = Number(await badge.textContent());
    // Emptied in place, as the listener keeps adding to this same array. Pushes from before she
    // muted the chat would spoil the check.
    byJamila.pushes.length = 0;
    await inTheirChat(() => say(sanne, 'Kom je zo?'));
    await badge.filter({ hasText: String(before + 1) }).waitFor();
    // The length is checked as well, because every is also true of an empty list.
    assert(byJamila.pushes.length > 0 && byJamila.pushes.every(({ IsSilent }) => IsSilent));
  });

  await step('with her read marks off, the message stays at one tick', async () => {
    await inSettings(jamila, /^Privacy$/, () => flip(jamila, 'Leesbevestigingen'));
    bySanne.pushes.length = 0;
    // Sanne keeps the conversation open while Jamila opens it, reads 'Kom je zo?' and replies.
    // That is when a read mark would have been sent.
    await inTheirChat(async () => {
      await openTab(jamila, 'Chat');
      await openConversation(jamila, 'Sanne');
      await say(jamila, 'Ik kom eraan');
      await lineOf(sanne, 'Ik kom eraan').waitFor();
    });
    await inTheirChat(() => lineOf(sanne, 'Kom je zo?').getByLabel('Verstuurd').waitFor());
    const kinds = bySanne.pushes.map(({ ExtraData }) => fieldsOf(ExtraData).PushNotificationTypeId);
    // The push of the new message proves that pushes were heard, so that a missing read mark means
    // something.
    assert(
      kinds.includes(PushNotificationType.newMessage) && !kinds.includes(PushNotificationType.messageRead),
    );
    await goBack(jamila);
  });

  await step('her message stands in the conversation for as long as she is not to be disturbed', async () => {
    await inSettings(jamila, /Meldingen/, async () => {
      await screen(jamila).getByRole('switch', { name: 'Niet storen' }).click();
      await press(jamila, '4 uur');
      await screen(jamila).getByRole('switch', { name: 'Afwezigheidsbericht' }).click();
      // Pressed too early on purpose: no message has been chosen yet, so a text comes instead. The
      // second press, with her own message, turns it on.
      await press(jamila, 'Niet storen aanzetten');
      await jamila.getByText('Kies welk bericht je collega’s zien.').click();
      await press(jamila, 'Eigen bericht');
      await screen(jamila).getByRole('textbox').fill('Bij de tandarts');
      await press(jamila, 'Niet storen aanzetten');
      await screen(jamila).getByText('Niet storen staat aan').waitFor();
    });
    await inTheirChat(() => sanne.getByText('Bij de tandarts').waitFor());
    await inSettings(jamila, /Meldingen/, () => flip(jamila, 'Niet storen'));
    // Opening the chat has already waited for her status, so counting at once is not too early.
    await inTheirChat(async () => assert.equal(await sanne.getByText('Bij de tandarts').count(), 0));
  });

  await step('a document that she sends stays on its way', async () => {
    // A handler that neither continues nor answers leaves these calls pending, and so the transfer
    // can't finish.
    await sanne.context().route(/Chomp/, () => {});
    await inTheirChat(async () => {
      await press(sanne, 'Bijlage toevoegen');
      const chooser = sanne.waitForEvent('filechooser');
      await sanne.getByText('Document kiezen').click();
      await (await chooser).setFiles({
        name: 'loon.pdf',
        mimeType: 'application/pdf',
        buffer: Buffer.concat([Buffer.from('%PDF'), Buffer.alloc(1_000_000)]), // a phone waits a minute for it
      });
      const begun = sanne.waitForRequest(/Chomp/);
      await sanne.locator('.attachment-step').getByRole('button', { name: 'Versturen' }).click();
      // Closes the sheet only when the transfer is under way; the logout in the next step needs
      // one to end.
      await begun;
      await press(sanne, 'Sluiten');
    });
  });

  await step('Sanne changes store, and logs out on a line that hangs, which ends that transfer', async () => {
    await openTab(sanne, 'Instellingen');
    await tap(sanne, /Wissel van winkel/);
    await closeWithBack(sanne, 'Kies je winkel');
    // Opened a second time, as Back has just closed the sheet without a choice.
    await tap(sanne, /Wissel van winkel/);
    await tap(sanne, /Zeist/);
    await screen(sanne).getByRole('button', { name: 'VORA Zeist Slotlaan Wissel van winkel' }).waitFor();
    // From here the logout gets no answer either. The app has to give up by itself, which is why
    // the button to sign in gets 25 seconds.
    await sanne.context().route(/\/(screenservices|moduleservices)\//, () => {});
    // Set before the logout, since the transfer may be broken off before the sign-in screen shows.
    const ended = sanne.waitForEvent('requestfailed', (request) => request.url().includes('Chomp'));
    await press(sanne, 'Uitloggen');
    await sanne.locator('.veil').waitFor();
    await sanne.getByRole('button', { name: 'Inloggen' }).waitFor({ timeout: 25_000 });
    await ended;
  });

  await step('the next person on her phone sees nothing of hers', async () => {
    // Drops the held calls without waiting for them, and lets the reload reach the server again.
    await sanne.context().unrouteAll({ behavior: 'ignoreErrors' });
    await sanne.reload();
    await comeIn(sanne, 'Emre');
    await openTab(sanne, 'Chat');
    // The list has to be there first: on an empty screen the count below would be 0 as well.
    await sanne.locator('.conversation-row').first().waitFor();
    assert.equal(await sanne.getByText('Ik kom eraan').count(), 0);
    await openTab(sanne, 'Instellingen');
    await screen(sanne).getByText('Emre Yildiz').waitFor();
    assert.equal(await sanne.getByText('Wissel van winkel').count(), 0);
  });
});
