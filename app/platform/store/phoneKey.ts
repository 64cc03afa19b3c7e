// The store's key on a phone, whose safe only the page can ask.
import * as safe from '../phone/secureStorage';
import { clientVariables } from '../records/clientVariables';
import { boolean } from '../records/records';
import { storeKey } from './engine/key';

/** A safe that fails for a moment costs a start, not the phone's data; one that fails again is given up. */
export async function phoneKey(): Promise<string> {
  const kept = clientVariables('safe', { FailedLastStart: boolean });
  const key = await storeKey(safe, (error) => {
    if (kept.FailedLastStart) return;
    kept.FailedLastStart = true;
    throw error;
  });
  kept.reset();
  return key;
}
