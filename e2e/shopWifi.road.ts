/*
 * Walks two phones through one conversation, with Sanne's behind a line that the steps slow down,
 * cut off or let lose its answers. The steps share that conversation and build on each other:
 * texts sent in one are expected on the screen, or in the field, by the next, so their order
 * matters. What counts is the order and number of messages, compared on the sender's screen and on
 * the receiver's.
 */
import { deepEqual, equal } from 'node:assert/strict';
import { ProcessNotification_NewMessage } from '#app/chat/Chatting_MCS/serverActions';
import { road } from './harness';
import { openLine } from './line';
import { comeIn, writeTo } from './people';
import { message } from './screen';
import { fieldOf, lineOf, openChatTab, openConversation, say, sendButtonOf } from './talking';

road("Sanne writes on a shop's Wi-Fi", async ({ phone, step }) => {
  const line = await openLine();
  const [sanne, jamila] = [await phone('Sanne', undefined, line), await phone('Jamila')];
  await Promise.all([comeIn(sanne, 'Sanne'), comeIn(jamila, 'Jamila')]);
  await Promise.all([openChatTab(sanne), openChatTab(jamila)]);
  await Promise.all([openConversation(sanne, 'Jamila Bakkali'), openConversation(jamila, 'Sanne Vermeer')]);
  // The page has its newest line first, so the first few are taken and turned round: 'tot zo',
  // 'ok', 'Goed' comes out in the order of writing.
  const newest = async (page: typeof sanne, count: number) =>
    (await page.locator('.active-screen .chat-line .bubble-text').allTextContents())
      .slice(0, count)
      .reverse();
  const onTheirWay = sanne.getByRole('img', { name: 'Wordt verstuurd' });

  await step('at three seconds an answer three texts go one after the other', async () => {
    const texts = ['Goed', 'ok', 'tot zo'];
    line.set({ delay: 3000 });
    for (const text of texts) await say(sanne, text);
    // A third icon means that three texts are pending at once, so the order is checked before an
    // answer has settled it.
    await onTheirWay.nth(2).waitFor();
    deepEqual(await newest(sanne, 3), texts);
    await lineOf(jamila, 'tot zo').waitFor();
    await onTheirWay.first().waitFor({ state: 'detached' });
    for (const page of [sanne, jamila]) deepEqual(await newest(page, 3), texts);
  });

  await step('sixty messages come while the line is dead, and no push brings them', async () => {
    line.set({});
    // the start has its own sync, which would bring them
    await sanne.waitForFunction(() => !Object.values(localStorage).some((kept) => /"Units":\["/.test(kept)));
    // With this call cut off on her phone, the texts have to come in by another way than a push.
    await sanne
      .context()
      .route(`**/${ProcessNotification_NewMessage.endpoint}`, (route) => route.abort('internetdisconnected'));
    line.set({ isDead: true });
    const sixty = Array.from({ length: 60 }, (_, i) => `Doos ${i + 1}.`);
    for (const text of sixty) await writeTo(jamila, 1, text);
    line.set({});
    await lineOf(sanne, 'Doos 60.').waitFor();
    // One more than sixty: 'tot zo' right before 'Doos 1.' shows that nothing was skipped, doubled
    // or put in between.
    deepEqual(await newest(sanne, 61), ['tot zo', ...sixty]);
    await sanne.context().unrouteAll();
  });

  await step('a dead line brings the text back, before what she is typing', async () => {
    line.set({ isDead: true });
    await say(sanne, 'Ben je er al?');
    await onTheirWay.waitFor();
    await fieldOf(sanne).pressSequentially('En de lampen');
    // The caret now stands before the last n. The failed text is put in front of the draft, and
    // the '!' typed after that must still land at the caret.
    await fieldOf(sanne).press('ArrowLeft');
    await message(sanne, 'Er ging iets mis').waitFor();
    await fieldOf(sanne).pressSequentially('!');
    equal(await fieldOf(sanne).inputValue(), 'Ben je er al?\nEn de lampe!n');
  });

  await step('sent again it arrives once', async () => {
    line.set({});
    await sendButtonOf(sanne).click();
    await lineOf(jamila, 'En de lampe!n').waitFor();
    deepEqual(await newest(jamila, 2), ['Ben je er al?', 'En de lampe!n']);
  });

  await step('a text that was on its way when the app ended is not lost either', async () => {
    line.set({ losesAnswers: true });
    await say(sanne, 'Tot morgen');
    // Jamila has the text while Sanne's phone still waits, which is the moment to reload.
    await lineOf(jamila, 'Tot morgen').waitFor();
    line.set({});
    await sanne.reload();
    await lineOf(sanne, 'Tot morgen')
      .getByRole('img', { name: /Verstuurd|Gelezen/ })
      .waitFor();
    equal(await fieldOf(sanne).inputValue(), '');
    equal(await lineOf(sanne, 'Tot morgen').count(), 1);
  });
});
