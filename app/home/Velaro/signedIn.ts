import { ref } from 'vue';
import { isFirstVisit } from '#app/platform/store/firstVisit';
import { store } from '#app/platform/store/store';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { LocalUserInfo } from './tables';

/**
 * An empty file beside the store's own, for as long as a logout takes. It is on the disk at once: the store may be busy,
 * and what lies in `localStorage` gets there up to a minute later.
 */
const mark = 'velaro-logout';
/** A browser without such files has its store in memory, and nothing of a logout is left to do after its end. */
const files = async () => navigator.storage.getDirectory();
/** How many have begun: the screen on which one does stands until the server has heard of it. */
export const logouts = ref(0);
export async function beginLogout(): Promise<void> {
  logouts.value++;
  // a window that has handed over the store signs nobody out of the one that goes on
  if (store.isConnected()) await (await files()).getFileHandle(mark, { create: true });
}
export const endLogout = async () => (await files()).removeEntry(mark);
/** Also one that the app's end has cut off. */
export const isLoggingOut = (): Promise<boolean> =>
  files()
    .then((all) => all.getFileHandle(mark))
    .then(
      () => true,
      () => false,
    );

/** A sign-in counts once all its data stand on the phone. */
export async function isSignedIn(): Promise<boolean> {
  if (await isFirstVisit()) return false;
  const rows = await Promise.all([LocalUserInfo.count(), LocalUser_KOVA.count()]);
  // last: while this window waited for the store, another one may have begun to log out
  return rows.every((count) => count > 0) && !(await isLoggingOut());
}
