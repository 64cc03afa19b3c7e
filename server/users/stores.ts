// The stores that somebody works for, and the one that the session is in.
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import type { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { SyncUserStores } from '#app/users/UserManagement_CS/serverActions';
import { type Caller, Refusal, serve, signedIn } from '../core/actions';
import { joined, queryOver, transaction } from '../core/database';
import { sendPush } from '../core/pushes';
import { personChanged } from './people';
import { Department, Store, UserStore } from './tables';

export const worksIn = async (userId: number, storeId: number): Promise<boolean> =>
  (await UserStore.count((q) => q.where('UserId', '=', userId).where('StoreId', '=', storeId))) > 0;

/** Those among these people who also work in another store: to them, news of this one says where it is. */
export async function elsewhereToo(userIds: readonly number[], StoreId: number): Promise<Set<number>> {
  const links = await UserStore.rows((q) => q.where('UserId', 'in', userIds).where('StoreId', '!=', StoreId));
  return new Set(links.map(({ UserId }) => UserId));
}

/** Profiles are for colleagues: those among these people who work in one of somebody's stores. */
export async function colleaguesAmong(userId: number, others: readonly number[]): Promise<number[]> {
  const found = await queryOver({ UserStore })
    .selectFrom('UserStore as own')
    .innerJoin('UserStore as theirs', 'theirs.StoreId', 'own.StoreId')
    .where('own.UserId', '=', userId)
    .where('theirs.UserId', 'in', others)
    .select('theirs.UserId')
    .distinct()
    .execute();
  return found.map(({ UserId }) => UserId);
}

/** The store that a call names, or the session's own when it names none; refused when the caller works elsewhere. */
export async function storeFor(caller: Pick<Caller, 'userId' | 'storeId'>, storeId = 0): Promise<number> {
  const wanted = storeId || caller.storeId;
  if (!(await worksIn(caller.userId, wanted))) throw new Refusal('Je werkt niet in deze winkel.');
  return wanted;
}

/** The caller's stores by name. One is in session: the wanted one, else the session's last, else the first. */
export async function storesOf(caller: Caller, wanted: number): Promise<LocalUserStoreRec[]> {
  const found = await joined({ UserStore, Store, Department }, (db) =>
    db
      .selectFrom('UserStore')
      .innerJoin('Store', 'Store.Id', 'UserStore.StoreId')
      .leftJoin('Department', 'Department.Id', 'UserStore.DepartmentId')
      .where('UserStore.UserId', '=', caller.userId),
  );
  found.sort(byName((row) => row.Store.Name));
  const ids = found.map((row) => row.Store.Id);
  const inSession = [wanted, caller.storeId].find((id) => ids.includes(id)) ?? ids[0] ?? 0;
  if (inSession !== caller.storeId) await caller.enterStore(inSession);
  return found.map((row) => ({
    Id: row.UserStore.Id,
    StoreId: row.Store.Id,
    DepartmentId: row.Department.Id,
    StoreName: row.Store.Name,
    DepartmentName: row.Department.Name,
    IsInSession: row.Store.Id === inSession,
  }));
}

export const storeNamesOf = async (userId: number): Promise<string[]> =>
  (
    await queryOver({ UserStore, Store })
      .selectFrom('UserStore')
      .innerJoin('Store', 'Store.Id', 'UserStore.StoreId')
      .where('UserStore.UserId', '=', userId)
      .select('Store.Name')
      .execute()
  ).map(({ Name }) => Name);

/** These users' phones fetch their stores and settings again. */
function tellOfSettings(userIds: number[]) {
  sendPush(
    userIds,
    { IsSilent: true },
    { ModuleTypeId: ModuleType.settings, PushNotificationTypeId: PushNotificationType.settings_Change },
  );
}

/** Call it when what a store offers has changed. */
export async function storeChanged(StoreId: number) {
  tellOfSettings((await UserStore.rows((q) => q.where('StoreId', '=', StoreId))).map(({ UserId }) => UserId));
}

/** From now on the user works in these stores, each with a department, and in no others. */
export async function setStoresOf(UserId: number, places: [StoreId: number, DepartmentId: number][]) {
  await transaction(async (within) => {
    await UserStore.delete({ UserId }, within);
    for (const [StoreId, DepartmentId] of places)
      await UserStore.create({ Id: 0, UserId, StoreId, DepartmentId }, within);
  });
  await personChanged(UserId);
  tellOfSettings([UserId]);
}

serve(SyncUserStores, signedIn, async ({ StoreId_InSession }, caller) => ({
  LocalUserStores: await storesOf(caller, StoreId_InSession),
}));
