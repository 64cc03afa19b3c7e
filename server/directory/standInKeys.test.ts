/*
 * Signs two tokens at once and reads both back, which succeeds only when both were signed with one
 * key.
 */
import { afterAll, expect, test } from 'vitest';
import { openDatabase } from '../core/database';
import { read, sign } from './standInKeys';

// The database opens right here; what `openDatabase` returns runs afterwards.
afterAll(openDatabase(':memory:'));

test('two first sign-ins at once get the same key', async () => {
  const tokens = await Promise.all(['sanne', 'daan'].map((oid) => sign({ oid }, 'app', 60)));
  const claims = await Promise.all(tokens.map((token) => read(token, 'app')));
  expect(claims.map(({ oid }) => oid)).toEqual(['sanne', 'daan']);
});
