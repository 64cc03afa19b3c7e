/*
 * Two walks through the document library in a browser. The first takes one document through
 * search, favourite, download and a lost network, and its steps lean on each other: the favourite
 * set in the second step is opened in the third and taken away in the fourth. The second shares
 * 2,000 documents and measures the position of one row before and after the screen changes, so
 * that a jump of the list shows up as a number.
 */
import { readFile } from 'node:fs/promises';
import { road } from './harness';
import { openLibrary, shareMany } from './library';
import { rowOf } from './screen';

road('Sanne finds, marks and opens a document', async ({ phone, step }) => {
  const sanne = await phone('Sanne');
  const favourites = sanne.locator('section', { hasText: 'Favorieten' });
  const shared = sanne.locator('section', { hasText: 'Gedeelde documenten' });
  // The same title can stand in both sections at once, so the star is looked up within one of
  // them. The locator searches anew at each use and therefore still works after the reload.
  const starIn = (section: typeof shared) =>
    section.locator('.row', { hasText: 'Veilig tillen' }).getByRole('button', { name: 'Favoriet' });
  await openLibrary(sanne);
  await step('a part of its name is enough', async () => {
    await sanne.getByRole('searchbox').fill('TILLEN');
    await shared.getByText('Veilig tillen').waitFor();
    // The wanted title would be visible without a filter too; only the disappearance of another
    // one proves that the search did something. The capitals show that case does not count.
    await sanne.getByText('Huisregels 2026').waitFor({ state: 'detached' });
  });
  await step('her favourite is still there when she comes back', async () => {
    await starIn(shared).click();
    await favourites.getByText('Veilig tillen').waitFor();
    await sanne.reload();
    // The reload has thrown away what the page had in memory, so this passes only if the favourite
    // was kept elsewhere.
    await favourites.getByText('Veilig tillen').waitFor();
  });
  await step('a tap opens the document itself', async () => {
    // The wait starts before the tap, as a download that begins at once would otherwise be missed.
    const opened = sanne.waitForEvent('download');
    await favourites.getByText('Veilig tillen').click();
    const file = await opened;
    // With latin1 each byte becomes one character, so binary content can be compared as text.
    const content = await readFile(await file.path(), 'latin1');
    if (file.suggestedFilename() !== 'Veilig tillen.pdf' || !content.startsWith('%PDF'))
      throw new Error(`${file.suggestedFilename()} is not the document`);
  });
  await step('without a network the list stays, and works again afterwards', async () => {
    await sanne.context().setOffline(true);
    await sanne.getByText('Je bent offline').waitFor();
    // This looks once and does not wait, which is why the offline notice has to be there first.
    if (await starIn(favourites).isEnabled()) throw new Error('a favourite can be changed offline');
    await sanne.context().setOffline(false);
    // A click waits until the button is enabled, so the return of the network needs no wait of its
    // own.
    await starIn(favourites).click();
    await favourites.getByText('Veilig tillen').waitFor({ state: 'detached' });
  });
});

road('Sanne scrolls through 2,000 documents', async ({ phone, step }) => {
  const sanne = await phone('Sanne');
  await shareMany(sanne, 2000);
  await openLibrary(sanne);
  const star = rowOf(sanne, 'Servies 1000').getByRole('button', { name: 'Favoriet' });
  /** 0 is the top, 1 the end. */
  const scrollTo = (part: number) =>
    sanne.locator('.content').evaluate((list, at) => {
      // The browser cuts off what is too far: in a list of 10,000 pixels with 800 in view, part 1
      // asks for 10,000 and ends at 9,200.
      list.scrollTop = list.scrollHeight * at;
    }, part);
  await step('to the last one', async () => {
    await scrollTo(1);
    // A trial click does all the checks of a click, such as being visible and not covered, but
    // does not press.
    await rowOf(sanne, 'Servies 2000').click({ trial: true });
  });
  await step('halfway the notice of a lost network comes and goes without moving anything', async () => {
    await scrollTo(0.5);
    await star.click({ trial: true }); // brings it into view
    const heights = [await star.boundingBox()];
    await sanne.context().setOffline(true);
    await sanne.getByText('Je bent offline').waitFor();
    heights.push(await star.boundingBox());
    await sanne.context().setOffline(false);
    await sanne.getByText('Je bent offline').waitFor({ state: 'detached' });
    heights.push(await star.boundingBox());
    // The first height is the measure for the other two: with 412, 412.4 and 412 the largest
    // difference is 0.4, and up to one pixel passes.
    const [before, ...after] = heights.map((box) => box!.y);
    if (after.some((y) => Math.abs(y - before) > 1)) throw new Error(`it went from ${before} to ${after}`);
  });
  await step('and so does a favourite', async () => {
    const before = await star.boundingBox();
    await star.click();
    // Without this wait the second measurement could be taken before the star has changed.
    await rowOf(sanne, 'Servies 1000').locator('[aria-pressed=true]').waitFor();
    const after = await star.boundingBox();
    if (Math.abs(after!.y - before!.y) > 1) throw new Error(`it went from ${before!.y} to ${after!.y}`);
  });
});
