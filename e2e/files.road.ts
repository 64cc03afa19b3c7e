// Pictures over a line that is narrow and dies halfway, though the phone still says that it is online.
import { equal } from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { pdfOf } from '#server/documents/demoPdf';
import { road } from './harness';
import { openLine } from './line';
import { comeIn } from './people';
import { choose, inFront, pick, press, tap } from './screen';
import { goBack, lineOf, openChatTab, openConversation } from './talking';

/**
 * The path is relative, so it holds only when the tests start from the root of the project.
 */
const art = (n: number) => `server/demo/art/demo-${n}.jpg`;
const attachments = (page: Page) => page.locator('.attachment-step');
const send = (page: Page) => attachments(page).getByRole('button', { name: 'Versturen' }).click();
/**
 * Chooses the pictures by number and waits until the last preview is there: for 5 and 6 that is
 * nth(1), as counting starts at 0. Sending earlier could leave one out.
 */
async function choosePictures(page: Page, ...numbers: number[]) {
  await tap(page, 'Bijlage toevoegen');
  await pick(page, "Foto's kiezen", numbers.map(art));
  await attachments(page)
    .locator('.picture-strip img')
    .nth(numbers.length - 1)
    .waitFor();
}

road("Sanne sends pictures on a shop's Wi-Fi", async ({ phone, step }) => {
  const line = await openLine();
  // Only Sanne's phone uses the line. Jamila's stays fast, so her screen shows what has really
  // arrived, even while Sanne's line is dead.
  const [sanne, jamila] = [await phone('Sanne', undefined, line), await phone('Jamila')];
  await Promise.all([comeIn(sanne, 'Sanne'), comeIn(jamila, 'Jamila')]);
  await Promise.all([openChatTab(sanne), openChatTab(jamila)]);
  await openConversation(sanne, 'Jamila Bakkali');
  await openConversation(jamila, 'Sanne Vermeer');
  const collage = (page: Page) => page.getByRole('button', { name: "2 foto's bekijken" });

  await step('the line dies halfway: the step tells how far it came, and keeps the rest', async () => {
    await choosePictures(sanne, 5, 6);
    await inFront(sanne).getByRole('textbox', { name: 'Onderschrift' }).fill('Zo kan het ook');
    line.set({ bytesPerSecond: 25_000 });
    // Waits for one request and then for the next, and is set up before sending so that the first
    // is not missed. It makes sure that the second picture is on its way when the line dies.
    const secondLeaves = sanne.waitForRequest(/Chomp/).then(() => sanne.waitForRequest(/Chomp/));
    await send(sanne);
    await inFront(sanne).getByText("1 van 2 foto's verstuurd").waitFor();
    await secondLeaves;
    line.set({ isDead: true });
    // The first picture must be at Jamila's with its caption, although the batch as a whole has
    // failed.
    await lineOf(jamila, 'Zo kan het ook').locator('.loaded').waitFor();
    await inFront(sanne).getByText('Foto niet verstuurd').waitFor();
  });

  await step('the next try brings it, once', async () => {
    // Each call replaces the whole state of the line, so an empty one takes away both the limit
    // and the failure.
    line.set({});
    await send(sanne);
    await attachments(sanne).waitFor({ state: 'detached' });
    for (const page of [sanne, jamila]) {
      await collage(page).locator('.loaded').nth(1).waitFor();
      // One collage with two loaded pictures means that the retry did not send the first picture
      // again as a separate message.
      equal(await collage(page).count(), 1);
    }
  });

  await step('what was under way when the app ended is found again', async () => {
    await choosePictures(sanne, 3);
    line.set({ bytesPerSecond: 5_000 });
    await send(sanne);
    await inFront(sanne).getByText('Foto wordt verstuurd').waitFor();
    await press(sanne, 'Sluiten');
    // Closing the step must not stop the sending: the same words now have to stand in the
    // conversation.
    await inFront(sanne).getByText('Foto wordt verstuurd').waitFor();
    line.set({});
    await sanne.reload();
    // The reload broke off the upload. It must come back as not sent, with the picture still in
    // it, as none is chosen before sending.
    await tap(sanne, 'Foto niet verstuurd');
    await send(sanne);
    await attachments(sanne).waitFor({ state: 'detached' });
    for (const page of [sanne, jamila]) await page.locator('.chat-picture .loaded').waitFor();
    // This counts at once, so it comes after the waits for the picture on both phones.
    equal(await sanne.getByText('niet verstuurd').count(), 0);
  });

  await step('a larger file is to be chosen again, and its words still stand there', async () => {
    // The total length is larger than the PDF, so the rest is filled with zero bytes: a small real
    // document becomes a file of 13 MB.
    const buffer = Buffer.concat([pdfOf('Catalogus', [])], 13_000_000);
    const catalogue = { name: 'catalogus.pdf', mimeType: 'application/pdf', buffer };
    await tap(sanne, 'Bijlage toevoegen');
    await pick(sanne, 'Document kiezen', catalogue);
    await inFront(sanne).getByRole('textbox', { name: 'Onderschrift' }).fill('Het nieuwe seizoen');
    // At this speed 13,000,000 bytes take 130 seconds, so the reload falls well within the upload.
    line.set({ bytesPerSecond: 100_000 });
    await send(sanne);
    await inFront(sanne).getByText('Bestand wordt verstuurd').waitFor();
    line.set({});
    await sanne.reload();
    await tap(sanne, 'Bestand niet verstuurd');
    await inFront(sanne).getByText('“catalogus.pdf”').waitFor();
    await tap(sanne, 'Kies een ander bestand');
    await attachments(sanne).waitFor({ state: 'detached' });
    equal(await sanne.getByText('niet verstuurd').count(), 0);
    await tap(sanne, 'Bijlage toevoegen');
    await pick(sanne, 'Document kiezen', catalogue);
    // The caption is not typed again after the reload. That Jamila finds the document by those
    // words shows that they were kept.
    await send(sanne);
    await lineOf(jamila, 'Het nieuwe seizoen').getByText('catalogus.pdf').waitFor();
  });

  await step('what is being deleted shows it, and goes, also for who comes back meanwhile', async () => {
    const catalogue = lineOf(sanne, 'Het nieuwe seizoen');
    // Waits only until the message shows that it is busy, not until it is gone; on a dead line
    // that would never end.
    const remove = async (what: typeof catalogue, option: string) => {
      await what.getByRole('button', { name: 'Opties' }).click();
      await choose(sanne, option);
      await what.getByRole('status').waitFor();
    };
    line.set({ isDead: true });
    await remove(catalogue, 'Verwijderen');
    await remove(lineOf(sanne, 'Zo kan het ook'), 'Alles verwijderen');
    await goBack(sanne);
    await openConversation(sanne, 'Jamila Bakkali');
    // The conversation was left and opened again, so the busy sign must come from what the phone
    // remembers and not from the old screen.
    await catalogue.getByRole('status').waitFor();
    line.set({});
    await lineOf(sanne, 'Dit bericht is verwijderd').nth(1).waitFor(); // one picture after the other
  });
});
