// The key of the store: 32 random bytes as text, kept where the phone keeps secrets.
import { logError } from '../../log';
import { readSecret, writeSecret } from '../../phone/secureStorage';

const secret = 'store key';

/** A lost key is replaced: the engine then starts an empty store. */
export async function storeKey(): Promise<string> {
  const kept = await readSecret(secret).catch((error) => logError('store key', error));
  if (kept) return kept;
  const bytes = crypto.getRandomValues(new Uint8Array(32));
  const key = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
  await writeSecret(secret, key).catch((error) => logError('store key', error));
  return key;
}
