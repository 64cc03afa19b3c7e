// A tapped notification of each kind opens its screen, in whatever state the app is.
import type { Page } from 'playwright-core';
import { WB_Wrapper_CreatePostComment } from '#app/feed/Feed_MCW/detail/serverActions';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { GetNotificationsByUserId } from '#app/libraries/DOvuri_Pat/serverActions';
import { demoUsers } from '#server/users/demo';
import { type Installed, installedRoad, until } from './installed';
import type { ServiceMessage } from './installed/outside';
import { ask, askLeave, comeIn, publish, seeNews, writeTo } from './people';
import { button, press, rowOf, sees, settled, tap } from './screen';
import { askToTakeOver } from './takeOver';

/** Nobody publishes a roster from the app; its push opens the same address as its line among the notifications. */
async function newestRoster(page: Page): Promise<ServiceMessage> {
  // Asks for notifications about schedules alone and takes the first, so there has to be at least
  // one. A tap hands over only the data, which is why the token does not matter here.
  const ModuleTypeIdList = [{ ModuleTypeIdentifier: ModuleType.schedule }];
  const { NotificationStrList } = await ask(page, GetNotificationsByUserId, {
    MaxRecords: 1,
    ModuleTypeIdList,
  });
  return { token: '', data: { click_action: NotificationStrList[0].URL } };
}

/**
 * Takes the first push with these words, and arrived is not emptied in between. The words
 * therefore have to belong to one push on that phone.
 */
const pushTo = (phone: Installed, words: string) =>
  until(() => phone.arrived.find(({ notification }) => notification?.body.includes(words)));

