import { measure } from './harness';

measure('what monitoring adds to a request', '1 ms', async ({ phone, store }) =>
  (await store(await phone()))('addedToRequest'),
);
