import { signIn, writeTo } from '../e2e/people';
import { measure } from './harness';

measure('a message sent to its badge on the other phone', '1000 ms', async ({ phone, address }) => {
  const [sanne, jamila] = [await phone(), await phone()];
  await Promise.all([sanne.goto(address), jamila.goto(address)]);
  await signIn(sanne, 'Sanne');
  await signIn(jamila, 'Jamila');
  await jamila.getByRole('heading', { name: 'Documenten' }).waitFor();
  const utrecht = sanne.getByRole('button', { name: 'Utrecht Centrum' });
  const since = performance.now();
  await writeTo(jamila, 1, 'Zijn de lampen er?');
  await utrecht.locator('.badge').waitFor();
  return performance.now() - since;
});