installedRoad(
  'A tapped notification opens its screen: with the app open, closed and signed out',
  async ({ installed, phone, step, expectError }) => {
    expectError(/status of 401/); // the first sync may still be under way at a logout
    const [daan, sanneAtHome] = [await phone('Daan'), await phone('Sanne at home')];
    await Promise.all([comeIn(daan, 'Daan'), comeIn(sanneAtHome, 'Sanne')]);

    /** Sanne works in Zeist today, and all her notifications are about Utrecht. */
    async function signIn(android: Installed, name: string) {
      await android.signIn(name);
      // After signing in Sanne still has to choose a store.
      if (name === 'Sanne') await rowOf(android.page, 'Zeist').click();
    }
    async function phoneOf(name: string) {
      const android = await installed(name);
      await android.page.emulateMedia({ reducedMotion: 'reduce' });
      // The wait starts before the sign-in, which sets off the registration. Only the POST counts:
      // the app is on another site than the server, so the browser may ask leave with an OPTIONS
      // request to the same address first.
      const registered = android.page.waitForResponse(
        (reply) => reply.url().endsWith('ActionRegisterDevice') && reply.request().method() === 'POST',
      );
      await signIn(android, name);
      await Promise.all([seeNews(android.page), registered]);
      return android;
    }
    // Both phones have to be registered before anything below is written, or its push would have
    // nowhere to go.
    const phones = { Sanne: await phoneOf('Sanne'), Jamila: await phoneOf('Jamila') };

    await writeTo(daan, demoUsers.sanne, 'Kom je even?');
    await publish(daan, 'De lift is stuk');
    await publish(sanneAtHome, 'Wie wil koffie?');
    // The id comes from Jamila's push, as Sanne wrote the post herself. Push data are strings,
    // hence the Number.
    const PostId = Number((await pushTo(phones.Jamila, 'koffie')).data.Attribute1);
    await ask(daan, WB_Wrapper_CreatePostComment, { PostId, StoreId: 1, Comment: 'Graag, zwart' });
    await askLeave(sanneAtHome, 'Naar de tandarts');
    // Each request has a date of its own, by which its push is found: 2037-03-04 is "4 maart" in
    // the push and 04-03-2037 on the screen.
    await askToTakeOver(daan, '2037-03-04', [demoUsers.sanne]);
    // One request gives two cases: Daan's acceptance is the answer that Sanne hears of, and
    // sending it on asks Jamila to judge.
    const hers = await askToTakeOver(sanneAtHome, '2037-03-05', [demoUsers.daan]);
    await hers.acceptBy(daan);
    await hers.sendTo(demoUsers.jamila);

    const toSanne = (words: string) => pushTo(phones.Sanne, words);
    // All pushes are collected before the first tap, while both apps are still open. Each row
    // holds the kind, whose phone, the push, the screen and a text on it; as const keeps the names
    // usable as keys of phones.
    const cases = [
      ['a chat message', 'Sanne', await toSanne('Kom je even?'), 'ConversationDetail', 'Kom je even?'],
      ['a post', 'Sanne', await toSanne('De lift'), 'PostDetail', 'De lift is stuk'],
      ['a reaction', 'Sanne', await toSanne('Graag, zwart'), 'PostDetail', 'Graag, zwart'],
      ['leave', 'Sanne', await toSanne('3 maart'), 'LeaveRequestDetail', 'Naar de tandarts'],
      ['a roster', 'Sanne', await newestRoster(sanneAtHome), 'RoosterWeek', 'Vloer en presentatie'],
      ['a colleague’s request', 'Sanne', await toSanne('4 maart'), 'ShiftRequestDetail', '04-03-2037'],
      ['an answer to her request', 'Sanne', await toSanne('5 maart'), 'ShiftRequestDetail', '05-03-2037'],
      [
        'a request to judge',
        'Jamila',
        await pushTo(phones.Jamila, '5 maart'),
        'ShiftRequest_ManagerDetail',
        '05-03-2037',
      ],
    ] as const;

    const states: Record<
      string,
      (android: Installed, push: ServiceMessage, name: string) => Promise<unknown>
    > = {
      open: (android, push) => android.tap(push),
      async closed(android, push) {
        await android.end();
        // Nobody listens at this moment, so the container keeps the tap and hands it over when the
        // started app adds its listener.
        await android.tap(push);
        await android.start();
      },
      async 'signed out'(android, push, name) {
        await press(android.page, 'Uitloggen');
        // Waits until the logout is done before the app is ended; otherwise it might start again
        // still signed in.
        await button(android.page, 'Inloggen').waitFor();
        await android.end();
        // Tapped before the start, so the app has to remember where to go until she has signed in
        // and, for Sanne, chosen her store.
        await android.tap(push);
        await android.start();
        await signIn(android, name);
      },
    };

    for (const [kind, name, push, screen, text] of cases) {
      for (const [state, tapWhile] of Object.entries(states)) {
        await step(`${kind}, with the app ${state}`, async () => {
          const android = phones[name];
          // Each case begins at the settings. Three states in a row lead to the same screen, so
          // without this the wait for the address could be met by the case before. It is also
          // where the logout button is.
          await android.openLink('nl.vora.velaro.development://Velaro/Settings');
          await button(android.page, 'Uitloggen').waitFor();
          await settled(android.page);
          await tapWhile(android, push, name);
          await android.page.waitForURL(({ pathname }) => pathname === `/Velaro/${screen}`);
          await sees(android.page, text);
        });
      }
    }
    await step('one that is tapped while Jamila writes waits until her post is kept', async () => {
      const android = phones.Jamila;
      const { page } = android;
      await android.openLink('nl.vora.velaro.development://Velaro/PostEdit?FeedViewTypeId=1');
      await page.getByLabel('Titel').fill('Nieuwe kaarsen');
      // Set before the tap, because leaving the editor with something written raises the question
      // that this answers.
      android.choice = 'Opslaan als concept';
      // The push came long ago and is still in arrived, so this does not wait for a new one.
      await android.tap(await pushTo(android, 'koffie'));
      await sees(page, 'Wie wil koffie?');
      await android.openLink('nl.vora.velaro.development://Velaro/FeedList');
      await tap(page, 'Nieuw bericht');
      // Opening the editor anew has to bring back the draft; it is looked for repeatedly, as it
      // may be filled in later than the field appears.
      await page.waitForFunction(() => document.querySelector('textarea')?.value === 'Nieuwe kaarsen');
    });
  },
  { LEAVE_DECISION_MS: '1' },
);
