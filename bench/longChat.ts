/*
 * Times one deletion on a phone that holds 50,000 messages.
 */
import { measure } from './harness';

measure('a deleted message on a phone with 50,000', '60 ms', async ({ phone, store }) =>
  (await store(await phone()))('deleteOneOf', 50_000),
);
