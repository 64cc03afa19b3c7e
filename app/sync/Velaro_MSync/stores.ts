// Replaces what the phone holds of the user's stores by what the server says.
import type { LocalUserStoreFeedFeaturesRec } from '#app/feed/Feed_MCS/records';
import { LocalUserStoreFeedFeatures } from '#app/feed/Feed_MCS/tables';
import type { LocalUserStorePlanningFeaturesRec } from '#app/planning/Planning_MCS/records';
import { LocalUserStorePlanningFeatures } from '#app/planning/Planning_MCS/tables';
import { transaction, type Within } from '#app/platform/store/store';
import { inTurn } from '#app/platform/turns';
import type { LocalUserStoreRec } from '#app/users/UserManagement_CS/records';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import {
  SyncWrapper_PlanningFeatures as fetchPlanningFeatures,
  SyncWrapper_UserStore as fetchStores,
} from './serverActions';

/**
 * Called without a list, it leaves the phone with no stores.
 */
export const Sync_LocalUserStores = (
  LocalUserStores: LocalUserStoreRec[] = [],
  within?: Within,
): Promise<void> => LocalUserStore.replaceAll(LocalUserStores, within);

export const Sync_UserStoreFeedFeatures = (
  UserStoreFeedFeatures: LocalUserStoreFeedFeaturesRec[],
  within?: Within,
): Promise<void> => LocalUserStoreFeedFeatures.replaceAll(UserStoreFeedFeatures, within);

export const Sync_LocalUserStorePlanningFeatures = (
  UserStorePlanningFeatures: LocalUserStorePlanningFeaturesRec[],
  within?: Within,
): Promise<void> => LocalUserStorePlanningFeatures.replaceAll(UserStorePlanningFeatures, within);

/**
 * Refreshes only the planning features, outside the turn that the full fetch of the stores waits
 * for.
 */
export async function SyncWrapper_PlanningFeatures(): Promise<void> {
  const { UserStorePlanningFeaturess } = await fetchPlanningFeatures({});
  await Sync_LocalUserStorePlanningFeatures(UserStorePlanningFeaturess);
}

/** 0 when there is none. */
const storeInSession = async (within?: Within): Promise<number> =>
  (await LocalUserStore.first((q) => q.where('IsInSession', '=', true), within))?.StoreId ?? 0;

/** Answers false when the user went to another store meanwhile: the answer would take them back. */
async function replaceStores(): Promise<boolean> {
  // Read before the request, to have something to compare with once the answer is in. The request
  // itself stays outside the transaction, which therefore never waits for the server.
  const StoreinSession = await storeInSession();
  const answer = await fetchStores({ StoreinSession });
  return transaction(async (within) => {
    // Checked in the same transaction as the three replacements, so that stores and features
    // change together or not at all. Say the request went out with store 5 and the user has since
    // moved to store 7: 7 is not 5, so nothing is written and the answer is dropped.
    if ((await storeInSession(within)) !== StoreinSession) return false;
    await Sync_LocalUserStores(answer.LocalUserStores, within);
    await Sync_UserStoreFeedFeatures(answer.UserStoreFeedFeatures, within);
    await Sync_LocalUserStorePlanningFeatures(answer.UserStorePlanningFeaturess, within);
    return true;
  });
}

/** Fetches the user's stores and what each offers. One run at a time. */
export const SyncWrapper_UserStore = (): Promise<void> =>
  inTurn('stores', async () => {
    // Each new round reads the store again, so after a move from 5 to 7 the second request carries
    // 7. A request that fails ends the loop with its error instead of trying again.
    while (!(await replaceStores()));
  });
