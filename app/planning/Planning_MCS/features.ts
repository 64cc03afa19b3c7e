// What each of the user's stores offers for planning.
import type { LocalUserStorePlanningFeaturesRec } from './records';
import { SyncStores } from './serverActions';
import { LocalUserStorePlanningFeatures } from './tables';

/**
 * Called without an argument it passes on an empty list.
 */
export const LocalUserStorePlanningFeatures_CreateOrUpdate = (
  UserStorePlanningFeaturess: LocalUserStorePlanningFeaturesRec[] = [],
): Promise<void> => LocalUserStorePlanningFeatures.createOrUpdateAll(UserStorePlanningFeaturess);

export const LocalUserStorePlanningFeatures_DeleteAll = (): Promise<void> =>
  LocalUserStorePlanningFeatures.deleteAll();

/**
 * The server's answer is awaited before the table is touched, so when `SyncStores` rejects,
 * `replaceAll` is not reached and the error goes to the caller.
 */
export async function SyncUserStorePlanningFeatures(): Promise<void> {
  const { UserStorePlanningFeaturess } = await SyncStores({});
  await LocalUserStorePlanningFeatures.replaceAll(UserStorePlanningFeaturess);
}
