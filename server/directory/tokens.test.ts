/*
 * Checks `personOf` against a configured directory, whose description and keys come from a fake
 * `fetch`. The settings read the environment once, when they load, so the values are set first and
 * the modules are imported inside the test. `isReachable` cuts the connection.
 */
import { exportJWK, generateKeyPair, SignJWT } from 'jose';
import { beforeAll, expect, test, vi } from 'vitest';

const authority = 'https://login.vora.test/vora';
const issuer = `${authority}/v2.0`;
const keys = await generateKeyPair('RS256');
let isReachable = true;

beforeAll(() => {
  // The slash at the end is there on purpose: the fake knows only addresses without a double
  // slash, so the settings have to remove it.
  vi.stubEnv('SIGNIN_AUTHORITY', `${authority}/`);
  vi.stubEnv('SIGNIN_CLIENT_ID', 'app');
  vi.stubEnv('SIGNIN_AUDIENCE', 'api://velaro');
  vi.stubGlobal('fetch', async (address: string | URL) => {
    if (!isReachable) throw new TypeError('fetch failed');
    const jwk = { ...(await exportJWK(keys.publicKey)), kid: 'k1', alg: 'RS256' };
    const answers: Record<string, object> = {
      [`${issuer}/.well-known/openid-configuration`]: { issuer, jwks_uri: `${authority}/keys` },
      [`${authority}/keys`]: { keys: [jwk] },
    };
    return Response.json(answers[String(address)]);
  });
});

const token = (from: string) =>
  new SignJWT({ oid: 'sanne' })
    .setProtectedHeader({ alg: 'RS256', kid: 'k1' })
    .setIssuer(from)
    .setAudience('api://velaro')
    .setExpirationTime('60s')
    .sign(keys.privateKey);

test('with a configured directory its own keys count, and the stand-in does not run', async () => {
  const { personOf } = await import('./tokens');
  const { isStandIn } = await import('./settings');
  expect(isStandIn).toBe(false);

  // This must come first, because a directory once found is remembered. The next call succeeds
  // only if the failed attempt was forgotten.
  isReachable = false;
  await expect(personOf(await token(issuer))).rejects.toThrow('fetch failed');
  isReachable = true;
  expect(await personOf(await token(issuer))).toBe('sanne');
  // The signature is right, but the issuer is not the one that the directory described.
  expect(await personOf(await token('https://login.other.test/v2.0'))).toBeUndefined();
  // The new header demands an extension that the library does not know. That must count as a bad
  // token, not as a failure of the server.
  const header = Buffer.from('{"alg":"RS256","kid":"k1","crit":["x"],"x":1}').toString('base64url');
  expect(await personOf((await token(issuer)).replace(/^[^.]+/, header))).toBeUndefined();
});
