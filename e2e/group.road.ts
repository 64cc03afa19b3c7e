/*
 * Follows one group from its making to its end, on the phones of Sanne and Daan at the same time.
 * What Sanne does is mostly checked on Daan's screen, which shows that it went through the server.
 * The steps form one story: the files sent halfway are the ones that are counted and deleted
 * later, and the members changed near the end are those chosen at the start. Small builders at the
 * top make files in memory, good or broken, and attach hands them to the file chooser.
 */
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page, Route } from 'playwright-core';
import { pdfOf } from '#server/documents/demoPdf';
import { road } from './harness';
import { comeIn } from './people';
import { choose, inFront, message, pick, pressBack, sees, settled, tap } from './screen';
import { fieldOf, goBack, lineOf, openChatTab, openConversation, say, sendAttachment } from './talking';

const photo = (n: number) => readFile(`server/demo/art/demo-${n}.jpg`);
/**
 * Builds a file in the form that the browser driver takes for an upload. Text is allowed as
 * content, which makes it easy to give a file a type that its bytes do not match.
 */
const file = (name: string, mimeType: string, content: Uint8Array | string) => ({
  name,
  mimeType,
  buffer: Buffer.from(content),
});
const jpeg = (name: string, content: Uint8Array | string) => file(name, 'image/jpeg', content);
const pdf = (name: string, content: Uint8Array | string) => file(name, 'application/pdf', content);

/**
 * The files have the type that pick takes, so a path on disk works as well as files built in
 * memory.
 */
async function attach(page: Page, option: string, files: Parameters<typeof pick>[2]) {
  await tap(page, 'Bijlage toevoegen');
  await pick(page, option, files);
}

