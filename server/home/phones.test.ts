/*
 * Sends requests to the test server as pages of several origins would, and checks who may call,
 * how the session travels and what a pass opens. signIn gives the answer that carries either a
 * session header or a cookie. installedApp builds on it: it keeps the session header, asks for a
 * pass with it, and puts that pass in front of a photo's path. The tests then end the session or
 * move the clock, and ask for the same photo again.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { DoLogout } from '#app/home/Velaro/serverActions';
import { MSALAuthResponseRec } from '#app/users/MSAL_Login_Lib/records';
import { Login_Server } from '#app/users/MSAL_Login_Lib/serverActions';
import { startTestServer } from '../core/testing';
import { directory } from '../directory/settings';
import { sign } from '../directory/standInKeys';
import '../features';
import { demoUsers, makeDemoUsers } from '../users/demo';
import { photoAddresses } from '../users/photos';
import { User } from '../users/tables';

const server = startTestServer();
beforeAll(makeDemoUsers);
// Runs after each test, also a failed one, so that a frozen clock does not reach the next.
afterEach(() => vi.useRealTimers());
afterAll(server.close);

const phoneOrigin = 'capacitor://localhost';
/**
 * The extra headers come last, so a test can add a session, a pass or a cookie to the usual ones.
 */
const call = (
  origin: string,
  { endpoint, version }: { endpoint: string; version: string },
  inputs: unknown,
  headers = {},
) =>
  server.http.inject({
    ...{ method: 'POST', url: `/${endpoint}`, payload: { version, inputs } },
    headers: { origin, 'x-velaro': '1', ...headers },
  });
async function signIn(origin: string) {
  const { DirectoryId: oid } = (await User.first((q) => q.where('Id', '=', demoUsers.sanne)))!;
  const Token = await sign({ oid }, directory.audience, 3600);
  const MSAL_Response = MSALAuthResponseRec({ Token });
  return call(origin, Login_Server, Login_Server.inputs.write({ MSAL_Response }));
}

test.each([
  ['https://localhost', true],
  [phoneOrigin, true],
  ['https://elsewhere.test', false],
  ['http://localhost', false],
])('a page of %s may call, and gets the session itself: %s', async (origin, may) => {
  // The question a browser asks before the real call. It carries no session, and must be answered
  // for the same origins as the sign-in after it.
  const asked = await server.http.inject({
    ...{ method: 'OPTIONS', url: `/${DoLogout.endpoint}` },
    headers: { origin, 'access-control-request-headers': 'x-velaro' },
  });
  const { headers, cookies } = await signIn(origin);
  for (const reply of [asked.headers, headers])
    expect(reply['access-control-allow-origin']).toBe(may ? origin : undefined);
  // An allowed origin gets the session in a header and no cookie; another gets one cookie and no
  // such header.
  expect([Boolean(headers['x-velaro-session']), cookies.length]).toEqual(may ? [true, 0] : [false, 1]);
  if (may) return;
  expect(cookies[0]).toMatchObject({ httpOnly: true, sameSite: 'Lax' });
  // Injected requests keep no cookies between them, so the cookie is sent back by hand.
  const left = await call(origin, DoLogout, {}, { cookie: `${cookies[0].name}=${cookies[0].value}` });
  expect(left.headers['clear-site-data']).toBe('"cache"');
});

/** A signed-in phone, and a colleague's photo as its pages ask for it. */
async function installedApp() {
  const session = { 'x-velaro-session': String((await signIn(phoneOrigin)).headers['x-velaro-session']) };
  const ask = (url: string, headers = {}) =>
    server.http.inject({ url, headers: { origin: phoneOrigin, ...headers } });
  // A missing header becomes an empty text, which is how the tests see that no pass was given.
  const passNow = async () =>
    String((await ask('/moduleservices/session', session)).headers['x-velaro-pass'] ?? '');
  // Just the path is kept, because the pass has to go in front of it.
  const address = new URL((await photoAddresses([demoUsers.daan])).get(demoUsers.daan)!).pathname;
  const statusOf = async (pass: string) => (await ask(`/pass/${pass}${address}`)).statusCode;
  return { session, ask, passNow, address, statusOf };
}

test('a pass opens what its user may see until the session ends, and nothing else', async () => {
  const { session, ask, passNow, address, statusOf } = await installedApp();
  const pass = await passNow();
  expect([await statusOf(pass), (await ask(address)).statusCode]).toEqual([200, 401]);
  // Changes the number between the dots and leaves the rest, so the pass no longer fits together
  // and must be refused.
  expect(await statusOf(pass.replace(/\.\d+\./, '.99999.'))).toBe(401);
  // A pass in the path does not count as a sign-in: the session call answers with user 0.
  const who = await ask(`/pass/${pass}/moduleservices/session`);
  expect(who.json().outputs.UserId).toBe(0);
  // A pass cannot log anyone out either. No session header comes back, whereas the real logout
  // below answers with an empty one.
  const logout = await call(phoneOrigin, DoLogout, {}, { 'x-velaro-pass': pass });
  expect(logout.headers['x-velaro-session']).toBeUndefined();

  const { headers } = await call(phoneOrigin, DoLogout, {}, session);
  expect(headers['x-velaro-session']).toBe('');
  expect([await statusOf(pass), await passNow()]).toEqual([401, '']);
});

test('a pass stays the same for a day, and runs out a day after there is another', async () => {
  // Just the date is faked; real timers keep running, so the server can go on answering.
  vi.useFakeTimers({ now: Date.UTC(2030, 0, 1, 0, 1), toFake: ['Date'] });
  const { passNow, statusOf } = await installedApp();
  const first = await passNow();
  vi.setSystemTime(Date.UTC(2030, 0, 1, 23, 59));
  expect(await passNow()).toBe(first);
  // Late on the second day there is a new pass while the first still works. Two minutes later, on
  // the third day, the first is refused and the second goes on.
  vi.setSystemTime(Date.UTC(2030, 0, 2, 23, 59));
  const second = await passNow();
  expect([second === first, await statusOf(first), await statusOf(second)]).toEqual([false, 200, 200]);
  vi.setSystemTime(Date.UTC(2030, 0, 3, 0, 1));
  expect([await statusOf(first), await statusOf(second)]).toEqual([401, 200]);
});
