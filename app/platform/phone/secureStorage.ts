// Small secrets, kept by the phone's own safe.
import { logError } from '../log';
import { clientVariables } from '../records/clientVariables';
import { list, text } from '../records/records';
import { SecureStorage } from './plugins';

/** A silent push starts the app on a locked iPhone too. */
const afterFirstUnlockOnThisPhone = 3;

/** The safe of some phones is busy now and then. */
const inSafe = <T>(step: () => Promise<T>): Promise<T> =>
  step().catch(() => new Promise((later) => setTimeout(later, 300)).then(step));

const kept = clientVariables('safe', { Unreadable: list(text) });
const unreadableLastTime = kept.Unreadable;
function note(name: string, isReadable: boolean) {
  const others = kept.Unreadable.filter((one) => one !== name);
  kept.Unreadable = isReadable ? others : [...others, name];
}

/** A safe that fails costs a start of the app. What it does not give at the next one either is lost: undefined. */
export async function readSecret(name: string): Promise<string | undefined> {
  try {
    const secret = await inSafe(() => SecureStorage.getItem(name));
    note(name, true);
    return secret ?? undefined;
  } catch (error) {
    if (!unreadableLastTime.includes(name)) {
      note(name, false);
      throw error;
    }
    logError('safe', error);
  }
}

export async function writeSecret(name: string, secret: string): Promise<void> {
  await SecureStorage.setDefaultKeychainAccess(afterFirstUnlockOnThisPhone);
  await inSafe(() => SecureStorage.setItem(name, secret));
  note(name, true);
}

export const deleteSecret = (name: string): Promise<void> => inSafe(() => SecureStorage.removeItem(name));
