// The folder that holds everything the server keeps, and the key that it signs with.
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import Sqlite from 'libsql';

let folder = '';
let key = Buffer.alloc(0);

/** A path in the data folder. */
export const inDataFolder = (...parts: string[]) => join(folder, ...parts);

export function useDataFolder(path: string) {
  folder = resolve(path);
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const keyFile = inDataFolder('velaro.key');
  if (!existsSync(keyFile)) {
    // what does not belong here is deleted later, so it must not be somebody's own
    if (readdirSync(folder).length) throw new Error(`${folder} holds other files. Choose an empty folder.`);
    writeFileSync(keyFile, randomBytes(32), { mode: 0o600 });
  }
  key = readFileSync(keyFile);
}

/** Keeps other servers off the folder as long as this process lives; false when one is there already. */
export function lockDataFolder(): boolean {
  // the system itself lets go of a database's lock when its process ends, however it ends
  const lock = new Sqlite(inDataFolder('lock'));
  try {
    lock.exec('pragma busy_timeout=0; pragma locking_mode=exclusive; begin exclusive');
    held.push(lock);
    return true;
  } catch {
    return false;
  }
}
// a collected connection would open the lock
const held: unknown[] = [];

/** A mark that only this server can make; it says nothing about the text. */
export const sign = (text: string): string => createHmac('sha256', key).update(text).digest('base64url');

export function isSignedAs(text: string, signature: string): boolean {
  const [right, given] = [Buffer.from(sign(text)), Buffer.from(signature)];
  return right.length === given.length && timingSafeEqual(right, given);
}
