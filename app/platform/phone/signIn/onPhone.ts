// The sign-in plug-in's half for phones: the user signs in in the phone's own browser, which comes back to the app
// by an address that only the app answers to. What renews the sign-in lies in the phone's safe.

import { untilLogout } from '../../untilLogout';
import { App, Browser, Http } from '../plugins';
import { deleteSecret, readSecret, writeSecret } from '../secureStorage';
import type { Account, Answered, SignedIn, SignInPlugin } from './operations';
import { signInSettings } from './settings';

/**
 * The one record in the safe. tokensFor replaces it as a whole, so the refresh token and the
 * account come from the same answer.
 */
interface Kept {
  refreshToken: string;
  account: Account;
}
interface Tokens {
  access_token: string;
  refresh_token: string;
  id_token: string;
}
interface Endpoints {
  authorization_endpoint: string;
  token_endpoint: string;
}

const place = 'sign-in';
/**
 * An empty safe is read as the text null and ends as undefined. A text that is not JSON throws,
 * which becomes NETWORK.
 */
const read = async (): Promise<Kept | undefined> =>
  JSON.parse((await readSecret(place)) ?? 'null') ?? undefined;

class Failure extends Error {
  constructor(readonly code: string) {
    super(code);
  }
}

async function answered<T>(run: () => Promise<T>): Promise<Answered<T>> {
  try {
    return { result: await run(), error: { ErrorCode: '', ErrorMessage: '' } };
  } catch (error) {
    // An error that is no Failure, such as one from the safe or from JSON.parse, counts as NETWORK
    // and not as a refusal.
    const ErrorCode = error instanceof Failure ? error.code : 'NETWORK';
    return { error: { ErrorCode, ErrorMessage: (error as Error).message } };
  }
}

/**
 * Set by initialise and held in memory only. Until then interactive and tokensFor fail with
 * NETWORK, while accounts and signOut need just the safe.
 */
let endpoints: Endpoints | undefined;
let scope = '';

/** Not from the page itself: a directory answers an app only when no page asks. */
function ask(method: 'GET' | 'POST', url: string, form?: Record<string, string>) {
  const headers = { 'content-type': 'application/x-www-form-urlencoded' };
  const data = form && new URLSearchParams(form).toString();
  return Http.request({ method, url, headers, data, connectTimeout: 10_000, readTimeout: 20_000 });
}

async function describedBy(authority: string): Promise<Endpoints> {
  const { status, data } = await ask('GET', `${authority}/v2.0/.well-known/openid-configuration`);
  // A guest network's login page may come with status 200 too, but it lacks these two addresses.
  if (status !== 200 || !data?.authorization_endpoint || !data.token_endpoint) throw new Failure('NETWORK');
  return data;
}

async function tokensFor(grant: Record<string, string>): Promise<SignedIn> {
  if (!endpoints) throw new Failure('NETWORK');
  const { ClientId: client_id } = await signInSettings();
  const { token_endpoint } = endpoints;
  // after a logout the safe must stay empty
  const { status, data } = await untilLogout(() =>
    ask('POST', token_endpoint, { ...grant, client_id, scope }),
  );
  // only the directory's own no ends a sign-in: a gateway or a shop's guest network answers other things
  if (status === 400 || status === 401) throw new Failure('INTERACTION');
  if (status !== 200) throw new Failure('NETWORK');
  const { access_token: token, refresh_token: refreshToken, id_token } = data as Tokens;
  const account = accountIn(id_token);
  // Written before the token is handed out: when the safe refuses, the caller gets an error and no
  // token.
  await writeSecret(place, JSON.stringify({ refreshToken, account } satisfies Kept));
  return { token, account };
}

/** The token came straight from the directory, over a connection that proves who it is. */
function accountIn(idToken: string): Account {
  // The claims are the middle one of three parts, in base64url. atob wants + and / back, but does
  // without the padding.
  const part = idToken.split('.')[1].replace(/-/g, '+').replace(/_/g, '/');
  // atob gives one character per byte, while the claims are UTF-8: an é arrives as the bytes 195
  // and 169, which TextDecoder joins again.
  const bytes = Uint8Array.from(atob(part), (char) => char.charCodeAt(0));
  const claims: Record<string, unknown> = JSON.parse(new TextDecoder().decode(bytes));
  return {
    id: `${claims.oid}.${claims.tid}`,
    username: String(claims.preferred_username ?? ''),
    claims: Object.entries(claims).map(([key, value]) => ({
      key,
      value: typeof value === 'string' ? value : JSON.stringify(value),
    })),
  };
}

