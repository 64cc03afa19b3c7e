import { seeNews, signIn, writeTo } from '../e2e/people';
import { measure } from './harness';

measure('a message sent to its badge on the other phone', '1000 ms', async ({ phone, address }) => {
  const [sanne, naomi] = [await phone(), await phone()];
  await Promise.all([sanne.goto(address), naomi.goto(address)]);
  await signIn(sanne, 'Sanne');
  await signIn(naomi, 'Naomi');
  await seeNews(naomi);
  const badge = sanne.locator('.row', { hasText: 'Utrecht Centrum' }).locator('.badge');
  const before = Number(await badge.textContent());
  const since = performance.now();
  await writeTo(naomi, 1, 'Zijn de lampen er?');
  await badge.filter({ hasText: String(before + 1) }).waitFor();
  return performance.now() - since;
});
