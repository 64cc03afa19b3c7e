// In which of the user's stores posts may be written.
import type { LocalUserStoreFeedFeaturesRec } from './records';
import { SyncStores } from './serverActions';
import { LocalUserStoreFeedFeatures } from './tables';

export const LocalUserStoreFeedFeatures_CreateOrUpdateAll = (
  UserStoreFeedFeatures: LocalUserStoreFeedFeaturesRec[] = [],
): Promise<void> => LocalUserStoreFeedFeatures.createOrUpdateAll(UserStoreFeedFeatures);

export const LocalUserStoreFeedFeatures_DeleteAll = (): Promise<void> =>
  LocalUserStoreFeedFeatures.deleteAll();

export async function SyncUserStoreFeedFeatures(): Promise<void> {
  const { UserStoreFeedFeatures } = await SyncStores({});
  await LocalUserStoreFeedFeatures.replaceAll(UserStoreFeedFeatures);
}
