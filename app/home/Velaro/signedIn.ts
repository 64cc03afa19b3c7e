import { isFirstVisit } from '#app/platform/store/firstVisit';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { LocalUserInfo } from './tables';

/** A sign-in counts once all its data stand on the phone. */
export async function isSignedIn(): Promise<boolean> {
  if (await isFirstVisit()) return false;
  const rows = await Promise.all([LocalUserInfo.count(), LocalUser_KOVA.count()]);
  return rows.every((count) => count > 0);
}
