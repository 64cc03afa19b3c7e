// The stand-in's key, kept with the data so that people stay signed in when the server starts again.
import {
  createLocalJWKSet,
  exportJWK,
  generateKeyPair,
  importJWK,
  type JWK,
  type JWTPayload,
  jwtVerify,
  SignJWT,
} from 'jose';
import { integer, record, text } from '#app/platform';
import { table } from '../core/database';
import { inTurn } from '../core/turns';

/**
 * Holds a single row, whose Key is the private key as JSON.
 */
const DirectoryKey = table('DirectoryKey', record('DirectoryKey', { Id: integer, Key: text }));

export const issuer = 'https://directory.vora.test/v2.0';

/** In turn, or two first sign-ins at once would each make one. */
const ownKey = () => inTurn('directory key', keptOrNewKey);

/**
 * Call this only through `ownKey`. The second of two callers then finds the row that the first one
 * wrote, instead of replacing it and making the first one's tokens invalid.
 */
async function keptOrNewKey(): Promise<JWK> {
  const kept = await DirectoryKey.first();
  if (kept) return JSON.parse(kept.Key);
  // Without `extractable` the private key could not be exported, and so not kept.
  const { privateKey } = await generateKeyPair('ES256', { extractable: true });
  const made = { ...(await exportJWK(privateKey)), kid: 'stand-in', alg: 'ES256' };
  await DirectoryKey.createOrUpdate({ Id: 1, Key: JSON.stringify(made) });
  return made;
}

export async function publicKeys() {
  // `d` is the private number of the key. It is taken out here, so that what goes on can check
  // signatures but not make them.
  const { d: _secret, ...open } = await ownKey();
  return createLocalJWKSet({ keys: [open] });
}

/**
 * The audience says what the token is for, and `read` must ask for the same one.
 */
export async function sign(claims: JWTPayload, audience: string, seconds: number): Promise<string> {
  return new SignJWT(claims)
    .setProtectedHeader({ alg: 'ES256', kid: 'stand-in' })
    .setIssuer(issuer)
    .setAudience(audience)
    .setIssuedAt()
    .setExpirationTime(`${seconds}s`)
    .sign(await importJWK(await ownKey()));
}

export async function read(token: string, audience: string): Promise<JWTPayload> {
  // Throws when the signature, issuer, audience or expiry does not hold, so callers get claims or
  // an error.
  return (await jwtVerify(token, await publicKeys(), { issuer, audience })).payload;
}
