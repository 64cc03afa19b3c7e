import { createHash } from 'node:crypto';
import { decodeJwt } from 'jose';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer } from '../core/testing';
import { makeDemoUsers } from '../users/demo';
import '.';
import { choices } from './people';
import { directory } from './settings';
import { personOf } from './tokens';

const server = startTestServer();
beforeAll(makeDemoUsers);
afterAll(server.close);

/**
 * The first request carries only the hash of this text. The text itself follows with the code,
 * which proves that the same app sent both.
 */
const verifier = 'a-text-that-only-the-app-knows';
const request = {
  client_id: directory.clientId,
  redirect_uri: directory.returnPage,
  state: 'abc',
  nonce: 'n1',
  code_challenge: createHash('sha256').update(verifier).digest('base64url'),
};
/**
 * What a test passes comes last, so it can replace a standard value such as the return address.
 */
const authorize = (more: Record<string, string>, cookies = {}) =>
  server.http.inject({ url: '/directory/authorize', query: { ...request, ...more }, cookies });
const token = async (form: Record<string, string>) => {
  const reply = await server.http.inject({
    method: 'POST',
    url: '/directory/token',
    headers: { 'content-type': 'application/x-www-form-urlencoded;charset=utf-8' },
    payload: new URLSearchParams(form).toString(),
  });
  return { status: reply.statusCode, ...reply.json() };
};
/**
 * No response mode is asked for, so the answer stands behind the "#" of the address.
 */
const answerIn = (location: unknown) => new URLSearchParams(String(location).split('#')[1]);

test('a choice on the page becomes a token that our server accepts, for the holder of the proof alone', async () => {
  const [, jamila] = await choices();
  expect((await authorize({})).payload).toContain('Jamila Bakkali');
  const chosen = await authorize({ person: jamila.id });
  const code = answerIn(chosen.headers.location).get('code')!;
  // A wrong proof does not use up the code: the same one still works below, as the directory keeps
  // no record of codes.
  expect(await token({ code, code_verifier: 'guessed' })).toMatchObject({ status: 400 });

  const first = await token({ code, code_verifier: verifier });
  expect(await personOf(first.access_token)).toBe(jamila.id);
  // The id token is meant for the app and not for our server. It has another audience, so it names
  // nobody here.
  expect(await personOf(first.id_token)).toBeUndefined();
  expect(decodeJwt(first.id_token)).toMatchObject({ nonce: 'n1', name: 'Jamila Bakkali' });
  const renewed = await token({ grant_type: 'refresh_token', refresh_token: first.refresh_token });
  expect(await personOf(renewed.access_token)).toBe(jamila.id);
  // An access token is signed with the same key, but its audience is not "refresh".
  expect(await token({ grant_type: 'refresh_token', refresh_token: first.access_token })).toMatchObject({
    error: 'invalid_grant',
  });
});

test('it remembers who signed in, unless the app wants the user to choose', async () => {
  const [sanne] = await choices();
  // The cookie holds the DirectoryId of the person who signed in last.
  const known = { directory: sanne.id };
  const answers = async (more: Record<string, string>, cookies = {}) => {
    const { statusCode, headers } = await authorize(more, cookies);
    // The first key of the answer tells the outcome, "code" or "error"; without a redirect it was
    // the page.
    return statusCode === 302 ? [...answerIn(headers.location).keys()][0] : 'page';
  };
  // With `none` the cookie alone must be enough, and without it an error comes instead of a page.
  // With `select_account` the cookie does not count.
  expect(await answers({ prompt: 'none' }, known)).toBe('code');
  expect(await answers({ prompt: 'select_account' }, known)).toBe('page');
  expect(await answers({ prompt: 'none' })).toBe('error');
  expect(await answers({ person: 'nobody' })).toBe('error');
});

test('a code goes to the app alone', async () => {
  const [{ id: person }] = await choices();
  const reply = await authorize({ person, redirect_uri: 'https://elsewhere.test/' });
  // Not even an error may be sent to an unknown address, so there is no location at all.
  expect([reply.statusCode, reply.headers.location]).toEqual([400, undefined]);
});
