/*
 * Runs the phone's sign-in code against the test server's own directory, with the Capacitor
 * plugins and the secret store replaced by fakes. The fakes share the object `phone`: opening the
 * browser calls `phone.visit`, which plays the user and ends in `phone.opened` with a return
 * address or in `phone.closed`. Requests go through `phone.request`, which is set again before
 * each test and passes them to the server without a network. What the app keeps lies in
 * `phone.safe`, which outlives `startApp`, so a second start finds what the first one stored.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '../core/testing';
import '../features';
import { demoUsers, makeDemoUsers } from '../users/demo';
import { User } from '../users/tables';

type Asked = { method: 'GET' | 'POST'; url: string; headers: Record<string, string>; data?: string };
/**
 * Vitest moves the `vi.mock` calls above the imports, so what their factories use must be hoisted
 * too.
 */
const phone = vi.hoisted(() => ({
  safe: new Map<string, string>(),
  opened: (_data: { url: string }) => {},
  closed: () => {},
  /** What the user does in the browser. */
  visit: async (_url: string) => {},
  request: async (_options: Asked): Promise<object> => ({}),
}));
vi.mock('@capacitor/app', () => ({
  App: {
    getInfo: async () => ({ id: 'nl.vora.velaro.test' }),
    // The event's name is ignored: the listener that registered last is the one that gets the
    // return address.
    addListener: async (_event: string, listener: typeof phone.opened) => {
      phone.opened = listener;
      return { remove: async () => {} };
    },
  },
}));
vi.mock('@capacitor/browser', () => ({
  Browser: {
    addListener: async (_event: string, listener: () => void) => {
      phone.closed = listener;
      return { remove: async () => {} };
    },
    // The visit is not awaited. A visit that closes the browser at once does so before `open`
    // resolves, so the app must be listening before it opens the browser.
    open: async ({ url }: { url: string }) => void phone.visit(url),
    close: async () => {},
  },
}));
vi.mock('@capacitor/core', () => ({
  CapacitorHttp: { request: (options: Asked) => phone.request(options) },
}));
vi.mock('#app/platform/phone/secureStorage', () => ({
  // A name that was not stored gives undefined.
  readSecret: async (name: string) => phone.safe.get(name),
  writeSecret: async (name: string, secret: string) => void phone.safe.set(name, secret),
  deleteSecret: async (name: string) => void phone.safe.delete(name),
}));

const server = startTestServer();
beforeAll(makeDemoUsers);
afterAll(server.close);

const pathOf = (url: string) => url.replace(/^https?:\/\/[^/]+/, '');
let isOffline = false;
beforeEach(() => {
  isOffline = false;
  // Set before each test, because a test may put fixed answers in its place.
  phone.request = async ({ method, url, headers, data }) => {
    // A lost connection rejects, unlike a refusal, which comes back with a status.
    if (isOffline) throw new Error('no connection');
    const reply = await server.http.inject({ method, url: pathOf(url), headers, payload: data });
    return { status: reply.statusCode, data: reply.json() };
  };
});

async function startApp() {
  const { app } = await server.person(0, async () => ({
    ...(await import('#app/platform/phone/signIn/onPhone')),
    ...(await import('#app/platform/phone/signIn/plugin')),
    ...(await import('#app/platform/phone/signIn/settings')),
    ...(await import('#app/users/MSAL_Login_Lib/serverActions')),
    ...(await import('#app/users/MSAL_Login_Lib/records')),
  }));
  // The app gets its authority and scopes from `signInSettings`, and must be initialised before
  // any other call on `signInPhone`.
  const { Authority, Scopes } = await app.signInSettings();
  const authorities = [{ authorityUrl: Authority, default: true }];
  expect((await app.signInPhone.initialise({ authorities, scopes: Scopes })).error.ErrorCode).toBe('');
  return app;
}
/** The directory's page, on which somebody taps a name. */
const choose = (person: string) => async (url: string) => {
  // The address already has a query, so the choice is added with "&". The answer is a redirect,
  // and its location is the address with which the phone would reopen the app.
  const { headers } = await server.http.inject({ url: `${pathOf(url)}&person=${person}` });
  phone.opened({ url: String(headers.location) });
};

