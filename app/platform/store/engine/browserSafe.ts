// A browser has no safe for secrets: there they are encrypted with a key that scripts can use but never read.
import { logError } from '../../log';

/** Undefined also for one that can no longer be decrypted. After any other failure it may still lie there. */
export const readSecret = (name: string): Promise<string | undefined> =>
  read(name).catch((error) => {
    if (error?.name !== 'OperationError') throw error;
    logError('safe', error);
    return undefined;
  });

async function read(name: string): Promise<string | undefined> {
  const kept = await entry<{ iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }>('readonly', (all) =>
    all.get(name),
  );
  if (!kept) return undefined;
  const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: kept.iv }, await wrappingKey(), kept.data);
  return new TextDecoder().decode(plain);
}

export async function writeSecret(name: string, secret: string): Promise<void> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const plain = new TextEncoder().encode(secret);
  const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await wrappingKey(), plain);
  await entry('readwrite', (all) => all.put({ iv, data }, name));
}

const keyName = 'wrapping key';
async function wrappingKey(): Promise<CryptoKey> {
  const kept = await entry<CryptoKey>('readonly', (all) => all.get(keyName));
  if (kept) return kept;
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  await entry('readwrite', (all) => all.put(made, keyName)); // one page at a time comes here
  return made;
}

const opened = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const opening = indexedDB.open('velaro-secrets', 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore('secrets');
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => resolve(opening.result);
  });

async function entry<T>(mode: IDBTransactionMode, use: (all: IDBObjectStore) => IDBRequest): Promise<T> {
  const db = await opened();
  return new Promise((resolve, reject) => {
    const transaction = db.transaction('secrets', mode, { durability: 'strict' });
    const request = use(transaction.objectStore('secrets'));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error ?? request.error);
    db.close(); // takes effect when the transaction is over
  });
}
