// The news on a phone that was away: no push told of what happened meanwhile.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { WB_Wrapper_CreatePostComment } from '#app/feed/Feed_MCW/detail/serverActions';
import { installedRoad } from './installed';
import { ask, askLeave, comeIn, publish, seeNews } from './people';
import { card, openTab, press, screen, settled } from './screen';

/**
 * Counts from the top of the window, not of the list, so it changes as soon as the card moves
 * before her eyes.
 */
const topOf = async (page: Page, title: string) => (await card(page, title).boundingBox())!.y;

installedRoad('Sanne comes back to the news', async ({ installed, phone, step }) => {
  const android = await installed('Sanne');
  const { page: sanne, line } = android;
  const comeBack = () => android.tell('App.resume');
  const daan = await phone('Daan');
  await comeIn(daan, 'Daan');
  await android.signIn('Sanne');
  await sanne.getByRole('button', { name: 'Utrecht Centrum' }).click();
  await seeNews(sanne);
  await card(sanne, 'woonplein').waitFor();
  await settled(sanne);

  await step('what was published meanwhile is there, and she reads on where she was', async () => {
    await publish(daan, 'Vandaag taart');
    await comeBack();
    await card(sanne, 'Vandaag taart').waitFor();
    // Away from the top, so that a card added above could push the others down.
    await screen(sanne)
      .locator('.content')
      .evaluate((list) => list.scrollTo({ top: 300 }));
    const before = await topOf(sanne, 'woonplein');
    await publish(daan, 'De taart is op');
    await comeBack();
    // Being in the document is enough; the card need not be shown.
    await card(sanne, 'De taart is op').waitFor({ state: 'attached' });
    assert.equal(await topOf(sanne, 'woonplein'), before);
  });
  await step('so is a comment on the open post', async () => {
    await press(sanne, 'Vandaag taart');
    await screen(sanne).getByText('Nog geen reacties').waitFor();
    // Daan comments by a direct call, without opening a screen; the post's number comes from the
    // address of Sanne's open post.
    await ask(daan, WB_Wrapper_CreatePostComment, {
      ...{ Comment: 'Lekker!', GUID: 'taart', StoreId: 1 },
      PostId: Number(new URL(sanne.url()).searchParams.get('PostId')),
    });
    await comeBack();
    await screen(sanne).locator('.bubble', { hasText: 'Lekker!' }).waitFor();
  });
  await step('a line that comes back brings each thing once', async () => {
    const asked: string[] = [];
    // The listener and the wait both stand before the line changes, or an early request or answer
    // would be missed.
    sanne.on('request', (request) => asked.push(request.url()));
    const synced = sanne.waitForResponse(/GetCountersByModuleTypeId/);
    for (const connected of [false, true]) await android.tell('Network.networkStatusChange', { connected });
    await synced;
    // The post and its comments make two requests together; a second round would give more.
    assert.equal(asked.filter((url) => /GetPostById|GetPostComments/.test(url)).length, 2);
  });
  const field = () => screen(sanne).getByLabel('Schrijf een reactie');
  const lookAtVorjes = async () => {
    await press(sanne, '0 Vorjes');
    await screen(sanne).getByText('Nog niemand gaf een Vorje').waitFor();
    await press(sanne, 'Sluiten');
  };
  await step('what she writes waits in its post, and in no other', async () => {
    await field().fill('Bewaar een stuk');
    // Opening and closing a panel over the post must not cost her the draft.
    await lookAtVorjes();
    assert.equal(await field().inputValue(), 'Bewaar een stuk');
    await press(sanne, 'Terug');
    await press(sanne, 'De taart is op');
    assert.equal(await field().inputValue(), '');
    await press(sanne, 'Terug');
    await press(sanne, 'Vandaag taart');
    assert.equal(await field().inputValue(), 'Bewaar een stuk');
  });
  await step('the list knows of her comment before the server says so', async () => {
    await press(sanne, 'Verstuur je reactie');
    // Two is Daan's comment and hers.
    await screen(sanne).getByText('2 reacties').waitFor();
    await lookAtVorjes();
    await screen(sanne).getByText('2 reacties').waitFor();
    // With the line dead the list can't ask the server, so its count must come from what the phone
    // already holds.
    line.set({ isDead: true });
    await press(sanne, 'Terug');
    await card(sanne, 'Vandaag taart').getByText('2 reacties').waitFor();
    line.set({});
  });
  await step(
    'the tab shows at once what it showed last, and what is new moves nothing under a finger',
    async () => {
      await openTab(sanne, 'Chat');
      // Nothing can be fetched now, so the card can only come from what was kept, and no ring may
      // turn meanwhile.
      line.set({ isDead: true });
      await openTab(sanne, 'Nieuws');
      await card(sanne, 'De taart is op').waitFor();
      assert.equal(await screen(sanne).locator('.feed .ring').count(), 0);
      const before = await topOf(sanne, 'De taart is op');
      // The button stays down while the new card arrives. If the list shifted, letting go would
      // land on another card and the heading awaited below would not appear.
      await card(sanne, 'De taart is op').hover();
      await sanne.mouse.down();
      await publish(daan, 'Er is weer taart');
      line.set({});
      await card(sanne, 'Er is weer taart').waitFor({ state: 'attached' });
      assert.equal(await topOf(sanne, 'De taart is op'), before);
      await sanne.mouse.up();
      await screen(sanne).getByRole('heading', { name: 'De taart is op' }).waitFor();
      await press(sanne, 'Terug');
    },
  );
  await step('other tabs read again too', async () => {
    // A second phone signed in as the same person, so the change comes from elsewhere.
    const atHome = await phone('Sanne at home');
    await comeIn(atHome, 'Sanne');
    await openTab(sanne, 'Planning');
    await press(sanne, /Mijn verlof/);
    await screen(sanne).getByText('Aangevraagd').first().waitFor();
    const rows = screen(sanne).locator('.row');
    const before = await rows.count();
    await askLeave(atHome, 'Even weg');
    await comeBack();
    // nth counts from zero: with 4 rows before, nth(4) is the fifth, the new one.
    await rows.nth(before).waitFor();
  });
});