test('somebody signs in in the phone’s browser, and stays signed in when the app starts again', async () => {
  // The directory knows people by DirectoryId, not by the Id of our own table.
  const { DirectoryId } = (await User.first((q) => q.where('Id', '=', demoUsers.sanne)))!;
  phone.visit = choose(DirectoryId);
  const first = await startApp();
  const { result } = await first.signInPhone.interactive({ prompt: 'LOGIN' });
  // The server does not take the phone's word: `Login_Server` checks this token itself before it
  // signs anybody in.
  const MSAL_Response = first.MSALAuthResponseRec({ Token: result!.token });
  expect(await first.Login_Server({ MSAL_Response })).toMatchObject({ Succes: true });

  const later = await startApp();
  // Nobody signs in again here: the account has to come from what the first start stored.
  const [account] = (await later.signInPhone.accounts()).result!;
  expect(account).toEqual(result!.account);
  expect((await later.signInPhone.silent({ accountId: account.id })).result!.account.id).toBe(account.id);
  // Without a connection the answer must be NETWORK and not NOACCOUNT, as the account is still
  // there.
  isOffline = true;
  expect((await later.signInPhone.silent({ accountId: account.id })).error.ErrorCode).toBe('NETWORK');
  // The connection is still gone, so signing out may not depend on it. The NOACCOUNT that follows
  // shows that the account is looked up before anything is requested.
  await later.signInPhone.signOut({ accountId: '' });
  expect((await later.signInPhone.silent({ accountId: account.id })).error.ErrorCode).toBe('NOACCOUNT');
});

test('a description that did not come is not kept, and a gateway’s refusal ends no sign-in', async () => {
  const app = await startApp();
  const described = JSON.parse((await app.signInSettings()).Metadata);
  // This reaches `initialise` only because `signInSettings` hands out the same object each time.
  (await app.signInSettings()).Metadata = '';
  const initialise = async (status: number, data: unknown) => {
    phone.request = async () => ({ status, data });
    return (await app.signInPhone.initialise({ authorities: [], scopes: [] })).error.ErrorCode;
  };
  // The order matters: the good description comes last and would not help if one of the two bad
  // answers had been kept. The second has status 200, so the status alone does not prove a
  // description.
  expect(await initialise(503, { error: 'busy' })).toBe('NETWORK');
  expect(await initialise(200, '<html>Gastnetwerk</html>')).toBe('NETWORK');
  expect(await initialise(200, described)).toBe('');
  // Puts a sign-in straight into the store, so that the silent sign-in has a refresh token to
  // send.
  phone.safe.set('sign-in', JSON.stringify({ refreshToken: 'r', account: { id: 'a' } }));
  phone.request = async () => ({ status: 429 });
  expect((await app.signInPhone.silent({ accountId: 'a' })).error.ErrorCode).toBe('NETWORK');
  // `beforeEach` leaves the store alone, and the tests below expect to find no account.
  phone.safe.clear();
});

// Tapping "nobody" returns to the app with an error, closing the browser returns nothing at all,
// and both count as cancelled. An answer whose state the app did not send is a failure instead.
test.each([
  ['says no', choose('nobody'), 'CANCELLED'],
  ['closes the browser', async () => phone.closed(), 'CANCELLED'],
  [
    'comes back with another answer than its own',
    async () => phone.opened({ url: 'nl.vora.velaro.test://signin?code=x&state=y' }),
    'FAILED',
  ],
])('who %s is not signed in', async (_case, visit, code) => {
  phone.visit = visit;
  const app = await startApp();
  expect((await app.signInPhone.interactive()).error.ErrorCode).toBe(code);
  // An attempt that did not succeed may leave no account behind.
  expect((await app.signInPhone.accounts()).result).toEqual([]);
});
