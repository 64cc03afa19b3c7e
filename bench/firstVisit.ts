// What somebody waits for in a browser that has nothing of the app yet, on the line of a shop.
import { openLine } from '../e2e/line';
import { measure } from './harness';
import { startUntil } from './inSight';
import { shopLine } from './newPhone';

measure('first visit at 1.6 Mbit/s: to the sign-in screen', '3.5 s', async ({ phone, address }) => {
  const line = await openLine();
  line.set(shopLine);
  const page = await phone(line);
  const seenAt = await startUntil(page, address, { selector: 'button', text: 'Inloggen' });
  line.close();
  return seenAt / 1000;
});
