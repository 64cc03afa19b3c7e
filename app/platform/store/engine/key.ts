// The key of the store: 32 random bytes as text, kept where the phone keeps secrets.

export interface Safe {
  readSecret(name: string): Promise<string | undefined>;
  writeSecret(name: string, secret: string): Promise<void>;
}
const secret = 'store key';

export const keptKey = (safe: Safe): Promise<string | undefined> => safe.readSecret(secret);

/** A lost key is replaced: the engine then starts an empty store, which the next start must be able to open. */
export async function storeKey(safe: Safe): Promise<string> {
  const kept = await keptKey(safe);
  if (kept) return kept;
  const bytes = crypto.getRandomValues(new Uint8Array(32));
  const key = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
  await safe.writeSecret(secret, key);
  return key;
}
