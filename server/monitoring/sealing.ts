// Texts that only the holder of their key can read, and that nobody else can make.
import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';

const cipher = 'aes-256-gcm';
// the keys are long and random already
const keyOf = (secret: string) => createHash('sha256').update(secret).digest();

export function seal(text: string, secret: string): string {
  const start = randomBytes(12);
  const sealing = createCipheriv(cipher, keyOf(secret), start);
  const sealed = Buffer.concat([sealing.update(text, 'utf8'), sealing.final()]);
  return Buffer.concat([start, sealing.getAuthTag(), sealed]).toString('base64url');
}

/** Undefined for a text that was not sealed with this key. */
export function unseal(sealed: string, secret: string): string | undefined {
  const bytes = Buffer.from(sealed, 'base64url');
  try {
    const opening = createDecipheriv(cipher, keyOf(secret), bytes.subarray(0, 12), { authTagLength: 16 });
    opening.setAuthTag(bytes.subarray(12, 28));
    return Buffer.concat([opening.update(bytes.subarray(28)), opening.final()]).toString('utf8');
  } catch {
    return undefined;
  }
}
