// A token counts only after its signature, issuer, audience and expiry hold against our own configuration.
import { createRemoteJWKSet, type JWTVerifyGetKey, jwtVerify } from 'jose';
import { logRefusedSignIn } from '../core/log';
import { directory, isStandIn } from './settings';
import { issuer, publicKeys } from './standInKeys';

interface Trusted {
  issuer: string;
  keys: JWTVerifyGetKey;
}

async function discover(): Promise<Trusted> {
  if (isStandIn) return { issuer, keys: await publicKeys() };
  const answer = await fetch(`${directory.authority}/v2.0/.well-known/openid-configuration`);
  if (!answer.ok) throw new Error(`the directory answered ${answer.status}`);
  const described = (await answer.json()) as { issuer: string; jwks_uri: string };
  return { issuer: described.issuer, keys: createRemoteJWKSet(new URL(described.jwks_uri)) };
}

let trusted: Promise<Trusted> | undefined;

// what makes a token bad, as against keys that could not be fetched
const badToken = /^ERR_(JWT_|JWS_|JWKS_NO_MATCHING_KEY|JOSE_ALG_NOT_ALLOWED|JOSE_NOT_SUPPORTED)/;

/** The object identifier of the person whom an access token names; undefined for any other token. */
export async function personOf(token: string): Promise<string | undefined> {
  trusted ??= discover().catch((error) => {
    trusted = undefined;
    throw error;
  });
  const { issuer, keys } = await trusted;
  try {
    const { payload } = await jwtVerify(token, keys, {
      issuer,
      audience: directory.audience,
      algorithms: ['RS256', 'ES256'],
      requiredClaims: ['exp', 'oid'],
      clockTolerance: 5,
    });
    return String(payload.oid);
  } catch (error) {
    const { code = '', claim = '' } = error as { code?: string; claim?: string };
    if (!badToken.test(code)) throw error;
    logRefusedSignIn(`the access token does not hold (${`${code} ${claim}`.trim()})`);
    return undefined;
  }
}
