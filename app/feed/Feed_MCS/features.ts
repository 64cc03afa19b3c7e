// In which of the user's stores posts may be written.
import { inTurn } from '#app/platform/turns';
import type { LocalUserStoreFeedFeaturesRec } from './records';
import { SyncStores } from './serverActions';
import { LocalUserStoreFeedFeatures } from './tables';

export const LocalUserStoreFeedFeatures_CreateOrUpdateAll = (
  UserStoreFeedFeatures: LocalUserStoreFeedFeaturesRec[] = [],
): Promise<void> => LocalUserStoreFeedFeatures.createOrUpdateAll(UserStoreFeedFeatures);

export const LocalUserStoreFeedFeatures_DeleteAll = (): Promise<void> =>
  LocalUserStoreFeedFeatures.deleteAll();

/** In one row with the syncs of the stores themselves: an older answer must not land last. */
export const SyncUserStoreFeedFeatures = (): Promise<void> =>
  inTurn('stores', async () => {
    const { UserStoreFeedFeatures } = await SyncStores({});
    await LocalUserStoreFeedFeatures.replaceAll(UserStoreFeedFeatures);
  });
