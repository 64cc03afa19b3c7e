/*
 * Picks a file in the gallery and takes it out again, checking that the file control itself agrees
 * with what the screen says. The second step relies on the file that the first one picked.
 */
import { road } from './harness';
import { signIn } from './people';

road('Sanne picks a file in the gallery of blocks', async ({ address, phone, step, expectError }) => {
  expectError(/missing\.jpg/); // the gallery shows a picture that is gone
  const sanne = await phone('Sanne');
  await signIn(sanne, 'Sanne');
  await sanne.getByText('In welke winkel').waitFor();
  await sanne.goto(`${address}/Velaro/Gallery`);
  const held = () => sanne.locator('#gallery-file input').inputValue();

  await step('the page stays where it is', async () => {
    // Waits from before the tap, since a chooser that opens sooner would be missed.
    const chooser = sanne.waitForEvent('filechooser');
    await sanne.locator('#gallery-file').tap();
    const content = { name: 'rooster.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
    await (await chooser).setFiles(content);
    await sanne.getByText('Gekozen: rooster.pdf').waitFor();
    // Browsers put a made-up folder before the name, so only the end is compared.
    if (!(await held()).endsWith('rooster.pdf')) throw new Error('the control holds another file');
    const header = await sanne.getByRole('heading', { name: 'Bouwstenen' }).boundingBox();
    // y counts from the top of the window: below zero the page has scrolled.
    if (!header || header.y < 0) throw new Error('the header went out of sight');
  });
  await step('she takes the file out again', async () => {
    await sanne.getByRole('button', { name: 'Bestand weghalen' }).tap();
    if (await held()) throw new Error('the control still holds the file');
  });
});
