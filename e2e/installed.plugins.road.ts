/*
 * Walks one road through the plug-ins of a played Android phone without a push project: event
 * stream, keyboard, camera, files, video, other apps. The steps share one signed-in page and one
 * conversation with Naomi, and mostly begin on the screen where the step before ended, so their
 * order matters. They set fields of android, such as choice or version, act in the page, and then
 * read what the phone noted in saved, viewed or launched. Reading with pop takes the entry out, so
 * a later step doesn't mistake it for its own.
 */
import { readFile } from 'node:fs/promises';
import { pdfOf } from '#server/documents/demoPdf';
import { installedRoad, until } from './installed';
import { comeIn, seeNews, writeTo } from './people';
import { message, openTab, screen, settled, tap } from './screen';
import { fieldOf, goBack, lineOf, openChatTab, openConversation, sendAttachment } from './talking';

installedRoad(
  'On a played phone without a push project the app hears the server, and uses its plug-ins',
  async ({ installed, phone, step, expectError }) => {
    const android = await installed('Android', { hasPushProject: false });
    const { page } = android;
    const naomi = await phone('Naomi');
    const pictures = screen(page).locator('.chat-line .chat-image.loaded');
    /** Taps a button and answers the phone's own sheet. */
    const answerSheet = (button: string, choice: string) => {
      // Set before the tap, because the played sheet looks the choice up at the moment the app
      // opens it.
      android.choice = choice;
      return tap(page, button);
    };
    async function sendFile(choice: string, name: string, mimeType: string, buffer: Buffer) {
      // The wait begins before the tap and is awaited after it; a chooser that opened before
      // anybody listened would be missed.
      const chooser = page.waitForEvent('filechooser');
      await answerSheet('Bijlage toevoegen', choice);
      await (await chooser).setFiles({ name, mimeType, buffer });
      await sendAttachment(page);
    }

    await step('a message comes over the event stream', async () => {
      // Listening starts before the sign-in, or the stream could open unseen. The longer limit
      // covers the whole sign-in that comes first.
      const stream = page.waitForResponse(/moduleservices\/events/, { timeout: 120_000 });
      await android.signIn('Sanne');
      await page.getByRole('button', { name: 'Utrecht Centrum' }).click();
      await seeNews(page);
      await Promise.all([stream, settled(page), comeIn(naomi, 'Naomi')]);
      await openChatTab(page);
      await writeTo(naomi, 1, 'Hoe staat de etalage?');
      await screen(page).getByText('Hoe staat de etalage?').waitFor();
      await openConversation(page, 'Naomi');
      await writeTo(naomi, 1, 'Stuur eens een foto');
      await lineOf(page, 'Stuur eens een foto').waitFor();
    });
    await step('the keyboard leaves the compose bar and the last message in sight', async () => {
      await fieldOf(page).focus();
      await android.tell('Keyboard.keyboardWillShow', { keyboardHeight: 340 });
      await page.setViewportSize({ width: 390, height: 504 });
      for (const thing of [fieldOf(page), lineOf(page, 'Stuur eens een foto')])
        await until(async () => {
          // The keyboard of 340 leaves 844 - 340 = 504 pixels. Each thing must lie wholly within
          // them: a top at 460 with a height of 40 passes, with a height of 50 it doesn't.
          const { y, height } = (await thing.boundingBox())!;
          return y > 0 && y + height <= 504;
        });
      await android.tell('Keyboard.keyboardWillHide');
      await page.setViewportSize({ width: 390, height: 844 });
      // Told only after the window has its full height back, as the hiding is over by then.
      await android.tell('Keyboard.keyboardDidHide');
    });
    await step('a camera that is refused or fails says so in Dutch', async () => {
      for (const [refusal, text] of [
        ['User denied access to camera', 'Geef Velaro toegang'],
        ['Unable to create photo on disk', 'lukt nu niet'],
      ]) {
        android.cameraRefusal = refusal;
        await answerSheet('Bijlage toevoegen', 'Foto maken');
        await message(page, text).click();
      }
      // While a refusal is set, photo() throws, so it is taken away before the next step needs
      // real pictures.
      android.cameraRefusal = '';
    });
    await step('photos from the camera and the library are sent, and show from the server', async () => {
      // entries() gives 0 with the first choice and 1 with the second, so each round waits for one
      // more loaded picture than the round before.
      for (const [before, choice] of ['Foto maken', "Foto's kiezen"].entries()) {
        await answerSheet('Bijlage toevoegen', choice);
        await sendAttachment(page);
        await pictures.nth(before).waitFor();
      }
      // The photos were written to the phone's disk to be sent. A file name left there means that
      // the app didn't clear up its copy.
      if (android.files().length) throw new Error(`the phone still holds ${android.files()}`);
    });
    await step('an older Android saves a picture itself, a newer one through its browser', async () => {
      // Device.getInfo reads the version anew at each call, so the app can meet both ways of
      // saving without a restart.
      android.version = '9';
      await answerSheet('Opties', 'ownloaden');
      await message(page, 'Afbeelding gedownload').click();
      // A JPEG begins with the bytes FF D8. As latin1 each character is one byte; in the default
      // UTF-8 each would become two, and the search would miss them.
      if (!android.saved[0].includes('\xff\xd8', 0, 'latin1')) throw new Error('no picture was saved');
      android.version = '14';
      await answerSheet('Opties', 'ownloaden');
      const downloadPage = await (await fetch(await until(() => android.launched.pop()))).text();
      await goBack(page);
      // The address comes out of raw HTML, where an ampersand is written as an entity. Without
      // turning it back, the parameters after the first would get wrong names.
      await android.openLink(/class="back" href="([^"]+)/.exec(downloadPage)![1].replaceAll('&amp;', '&'));
      await lineOf(page, 'Stuur eens een foto').waitFor();
      await settled(page);
    });
    await step('a document is sent and opens outside the app', async () => {
      await sendFile(
        'Document',
        'Plan.pdf',
        'application/pdf',
        Buffer.from(pdfOf('Plan', ['Lampjes links'])),
      );
      await tap(page, 'Plan.pdf');
      await tap(page, /^Openen$/);
      // The document may reach the phone's viewer as contents or go out as an address. The next
      // line tells them apart by type and fetches the address.
      const opened = await until(() => android.viewed.pop() ?? android.launched.pop());
      const content = typeof opened === 'string' ? await (await fetch(opened)).text() : opened;
      if (!content.includes('Lampjes links')) throw new Error('that is not the document');
      await android.tell('App.backButton');
    });
    await step('a video is sent, and plays from the server; Back leaves its full screen alone', async () => {
      // Stands before the sending, because step() fails on any console error that no pattern fits.
      // The pattern stays in force for the rest of the road.
      expectError(/404 .*\/media\//); // how the media service says "not yet"
      await sendFile('Video', 'kamer.mp4', 'video/mp4', await readFile('server/demo/art/room.mp4'));
      await screen(page).getByRole('button', { name: 'Video afspelen' }).press('Enter');
      // Time that has moved on proves that the video plays; a player that merely stands there
      // stays at 0.
      await page.waitForFunction(() =>
        [...document.querySelectorAll('video')].some((one) => one.currentTime > 0.3),
      );
      await page.waitForFunction(() => document.fullscreenElement);
      await android.tell('App.backButton');
      await page.waitForFunction(() => !document.fullscreenElement);
      // Back may end only the full screen: the compose bar shows that the conversation is still
      // open.
      await screen(page).locator('.chat-composer').waitFor();
    });
    await step('the job app opens where it is installed, and its site where it is not', async () => {
      await goBack(page);
      await openTab(page, 'Planning');
      // The first round has no apps and must end at the site, the second has the job app and must
      // launch it by its id.
      for (const [apps, opens] of [
        [[], 'https://werk.vora.test'],
        [['nl.vora.werk'], 'nl.vora.werk'],
      ] as const) {
        android.apps = [...apps];
        await tap(page, /job-app/);
        const opened = await until(() => android.launched.pop());
        if (!opened.startsWith(opens)) throw new Error(`${opened} was opened`);
      }
    });
  },
);
