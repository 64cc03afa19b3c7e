import { comeIn } from '../e2e/people';
import { measure } from './harness';
import { delayAnswers } from './inSight';

measure('what monitoring adds to a request', '1 ms', async ({ phone, store }) =>
  (await store(await phone()))('addedToRequest'),
);

// a call that loses its place to monitoring waits a whole answer; less than this is the clock's own noise
measure(
  'what monitoring adds to twelve calls at 300 ms an answer',
  '50 ms',
  async ({ phone, store, address }) => {
    const page = await phone();
    await page.goto(address);
    await comeIn(page, 'Daan');
    const inPage = await store(page);
    await page.context().unrouteAll();
    await delayAnswers(page, 300);
    return inPage('addedToTwelveCalls');
  },
);
