/*
 * Has two people online at once, to see that a message from one changes the other's store list
 * without a reload.
 */
import { road } from './harness';
import { seeNews, signIn, writeTo } from './people';

road('Naomi writes, and Sanne sees at once in which store there is news', async ({ phone, step }) => {
  const [sanne, naomi] = [await phone('Sanne'), await phone('Naomi')];
  const badge = sanne.locator('.row', { hasText: 'Utrecht Centrum' }).locator('.badge');
  await step('both sign in', async () => {
    // Not comeIn, which would choose a store and leave this list.
    await signIn(sanne, 'Sanne');
    await badge.waitFor();
    await signIn(naomi, 'Naomi');
    await seeNews(naomi);
  });
  await step('the badge at the store counts one conversation more', async () => {
    // Read before Naomi writes: from 2 it must become 3.
    const before = Number(await badge.textContent());
    await writeTo(naomi, 1, 'Zijn de lampen er?');
    await badge.filter({ hasText: String(before + 1) }).waitFor();
  });
});