const base64url = (bytes: Uint8Array) =>
  btoa(String.fromCharCode(...bytes))
    .replace(/\+/g, '-')
    .replace(/\//g, '_')
    .replace(/=/g, '');
/**
 * 32 bytes make 44 characters of base64, or 43 without the = at the end: the shortest code
 * verifier that PKCE allows.
 */
const random = () => base64url(crypto.getRandomValues(new Uint8Array(32)));
const proofOf = async (secret: string) =>
  base64url(new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(secret))));

/** Opens the browser over the app; answers the address with which it comes back. */
async function visit(url: string, returnAddress: string): Promise<URL> {
  const listening: { remove(): Promise<void> }[] = [];
  try {
    // The first outcome counts: an address that arrives within a second of the browser closing
    // wins, and the later rejection does nothing. Without one the visit ends as CANCELLED.
    return await new Promise<URL>((resolve, reject) => {
      const listen = async () => {
        listening.push(
          await App.addListener('appUrlOpen', (opened) => {
            if (opened.url.startsWith(returnAddress)) resolve(new URL(opened.url));
          }),
          // coming back closes the browser too: the address follows at once
          await Browser.addListener('browserFinished', () =>
            setTimeout(() => reject(new Failure('CANCELLED')), 1000),
          ),
        );
        // Opened last, so that both listeners stand before an answer can come.
        await Browser.open({ url });
      };
      // The Promise does not wait for listen: without this, a browser that fails to open would
      // leave visit hanging.
      listen().catch(reject);
    });
  } finally {
    for (const one of listening) void one.remove();
    void Browser.close().catch(() => {}); // Android closes it itself
  }
}

export const signInPhone: SignInPlugin = {
  initialise: ({ authorities, scopes }) =>
    answered(async () => {
      // The directory gives an id token for openid and a refresh token for offline_access;
      // tokensFor needs both.
      scope = ['openid', 'profile', 'offline_access', ...scopes].join(' ');
      const { Metadata } = await signInSettings();
      const authority = authorities.find((one) => one.default)?.authorityUrl ?? '';
      endpoints = Metadata ? JSON.parse(Metadata) : await describedBy(authority);
    }),

  interactive: ({ loginHint = '', prompt = '' } = {}) =>
    answered(async () => {
      if (!endpoints) throw new Failure('NETWORK');
      const redirect_uri = `${(await App.getInfo()).id}://signin`;
      // The verifier stays in the app until the code is exchanged, and only its hash goes out
      // through the browser. The state ties the answer to this request.
      const [code_verifier, state] = [random(), random()];
      const { ClientId: client_id } = await signInSettings();
      const request = new URLSearchParams({
        ...{ client_id, redirect_uri, scope, state, response_type: 'code', response_mode: 'query' },
        ...{ code_challenge: await proofOf(code_verifier), code_challenge_method: 'S256' },
        ...(prompt && { prompt: prompt.toLowerCase() }),
        ...(loginHint && { login_hint: loginHint }),
      });
      const back = await visit(`${endpoints.authorization_endpoint}?${request}`, redirect_uri);
      const { error, code, state: answeredState } = Object.fromEntries(back.searchParams);
      if (error === 'access_denied') throw new Failure('CANCELLED');
      // Another error of the directory becomes the ErrorCode as it stands; a missing code or a
      // different state gives FAILED.
      if (error || !code || answeredState !== state) throw new Failure(error || 'FAILED');
      return tokensFor({ grant_type: 'authorization_code', code, code_verifier, redirect_uri });
    }),

  silent: ({ accountId }) =>
    answered(async () => {
      const kept = await read();
      // With an empty safe this compares undefined with the identifier, so that case ends here
      // too.
      if (kept?.account.id !== accountId) throw new Failure('NOACCOUNT');
      return tokensFor({ grant_type: 'refresh_token', refresh_token: kept.refreshToken });
    }),

  accounts: () =>
    answered(async () => {
      const kept = await read();
      return kept ? [kept.account] : [];
    }),

  // Leaves endpoints and scope as they are, so interactive can follow without another initialise.
  signOut: () => answered(() => deleteSecret(place)),
};
