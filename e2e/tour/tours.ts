// The way past every screen and the layers over it.
import { comeIn, holdAnswers, signIn } from '../people';
import {
  button,
  card,
  choose,
  inFront,
  openTab,
  pick,
  press,
  rowOf,
  screen,
  screenOf,
  sees,
  segment,
  tap,
} from '../screen';
import { lineOf, openConversation } from '../talking';
import { managing, planning } from './planning';
import { behind, closeLayer, closeSheet, dialog, go, open, type Stops } from './stops';

/**
 * One phone passes through several accounts here, so the order matters: Lin's stop ends signed in,
 * and ConsentPage has to sign her out before Mila Bos can sign in.
 */
const comingIn: Stops = {
  LoginAzure: (page) => button(page, 'Inloggen').waitFor(),
  PasswordResetAzure: behind(['Wachtwoord vergeten'], 'Nieuw wachtwoord kiezen'),
  async InvalidPermissions(page) {
    await go(page, 'Terug');
    await signIn(page, 'Lin');
    await sees(page, 'Je werkt nog in geen winkel');
  },
  async ConsentPage(page) {
    await go(page, 'Uitloggen');
    await signIn(page, 'Mila Bos');
    await sees(page, 'gebruiksvoorwaarden van Velaro');
  },
  async OnboardingSteps(page) {
    // `all()` takes the boxes that are there at that moment and does not wait for them, so this
    // leans on ConsentPage having seen the terms first. The boxes are ticked before 'Start' is
    // pressed.
    for (const box of await page.getByRole('checkbox').all()) await box.click();
    await press(page, 'Start');
    await button(page, 'Volgende').waitFor();
  },
  async Splash_Custom(page) {
    // A handler that neither answers nor passes on the request leaves it hanging, so the app
    // cannot get past its splash screen. It stays that way on this phone, which makes this the
    // last stop of its tour.
    await page.context().route('**/*.wasm', () => {});
    // A service worker could hand out the wasm from its own cache, past the route above. It has to
    // be gone before the reload.
    await page.evaluate(async () => {
      for (const worker of await navigator.serviceWorker.getRegistrations()) await worker.unregister();
    });
    await page.reload();
    await screen(page).getByRole('img', { name: 'Velaro' }).waitFor();
  },
};

const news: Stops = {
  // Uses `signIn` where other tours use `comeIn`, because the choice of a store is itself the
  // stop; FeedList then makes that choice.
  async SelectStore(page) {
    await signIn(page, 'Sanne');
    await rowOf(page, 'Utrecht Centrum').locator('.badge').waitFor();
  },
  async FeedList(page) {
    await go(page, 'Utrecht Centrum');
    await card(page, 'woonplein').waitFor();
  },
  async 'FeedList, the stores'(page) {
    await press(page, 'Utrecht Centrum');
    await page.getByRole('button', { name: 'Zeist Slotlaan' }).waitFor();
  },
  // The sheet with the stores is still open from the stop before and would catch the tap on the
  // picture.
  async 'FeedList, a picture'(page) {
    await closeSheet(page);
    await tap(page, 'Vergroot foto 1 van 2');
    await page.locator('.van-image-preview img').first().waitFor();
  },
  // The picture viewer is a layer over the feed, so its close button is clicked directly, and
  // looked for inside the viewer. Only then does `behind` leave the feed for the list of likes.
  async PostLikeDetail(page) {
    await page.locator('.van-image-preview').getByRole('button', { name: 'Sluiten' }).click();
    await behind(['7 Vorjes'], 'Emre Yildiz')(page);
  },
  PostDetail: behind(['Sluiten', 'Zo staat het woonplein erbij'], 'Prijskaartjes liggen al klaar'),
  'PostDetail, a poll': behind(['Terug', 'Geef je antwoord'], 'Vrijdagavond'),
  async 'FeedList, from head office'(page) {
    await go(page, 'Terug');
    await segment(page, 'Communicatie').click();
    await card(page, 'De voorjaarscollectie').waitFor();
  },
  // Taking the focus off the title leaves the form at rest, without a caret in the field.
  async PostEdit(page) {
    await segment(page, 'Winkel').click();
    await go(page, 'Nieuw bericht');
    await page.getByLabel('Titel').blur();
  },
  async 'PostEdit, for whom'(page) {
    await tap(page, 'Zichtbaar voor');
    await sees(page, 'Zeist');
  },
  // This stop and the next first close what the one before opened over the form. They use `tap`,
  // since PostEdit itself stays in the page throughout.
  async 'PostEdit, for how long'(page) {
    await tap(page, 'Sluiten');
    await tap(page, 'Zichtbaar van - tot');
    await sees(page, 'Haal het bericht later weer');
  },
  async 'PostEdit, the last question'(page) {
    await tap(page, 'Sluiten');
    await press(page, 'Plaats bericht');
    await button(page, 'Bevestigen').waitFor();
  },
  // The answers are held before the address is opened, so that the screen can be seen while it is
  // still waiting for them.
  async PushNotificationBroker(page) {
    await holdAnswers(page, /GetStoresLevelSharing/);
    await open(page, 'PushNotificationBroker?PostId=1');
    await sees(page, 'Bericht openen');
  },
};

