// Who can sign in at the stand-in, and a line that tells them apart.
import {
  OS_KOVA_Admin,
  OS_KOVA_HQ_Communication,
  OS_KOVA_ICT_Communication,
  OS_KOVA_Manager,
} from '#app/libraries/DOvuri_Lib/roles';
import { Format_StoreNameWithoutPrefix } from '#app/users/UserManagement_CS/storeName';
import { rolesOf } from '../users/roles';
import { storeNamesOf } from '../users/stores';
import { User, UserPhoto } from '../users/tables';

export const people = () =>
  User.rows((q) => q.where('Is_Active', '=', true).where('DirectoryId', '<>', '').orderBy('Id'));

/**
 * Searches only those whom `people` lists, so the id of an inactive user finds nobody. Without an
 * id the database is not asked.
 */
export const personBy = async (directoryId: string | undefined) =>
  directoryId ? (await people()).find((one) => one.DirectoryId === directoryId) : undefined;

/**
 * The order is the precedence: somebody who is both administrator and manager reads "Beheerder".
 */
const labels = [
  [OS_KOVA_Admin, 'Beheerder'],
  [OS_KOVA_ICT_Communication, 'ICT'],
  [OS_KOVA_HQ_Communication, 'Hoofdkantoor'],
  [OS_KOVA_Manager, 'Manager'],
] as const;

/**
 * A manager of three stores who has yet to do the onboarding gets "Manager · 3 winkels · nieuw";
 * after it, the false last part is filtered out.
 */
async function lineOf(user: { Id: number; HasDoneMobileOnboarding: boolean }) {
  const roles = (await rolesOf(user.Id)) ?? [];
  const job = labels.find(([role]) => roles.includes(role.identity))?.[1] ?? 'Medewerker';
  const stores = await storeNamesOf(user.Id);
  const where =
    stores.length > 1
      ? `${stores.length} winkels`
      : stores.length === 1
        ? Format_StoreNameWithoutPrefix(stores[0])
        : 'zonder winkel';
  return [job, where, !user.HasDoneMobileOnboarding && 'nieuw'].filter(Boolean).join(' · ');
}

/**
 * Reads all photos once, rather than once for each person; `photo` is undefined for whoever has
 * none. The lines are made side by side, yet `Promise.all` keeps the order by Id.
 */
export async function choices() {
  const photos = new Map((await UserPhoto.rows()).map((photo) => [photo.UserId, photo]));
  return Promise.all(
    (await people()).map(async (user) => ({
      id: user.DirectoryId,
      name: user.Name,
      line: await lineOf(user),
      photo: photos.get(user.Id),
    })),
  );
}
export type Choice = Awaited<ReturnType<typeof choices>>[number];