road(
  'Sanne makes a group, shares files in it with Daan, and leaves it',
  async ({ phone, step, address, expectError }) => {
    const sanne = await phone('Sanne');
    const daan = await phone('Daan');
    // The tags must appear as plain letters. If a screen took them for markup, the searches for
    // this name would find nothing.
    const name = 'Kerst <b>etalage</b>';
    await Promise.all([comeIn(sanne, 'Sanne', 'Utrecht Centrum'), comeIn(daan, 'Daan')]);
    await Promise.all([openChatTab(sanne), openChatTab(daan)]);

    await step('a colleague is found by department, and a tap opens their conversation', async () => {
      await tap(sanne, 'Nieuw gesprek');
      await sanne.getByPlaceholder('Zoek op naam of afdeling').fill('KASSA');
      await settled(sanne);
      // The department is the only thing searched for, so somebody from another one has to
      // disappear from the list.
      await inFront(sanne).getByText('Daan Visser').waitFor({ state: 'detached' });
      await tap(sanne, 'Emre Yildiz');
      await lineOf(sanne, 'Top, tot zaterdag!').getByRole('button', { name: 'Opties' }).click();
      await choose(sanne, 'Berichtinfo');
      // Without exact, this would also match longer texts that contain the word, such as one that
      // says it has not been read.
      await sanne.locator('.row', { hasText: 'Emre Yildiz' }).getByText('Gelezen', { exact: true }).waitFor();
      await tap(sanne, 'Sluiten');
      await tap(sanne, 'Gespreksinfo');
      await sees(sanne, 'Contact info');
      await tap(sanne, 'Terug');
      await goBack(sanne);
    });

    await step('the group keeps its members, name and picture between the steps', async () => {
      await tap(sanne, 'Nieuw gesprek');
      await tap(sanne, 'Nieuwe groep');
      // This choice is given up again: she goes back to the start below, and Emre joins only near
      // the end of the road.
      await tap(sanne, 'Emre Yildiz kiezen');
      await tap(sanne, 'Volgende');
      await tap(sanne, 'Foto toevoegen');
      await pick(sanne, 'Foto kiezen', jpeg('groep.jpg', await photo(4)));
      await sees(sanne, 'Foto wijzigen');
      // she begins anew: the picture that the server holds for her stays in sight
      for (const button of ['Terug', 'Terug', 'Nieuwe groep']) await tap(sanne, button);
      for (const colleague of ['Daan Visser', 'Lotte Kuiper', 'Peter de Wit'])
        await tap(sanne, `${colleague} kiezen`);
      await tap(sanne, 'Volgende');
      // The name is still empty, so this tap makes no group yet. The typing that follows goes to
      // whatever has the focus, which must by then be the name field.
      await tap(sanne, 'Groep maken');
      await sanne.keyboard.type(name);
      await sees(sanne, 'Foto wijzigen');
      await tap(sanne, 'Terug');
      await tap(sanne, 'Peter de Wit weghalen');
      await tap(sanne, 'Volgende');
      // Sanne herself, Daan and Lotte; Peter was taken off just before. The name is not typed
      // again, so it must have survived the way back.
      await sees(sanne, '3 deelnemers');
      await tap(sanne, 'Groep maken');
      await sees(sanne, 'Sanne Vermeer heeft de groep gemaakt.');
      // The row at Daan's must carry both the name and a picture, so the choice made before she
      // began anew has reached him.
      await daan.locator('.conversation-row', { hasText: name }).locator('img').waitFor();
    });

    await step('she sees who has read her message, also while she looks', async () => {
      await say(sanne, 'Wie hangt de lampjes op?');
      await lineOf(sanne, 'lampjes').getByRole('button', { name: 'Opties' }).click();
      await choose(sanne, 'Berichtinfo');
      await sees(sanne, 'Nog niemand');
      // Daan opens the conversation while Sanne still has the message info open, so the sections
      // below must change without her doing anything.
      await openConversation(daan, name);
      await sanne.locator('section', { hasText: 'Gelezen door' }).getByText('Daan Visser').waitFor();
      await sanne.locator('section', { hasText: 'Nog niet gelezen' }).getByText('Lotte Kuiper').waitFor();
      await tap(sanne, 'Sluiten');
      await fieldOf(sanne).waitFor();
    });

    await step('a bad document gets its reason', async () => {
      // the browser reads it by itself: to be handed so much takes it half a minute on a busy machine
      const folder = await mkdtemp(join(tmpdir(), 'velaro-'));
      const large = join(folder, 'groot.pdf');
      // One megabyte above the limit of 20. The content does not matter, because the size alone
      // must give the reason.
      await writeFile(large, new Uint8Array(21 * 1024 * 1024));
      // Four ways to be refused: too large, a wrong extension, no content, and content that is not
      // a PDF. The const keeps each pair together, so that the reason is typed as text and not as
      // a file.
      for (const [bad, reason] of [
        [large, 'Dit document overschrijdt de maximale grootte van 20 mb.'],
        [file('spel.exe', 'application/x-msdownload', 'MZ'), 'Deze extensie wordt niet ondersteund'],
        [pdf('leeg.pdf', ''), '“leeg.pdf” is leeg.'],
        [pdf('stuk.pdf', 'geen pdf'), '“stuk.pdf” is beschadigd'],
      ] as const) {
        await attach(sanne, 'Document kiezen', bad);
        await sees(sanne, reason);
        // The way on from an error has to work as well, since the next round attaches again from
        // the conversation.
        await tap(sanne, 'Kies een ander bestand');
      }
      await rm(folder, { recursive: true });
    });

    await step(
      'of a batch the broken picture stays out, and each of the others keeps its caption',
      async () => {
        // The pictures keep the order 1, 2, 3, whichever is read first.
        const good = await Promise.all([1, 2, 3].map(async (n) => jpeg(`winkel-${n}.jpg`, await photo(n))));
        // The broken one comes first, so the good ones after it show that the batch goes on past
        // an error.
        await attach(sanne, "Foto's kiezen", [jpeg('stuk.jpg', 'geen foto'), ...good]);
        await message(sanne, '“stuk.jpg” is beschadigd').click();
        const caption = sanne.getByRole('textbox', { name: 'Onderschrift' });
        await caption.fill('Zo was het vorig jaar');
        // A swipe: 200 pixels to the left and only 10 down, so it counts as horizontal and brings
        // the next picture.
        await sanne.mouse.move(280, 300);
        await sanne.mouse.down();
        await sanne.mouse.move(80, 310);
        await sanne.mouse.up();
        // The placeholder shows only in an empty field. This proves both that the next picture is
        // in front and that it did not take over the caption of the first.
        await caption.and(sanne.locator(':placeholder-shown')).waitFor();
        await tap(sanne, 'Weghalen');
        await tap(sanne, 'Bijsnijden');
        // The selection gets its width once the cropper has laid itself out; finishing before that
        // would leave nothing to cut.
        await sanne.locator('cropper-selection[width]').waitFor();
        await choose(sanne, 'Gereed');
        await sanne.locator('.crop-page').waitFor({ state: 'detached' });
        // One picture was removed and one cropped since the caption was typed, and neither may
        // shift it to another picture or wipe it.
        if ((await caption.inputValue()) !== 'Zo was het vorig jaar') throw new Error('the caption has gone');
        await sendAttachment(sanne);
        // Two of the three good pictures are left, so the second loaded one at Daan's completes
        // the batch.
        await daan.locator('.chat-line .chat-image.loaded').nth(1).waitFor();
      },
    );

    await step('Daan opens her document, and plays her video', async () => {
      await attach(sanne, 'Document kiezen', pdf('Plan <etalage>.pdf', pdfOf('Plan', ['Lampjes links'])));
      await sendAttachment(sanne);
      await tap(daan, 'Plan <etalage>.pdf');
      const opened = daan.waitForEvent('download');
      // The pattern has to match the whole name, so that a button with a longer one, such as for
      // opening a picture, is not taken.
      await tap(daan, /^Openen$/);
      // The words stand readable in the bytes of the demo PDF, so finding them shows that it is
      // her document and not just some file.
      if (!(await readFile(await (await opened).path(), 'latin1')).includes('Lampjes links'))
        throw new Error('that is not her document');
      await tap(daan, 'Sluiten');

      expectError(/404 .*\/media\//); // how the media service says "not yet"
      await tap(sanne, 'Bijlage toevoegen');
      await choose(sanne, 'Video');
      await pick(
        sanne,
        'Video kiezen',
        file('kamer.mp4', 'video/mp4', await readFile('server/demo/art/room.mp4')),
      );
      await sanne.getByRole('textbox', { name: 'Onderschrift' }).fill('En zo in het echt');
      await sendAttachment(sanne);
      await lineOf(daan, 'En zo in het echt').getByRole('button', { name: 'Video afspelen' }).click();
      // A player can be on the screen without playing; only a time that moves past half a second
      // shows that it does.
      await daan.waitForFunction(() =>
        [...document.querySelectorAll('video')].some((one) => one.currentTime > 0.5),
      );
      // Leaving full screen when there is none is an error, hence the check before it. In full
      // screen the video would cover what the next steps need.
      await daan.evaluate(() => document.fullscreenElement && document.exitFullscreen());
    });

    await step('among the files she deletes a picture, for Daan too', async () => {
      await tap(sanne, 'Gespreksinfo');
      await sees(sanne, '3 bestanden');
      await tap(sanne, 'Alle media');
      await tap(sanne, 'Foto openen');
      await inFront(sanne).locator('.chat-file-view .chat-image.loaded').waitFor();
      await tap(sanne, 'Verwijderen');
      await choose(sanne, 'Bestand verwijderen');
      await sees(sanne, 'Alle media');
      // Three tiles before, so the third place must become empty. After the second deletion the
      // same goes for the second place, which leaves the one file counted at the end.
      await inFront(sanne).locator('.chat-tile').nth(2).waitFor({ state: 'detached' });
      await tap(sanne, 'Opties');
      await choose(sanne, 'Verwijderen');
      await inFront(sanne).locator('.chat-tile').nth(1).waitFor({ state: 'detached' });
      // Daan did nothing himself: the document has to vanish from his open conversation because
      // she deleted it.
      await inFront(daan).getByText('Plan <etalage>.pdf').waitFor({ state: 'detached' });
      await tap(sanne, 'Terug');
      await sees(sanne, '1 bestand');
    });

    await step('without a network the panel and the search still work', async () => {
      await daan.context().setOffline(true);
      await tap(daan, 'Gespreksinfo');
      await sees(daan, 'Beheerder');
      await sees(daan, 'Alleen met verbinding');
      // This counts without waiting, so it needs the panel to be filled first; the mark of the
      // group's manager shows that.
      if (await inFront(daan).getByText('Groep wijzigen').count())
        throw new Error('a member may change the group');
      await tap(daan, 'Zoeken in berichten');
      // Without a network the search can use only what the phone holds. Capitals and a part of the
      // word must be enough to find the message about the lampjes.
      await daan.getByPlaceholder('Zoek naar een bericht').fill('LAMP');
      await daan.locator('.row', { hasText: 'Sanne Vermeer' }).locator('mark').waitFor();
      if (await daan.locator('.message').count()) throw new Error('he is shown an error');
      await daan.context().setOffline(false);
      await tap(daan, 'Terug');
      await fieldOf(daan).waitFor();
    });

    await step('a change that does not reach the server is not taken for saved', async () => {
      await tap(sanne, 'Groep wijzigen');
      await tap(sanne, 'Volgende');
      // it is made once more before she hears of it
      await sanne.route(/StartOrChange/, (route) => route.abort('internetdisconnected'), { times: 2 });
      // The route lets both attempts fail and then steps aside, so saving in the next step goes
      // through.
      await tap(sanne, 'Opslaan');
      await message(sanne, 'verbinding').click();
      // After the error she is back in the info panel, from where the change can be started again.
      await sees(sanne, 'Alle media');
    });

    await step('she changes who is in it', async () => {
      await tap(sanne, 'Groep wijzigen');
      await tap(sanne, 'Lotte Kuiper weghalen');
      await tap(sanne, 'Emre Yildiz kiezen');
      await tap(sanne, 'Volgende');
      await tap(sanne, 'Opslaan');
      for (const page of [sanne, daan]) {
        await sees(page, 'Sanne Vermeer heeft Emre Yildiz toegevoegd.');
        await sees(page, 'Sanne Vermeer heeft Lotte Kuiper verwijderd.');
      }
    });

    // The number of the group is read while its conversation is still in the address: a query with
    // 57 in it gives "57". The last step needs it when the group is gone, and without digits this
    // line throws.
    const [group] = /\d+/.exec(new URL(sanne.url()).search)!;
    await step('she leaves it and deletes it, and Daan may change it from then on', async () => {
      // His panel is open before she leaves, so the button to change the group must appear there
      // by itself.
      await tap(daan, 'Gespreksinfo');
      await tap(sanne, 'Gespreksinfo');
      // she goes back before the answer is there
      const leave = async (route: Route) => {
        // The server has carried out the request at this point, but the phone has not heard yet.
        const response = await route.fetch();
        await pressBack(sanne);
        // Only when the closing page is really gone is the answer let through, so it arrives after
        // the screen that asked for it has disappeared.
        await sanne.locator('.conversation[inert]').waitFor({ state: 'detached' });
        await route.fulfill({ response });
      };
      await sanne.route(/Leave_Mobile/, leave, { times: 1 });
      // The button and the choice that confirms it have the same name; the first only opens the
      // question.
      await tap(sanne, 'Groep verlaten');
      await choose(sanne, 'Groep verlaten');
      await sees(sanne, 'Je zit niet meer in dit gesprek');
      await sees(daan, 'Groep wijzigen');
      await tap(sanne, 'Gespreksinfo');
      await tap(sanne, 'Gesprek verwijderen');
      await choose(sanne, 'Gesprek verwijderen');
      // A part of the name in small letters would find the group if it were still in her list.
      await sanne.getByPlaceholder('Zoek op naam').fill('kerst');
      await sees(sanne, 'Niets gevonden');
    });

    await step('an address of what is not hers leads to the list', async () => {
      for (const screen of [
        `ConverstionSearch?LocalConversationId=${group}`,
        `SelectUserToStartConversation?ConversationId=${group}`,
        'ConversationMessageDetail?ConversationMessageGUID=x',
      ]) {
        // Opening the address replaces that of the list from the round before, so the wait below
        // cannot pass on an old one.
        await sanne.goto(`${address}/Velaro/${screen}`);
        await sanne.waitForURL(/ConversationList/);
      }
    });
  },
);