const chat: Stops = {
  async ConversationList(page) {
    await comeIn(page, 'Sanne');
    await openTab(page, 'Chat');
    await sees(page, 'prijskaartjes');
  },
  async ConversationDetail(page) {
    await openConversation(page, 'Jamila Bakkali');
    // Counting starts at 0, so this waits for the fourth loaded picture; with fewer the collage
    // would still be half empty.
    await page.locator('.collage .loaded').nth(3).waitFor();
  },
  // The seventh picture, at index 6, matches the seven that the button promises.
  async 'ConversationDetail, the collage'(page) {
    await tap(page, "7 foto's bekijken");
    await inFront(page).locator('.chat-picture').nth(6).waitFor();
  },
  async 'ConversationDetail, the viewer'(page) {
    await inFront(page).locator('.chat-picture').first().click();
    await button(page, 'Foto vergroten').waitFor();
  },
  async 'ConversationDetail, the files'(page) {
    // Two layers are open: the viewer on top of the collage. `closeLayer` closes the topmost and
    // waits until it is gone: with two open it waits for index 1 to leave, and the second call
    // then finds only index 0. Without that wait both clicks could hit the same layer.
    await closeLayer(page);
    await closeLayer(page);
    await tap(page, 'Gespreksinfo');
    await tap(page, 'Alle media');
    await inFront(page).locator('.chat-tile').first().waitFor();
  },
  // Steps back within the info layer, from the media to the contact, so `tap` is enough: the
  // conversation underneath does not go away.
  async 'ConversationDetail, the contact'(page) {
    await tap(page, 'Terug');
    await sees(page, 'Contact info');
  },
  async ConverstionSearch(page) {
    await go(page, 'Zoeken in berichten');
    await page.getByRole('searchbox').fill('tafel');
    await page.locator('mark').first().waitFor();
  },
  async 'ConversationDetail, a sheet'(page) {
    await go(page, 'Terug');
    await tap(page, 'Bijlage toevoegen');
    await dialog(page);
  },
  async 'ConversationDetail, the attachment step'(page) {
    await pick(page, "Foto's kiezen", ['server/demo/art/demo-5.jpg', 'server/demo/art/demo-3.jpg']);
    await page.locator('.attachment-step img').first().waitFor();
  },
  async 'ConversationDetail, cropping'(page) {
    await tap(page, 'Bijsnijden');
    // Waits for a selection that has been given a width, not just for the element, which may be
    // there before it has a size.
    await page.locator('cropper-selection[width]').waitFor();
  },
  // Unwinds what the earlier stops piled up, from the top down: 'Gereed' ends the cropping,
  // `closeLayer` the attachment step, and 'Terug' leaves the conversation. Another order would tap
  // something that is still covered.
  async 'ConversationDetail, a group'(page) {
    await choose(page, 'Gereed');
    await closeLayer(page);
    await go(page, 'Terug');
    await openConversation(page, 'Team Wonen');
  },
  async ConversationMessageDetail(page) {
    await lineOf(page, 'Morgen bouwen').getByRole('button', { name: 'Opties' }).click();
    await choose(page, 'Berichtinfo');
    await sees(page, 'Naomi Plein');
    await screenOf(page, /info/i);
  },
  async 'ConversationDetail, the members'(page) {
    await go(page, 'Sluiten');
    await tap(page, 'Gespreksinfo');
    await sees(page, 'Beheerder');
  },
  // The group's info is still open as a layer and has to go before 'Terug' can leave the
  // conversation itself.
  async SelectUserToStartConversation(page) {
    await closeLayer(page);
    await behind(['Terug', 'Nieuw gesprek'], 'Emre Yildiz')(page);
  },
  async 'SelectUserToStartConversation, members'(page) {
    await tap(page, 'Nieuwe groep');
    await tap(page, 'Daan Visser kiezen');
    await tap(page, 'Lotte Kuiper kiezen');
  },
  // The two colleagues tapped in the stop before and Sanne herself make the 3 that the text
  // counts.
  async 'SelectUserToStartConversation, name and photo'(page) {
    await tap(page, 'Volgende');
    await sees(page, '3 deelnemers');
  },
  async ConversationPushEntry(page) {
    await holdAnswers(page, /SyncConversationMessages/);
    // one that is on the phone would open at once
    await open(page, 'ConversationPushEntry?LocalConversationId=999');
    await sees(page, 'Gesprek openen');
  },
};

const ict: Stops = {
  async 'FeedList, of ICT'(page) {
    await comeIn(page, 'Ruben');
    await card(page, 'Nieuwe handscanners').waitFor();
  },
  PostStoresList: behind(['0 gelezen'], 'Zeist Slotlaan'),
  // Zeist is looked for after 'Gekozen winkels' is clicked, since that row stands for a choice of
  // separate stores.
  async 'PostEdit, for the stores'(page) {
    await go(page, 'Terug', 'Nieuw bericht');
    await page.getByLabel('Titel').blur();
    await tap(page, 'Winkels');
    await rowOf(page, 'Gekozen winkels').click();
    await sees(page, 'Zeist');
  },
};

/** Each is walked on a new phone. */
export const tours = { 'coming in': comingIn, news, chat, planning, managing, ICT: ict };
