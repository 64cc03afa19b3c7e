// Small secrets, kept by the phone's own safe.
import { SecureStorage } from './plugins';

/** A silent push starts the app on a locked iPhone too. */
const afterFirstUnlockOnThisPhone = 3;

/** The safe of some phones is busy now and then. */
const inSafe = <T>(step: () => Promise<T>): Promise<T> =>
  step().catch(() => new Promise((later) => setTimeout(later, 300)).then(step));

export const readSecret = async (name: string): Promise<string | undefined> =>
  (await inSafe(() => SecureStorage.getItem(name))) ?? undefined;

export async function writeSecret(name: string, secret: string): Promise<void> {
  await SecureStorage.setDefaultKeychainAccess(afterFirstUnlockOnThisPhone);
  await inSafe(() => SecureStorage.setItem(name, secret));
}

export const deleteSecret = (name: string): Promise<void> => inSafe(() => SecureStorage.removeItem(name));
