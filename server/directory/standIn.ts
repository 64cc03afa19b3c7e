// A stand-in for the company's directory: the few addresses that the sign-in library uses, and a page on which
// a demonstration person signs in with a tap. What it hands out is signed, so it remembers nothing itself.
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { FastifyInstance } from 'fastify';
import { settings } from '../core/settings';
import { choices, personBy } from './people';
import { directory } from './settings';
import { signInPage } from './signInPage';
import { issuer, publicKeys, read, sign } from './standInKeys';

/**
 * Also the path of the cookie, so the browser sends that to the directory's own addresses only.
 */
const path = '/directory';
const cookieName = 'directory';

const addressOf = (name: string) => `${settings.origin}${path}/${name}`;
/** How a directory describes itself to the sign-in library. */
export const described = {
  issuer,
  authorization_endpoint: addressOf('authorize'),
  token_endpoint: addressOf('token'),
  jwks_uri: addressOf('keys'),
};

/**
 * The sign-in library builds its account id from these two, joined by a dot: oid "a" becomes
 * "a.vora".
 */
const clientInfo = (oid: string) =>
  Buffer.from(JSON.stringify({ uid: oid, utid: 'vora' })).toString('base64url');

/**
 * The three tokens share a key and differ in audience: our server, the app, and "refresh". That
 * keeps one from serving as another. A person who can no longer be found gets undefined, so a
 * refresh token stops working with them. On renewal there is no nonce, and the id token goes
 * without.
 */
async function tokensFor(oid: string, nonce?: string) {
  const person = await personBy(oid);
  if (!person) return undefined;
  const who = {
    oid,
    sub: oid,
    tid: 'vora',
    ver: '2.0',
    name: person.Name,
    preferred_username: person.Username,
  };
  const hour = 3600;
  return {
    token_type: 'Bearer',
    scope: `openid profile offline_access ${directory.scope}`,
    expires_in: hour,
    access_token: await sign(who, directory.audience, hour),
    // "kmsi" lets the library keep the account when the browser starts again
    id_token: await sign({ ...who, nonce, signin_state: ['kmsi'] }, directory.clientId, hour),
    refresh_token: await sign({ oid }, 'refresh', 90 * 24 * hour),
    client_info: clientInfo(oid),
  };
}

/**
 * Read once, when the module loads, so a missing package shows at the start and not at the first
 * visit.
 */
const typeface = readFileSync(
  createRequire(import.meta.url).resolve(
    '@fontsource-variable/figtree/files/figtree-latin-wght-normal.woff2',
  ),
);

/** The address by which a phone's browser comes back to the app, one for each of its environments. */
const isInstalledApp = (address: string) => /^nl\.vora\.velaro(\.[a-z]+)?:\/\/signin$/.test(address);

type Query = Record<string, string | undefined>;

/**
 * Each sign-in passes two of these routes: `authorize` hands out a signed code, and `token` trades
 * it for tokens. All that the second needs to know travels inside the code.
 */
export async function standIn(app: FastifyInstance) {
  // Fastify reads no forms by itself and would refuse the token request. A field that occurs twice
  // keeps its last value.
  app.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string', bodyLimit: 50_000 },
    (_request, body, done) => done(null, Object.fromEntries(new URLSearchParams(String(body)))),
  );

  app.get(`${path}/figtree.woff2`, (_request, reply) => reply.type('font/woff2').send(typeface));

  // Gives only the public part of the key, as the key set that the library expects.
  app.get(`${path}/keys`, async () => (await publicKeys()).jwks());

  app.get(`${path}/authorize`, async (request, reply) => {
    const asked = request.query as Query;
    const returnAddress = asked.redirect_uri ?? '';
    const isKnown = returnAddress === directory.returnPage || isInstalledApp(returnAddress);
    // This comes before everything else, because each later answer may redirect to this address.
    // An unknown one gets a plain 400.
    if (asked.client_id !== directory.clientId || !isKnown) {
      return reply.code(400).send('Unknown app or return address.');
    }
    // Codes and errors go back the same way: behind "?" when the app asks for `query`, otherwise
    // behind "#". The state goes back unchanged, so that the app can recognise its own request.
    const answer = (values: Record<string, string>) => {
      const answered = new URLSearchParams({ ...values, state: asked.state ?? '' });
      return reply.redirect(`${returnAddress}${asked.response_mode === 'query' ? '?' : '#'}${answered}`);
    };
    // Cancelling must be answered before the lookup, as "nobody" is not a person.
    if (asked.person === 'nobody') return answer({ error: 'access_denied', error_subcode: 'cancel' });

    const mustChoose = /login|select_account/.test(asked.prompt ?? '');
    // A tap on the page goes before the cookie, and the cookie is ignored when the app wants the
    // user to choose.
    const person = await personBy(asked.person ?? (mustChoose ? undefined : request.cookies[cookieName]));
    // A tapped person always counts. A remembered one must fit the hint: with Sanne in the cookie
    // and Jamila's username as the hint, the page appears.
    if (person && (asked.person || !asked.login_hint || asked.login_hint === person.Username)) {
      const oid = person.DirectoryId;
      const { nonce, code_challenge: challenge } = asked;
      reply.setCookie(cookieName, oid, { path, httpOnly: true, sameSite: 'lax' });
      // The code is itself a signed token that lasts 60 seconds and carries the nonce and the
      // challenge, so nothing has to be stored between the two requests.
      return answer({
        code: await sign({ oid, nonce, challenge }, 'code', 60),
        client_info: clientInfo(oid),
      });
    }
    // With `none` the app cannot show a page, so it gets an error that it can act on.
    if (asked.prompt === 'none') return answer({ error: 'login_required', error_description: 'no session' });
    // The policy leaves room for just what the page uses: inline styles, photos in data addresses
    // and the typeface from this server. The page gets its full address, so a choice repeats the
    // whole request with a person added.
    return reply
      .type('text/html; charset=utf-8')
      .header(
        'content-security-policy',
        "default-src 'none'; style-src 'unsafe-inline'; img-src data:; font-src 'self'; frame-ancestors 'none'",
      )
      .send(await signInPage(await choices(), request.url));
  });

  app.post(`${path}/token`, { config: { fromAnyPage: true } }, async (request, reply) => {
    const form = request.body as Query;
    const refused = () => reply.code(400).send({ error: 'invalid_grant', error_description: 'refused' });
    // An expired, altered or misused token makes `read` throw, and the app then gets the same
    // refusal as for a wrong proof.
    try {
      if (form.grant_type === 'refresh_token') {
        const { oid } = await read(form.refresh_token ?? '', 'refresh');
        return (await tokensFor(String(oid))) ?? refused();
      }
      const { oid, nonce, challenge } = await read(form.code ?? '', 'code');
      const proof = createHash('sha256')
        .update(form.code_verifier ?? '')
        .digest('base64url');
      // A code that was asked for without a challenge can never be traded, because no hash equals
      // undefined.
      if (proof !== challenge) return refused();
      return (await tokensFor(String(oid), nonce as string)) ?? refused();
    } catch {
      return refused();
    }
  });
}
