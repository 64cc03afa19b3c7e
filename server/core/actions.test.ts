/*
 * Puts a small module of test actions, with one table behind it, through the whole way from a call
 * to its answer: inputs, roles, refusals, limits, compression and sessions. The handlers are
 * registered once before the tests, which then reach them either through a phone's own call
 * function or through raw requests put straight into the server. The server, the `Sum` table and
 * the function given to `askRoles` are shared. Tests therefore compare row counts instead of
 * expecting fixed ones, and a test that replaces the role function leaves its own behind for those
 * after it.
 */
import { gunzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { boolean, date, dateTime, integer, type Role, record, startingAt, text } from '#app/platform';
import { serverModule } from '#app/platform/calls/serverActions';
import { anyone, Refusal, serve, signedIn, withRole } from './actions';
import { table } from './database';
import { createServer } from './http';
import { askRoles, callerOf, cookieName } from './sessions';
import { startTestServer } from './testing';

const admin: Role = { roleName: 'Admin', identity: 'lib*admin', exception: 'Lib.NotAdmin' };
const action = serverModule('Test');
/**
 * `Result` starts as true, so a handler that returns only `Total` still answers success. A refusal
 * turns it to false and fills `ErrorMessage`.
 */
const answerOf = { Result: startingAt(boolean, true), ErrorMessage: text, Total: integer };
const Add = action('Add', 'v1', { A: integer, B: integer }, answerOf);
const Erase = action('Erase', 'v1', {}, answerOf);
const Open = action('Open', 'v1', { Words: text, Day: date, Moment: dateTime }, { Answer: text });
const Tell = action('Tell', 'v1', { Times: integer }, { Answer: text });
const Sum = table('Sum', record('Sum', { Id: integer, Total: integer }), { numbered: true });

const server = startTestServer();
beforeAll(() => {
  // User 1 may sign in without roles and user 2 is an admin. For everybody else the answer is
  // undefined, which means that they may not sign in; an empty list and undefined are thus
  // different things.
  askRoles(async (userId) => (userId === 1 ? [] : userId === 2 ? [admin.identity] : undefined));
  serve(Add, signedIn, async ({ A, B }) => {
    // Thrown before the row is created, so a refused sum leaves the table as it was.
    if (A < 0) throw new Refusal('Dat is te weinig.');
    await Sum.create({ Id: 0, Total: A + B });
    return { Total: A + B };
  });
  serve(Erase, withRole(admin), async () => ({ Total: await Sum.count() }));
  // Nine characters a time, of which the two accented ones take two bytes each in UTF-8. The
  // compression test counts on this length.
  serve(Tell, anyone, ({ Times }) => ({ Answer: 'één lamp '.repeat(Times) }));
  serve(Open, anyone, ({}, caller) => ({ Answer: `user ${caller.userId}` }));
});
afterAll(server.close);

const phone = (userId: number) =>
  server.person(userId, async () => {
    // Imported inside the function that `server.person` is given, so the calling code is loaded
    // for this phone and not together with the test file.
    const { callServer } = await import('#app/platform/calls/serverCall');
    return {
      call: (name: string, inputs: object, version = 'v1') =>
        callServer(`screenservices/Test/Action${name}`, { version, inputs }),
    };
  });

test('an action answers its declared outputs and a refusal its text', async () => {
  const { app } = await phone(1);
  expect(await app.call('Add', { A: 2, B: 3 })).toEqual({ Result: true, ErrorMessage: '', Total: 5 });
  // A `Refusal` is an ordinary answer: the call resolves, and outputs that the handler never
  // reached have their starting values. The failures in the next table reject instead.
  expect(await app.call('Add', { A: -1 })).toEqual({
    Result: false,
    ErrorMessage: 'Dat is te weinig.',
    Total: 0,
  });
});

test.each([
  ['wrong type', 1, 'Add', { A: 'twee' }, 'v1', { code: 'malformed' }],
  ['unknown action', 1, 'Steal', {}, 'v1', { code: 'unknown-action' }],
  ['old version', 1, 'Add', {}, 'v0', { code: 'old-version' }],
  ['nobody signed in', 0, 'Add', {}, 'v1', { code: 'not-signed-in' }],
  ['user who may no longer sign in', 3, 'Add', {}, 'v1', { code: 'not-signed-in' }],
  ['missing role', 1, 'Erase', {}, 'v1', { exception: 'Lib.NotAdmin', message: 'Admin role required' }],
])('%s is refused by kind and writes nothing', async (_case, userId, name, inputs, version, failure) => {
  // Counted anew for each case, since other tests add rows to the same table.
  const before = await Sum.count();
  const { app } = await phone(userId);
  // Only the fields named in the table are compared: a code for most cases, an exception with its
  // message for the missing role.
  await expect(app.call(name, inputs, version)).rejects.toMatchObject(failure);
  expect(await Sum.count()).toBe(before);
});

// Size is limited in more than one way. The crowd is 20,001 empty objects, some 60 kB, and the
// endless text 50,001 characters; both are far smaller than the body of 33 MiB in the last case,
// yet also get 413. The escaped zero character passes as JSON and is refused only as a text. The
// last hour but one of 9999 at two hours behind UTC is already 01:00 on the first day of 10000 in
// UTC.
test.each([
  ['a form of another site', { 'x-velaro': '' }, '{}', 403, 'forged'],
  ['a name of another site', { host: 'elders.example' }, '{}', 403, 'forged'],
  ['broken JSON', {}, '{"version":', 400, 'malformed'],
  ['something else than JSON', { 'content-type': 'text/xml' }, '<a/>', 400, 'malformed'],
  ['a list for inputs', {}, '{"version":"v1","inputs":[1]}', 400, 'malformed'],
  [
    'a crowd of small values',
    {},
    `{"version":"v1","inputs":{"All":[${'{},'.repeat(20_000)}{}]}}`,
    413,
    'too-large',
  ],
  ['an endless text', {}, `{"version":"v1","inputs":{"Words":"${'x'.repeat(50_001)}"}}`, 413, 'too-large'],
  ['a text that hides its end', {}, '{"version":"v1","inputs":{"Words":"a\\u0000b"}}', 400, 'malformed'],
  ['a list for a date', {}, '{"version":"v1","inputs":{"Day":["2026-01-01"]}}', 400, 'malformed'],
  [
    'a moment in the year 10000',
    {},
    '{"version":"v1","inputs":{"Moment":"9999-12-31T23:00:00-02:00"}}',
    400,
    'malformed',
  ],
  ['a body over the limit', {}, `"${'x'.repeat(33 * 1024 * 1024)}"`, 413, 'too-large'],
])('%s is refused', async (_case, headers, payload, status, code) => {
  // The headers of a case come last, so it can spoil a single one while the rest stay as a proper
  // call has them.
  const reply = await server.http.inject({
    method: 'POST',
    url: '/screenservices/Test/ActionOpen',
    headers: { 'x-velaro': '1', 'content-type': 'application/json', ...headers },
    payload,
  });
  expect([reply.statusCode, reply.json().error.code]).toEqual([status, code]);
});

test('a long answer travels compressed to whoever can read that', async () => {
  const ask = (Times: number, accepted: string) =>
    server.http.inject({
      method: 'POST',
      url: '/screenservices/Test/ActionTell',
      headers: { 'x-velaro': '1', 'accept-encoding': accepted },
      payload: { version: 'v1', inputs: { Times } },
    });
  // The same long text is asked twice, with and without compression, so that the plain answer can
  // serve as the measure for the unpacked one.
  const [long, plain, short] = await Promise.all([ask(5000, 'gzip, br'), ask(5000, ''), ask(1, 'gzip')]);
  expect(long.headers['content-encoding']).toBe('gzip');
  // 5000 times nine characters is 45,000, or 55,000 bytes; one phrase repeated shrinks to under
  // 1000.
  expect(long.rawPayload.length).toBeLessThan(1000);
  expect(gunzipSync(long.rawPayload).toString()).toBe(plain.payload);
  expect(plain.json().outputs.Answer).toHaveLength(45_000);
  // Nine characters stay as they are, even though this caller accepts gzip.
  expect(short.headers['content-encoding']).toBeUndefined();
});

test('a session goes on when its user signs in again, and ends for good when that is no longer allowed', async () => {
  // Plays the part of the browser's cookie: `keep` stores each token handed out and empties it
  // when called without one. `sessionNow` reads it at every call, so each step goes on with the
  // latest token.
  let token = '';
  const keep = (fresh?: string) => {
    token = fresh ?? '';
  };
  const sessionNow = () => callerOf(token, keep);
  await (await callerOf(undefined, keep)).signIn(1);
  const { sessionId } = await sessionNow();
  await (await sessionNow()).signIn(1);
  expect(await sessionNow()).toMatchObject({ userId: 1, sessionId });
  // From here the user may no longer sign in, and the next look at the session finds nobody.
  askRoles(async () => undefined);
  expect((await sessionNow()).userId).toBe(0);
  // Allowed again, but the old session does not come back to life: only a new sign-in would help.
  askRoles(async () => []);
  expect((await sessionNow()).userId).toBe(0);
});

test('who asks sixty things at once keeps nobody else waiting', async () => {
  askRoles(async () => []);
  const [busy, other] = await Promise.all(
    [1, 2].map(async (userId) => {
      // Each user has a cookie of their own, which later also serves as the name under which
      // answers are noted.
      let cookie = '';
      const keep = (token?: string) => {
        cookie = `${cookieName}=${token}`;
      };
      await (await callerOf(undefined, keep)).signIn(userId);
      return cookie;
    }),
  );
  const answered: string[] = [];
  async function add(cookie: string) {
    const headers = { cookie, 'x-velaro': '1' };
    const payload = { version: 'v1', inputs: { A: 1 } };
    await server.http.inject({ method: 'POST', url: '/screenservices/Test/ActionAdd', headers, payload });
    answered.push(cookie);
  }
  // The other user's request is the last of 61 started together. Answered strictly in order it
  // would end at index 60; it has to be among the first ten, so the server must take turns between
  // users.
  await Promise.all([...Array(60).fill(busy), other].map(add));
  expect(answered.indexOf(other)).toBeLessThan(10);
});

test('who calls too often waits, and nobody else does', async () => {
  // A server of its own with tiny limits, so that the shared one is not slowed for other tests.
  // These calls carry no cookie, so the limit `without` a session counts: two pass and the third
  // gets 429.
  const busy = createServer({ inSession: 3, without: 2 });
  const statuses = async (remoteAddress: string) => {
    const calls = Array.from({ length: 3 }, () =>
      busy.inject({ url: '/moduleservices/session', remoteAddress }),
    );
    return (await Promise.all(calls)).map((reply) => reply.statusCode);
  };
  expect(await statuses('10.0.0.1')).toEqual([200, 200, 429]);
  // The second address starts with a full allowance although the first has just used up its own:
  // calls are counted per address.
  expect(await statuses('10.0.0.2')).toEqual([200, 200, 429]);
  // `afterAll` closes only the shared server, so this one is closed here.
  await busy.close();
});
