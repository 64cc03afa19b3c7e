// In which stores people may write posts.
import type { LocalUserStoreFeedFeaturesRec } from '#app/feed/Feed_MCS/records';
import { SyncStores } from '#app/feed/Feed_MCS/serverActions';
import { FeedSetting } from '#app/feed/Feed_MCS/staticLists';
import { serve, signedIn } from '../core/actions';
import { UserStore } from '../users/tables';
import { StoreFeedSetting } from './tables';

async function featuresOf(storeIds: number[]): Promise<LocalUserStoreFeedFeaturesRec[]> {
  const settings = await StoreFeedSetting.rows((q) =>
    q.where('StoreId', 'in', storeIds).where('FeedSettingId', '=', FeedSetting.postCreation),
  );
  const usual = FeedSetting.row(FeedSetting.postCreation)!.DefaultValue;
  return storeIds.map((StoreId) => ({
    StoreId,
    IsPostCreationAvailable: settings.find((one) => one.StoreId === StoreId)?.Value ?? usual,
  }));
}

/** One row for each store that the user works for. */
export async function feedFeaturesFor(userId: number): Promise<LocalUserStoreFeedFeaturesRec[]> {
  const links = await UserStore.rows((q) => q.where('UserId', '=', userId).orderBy('StoreId'));
  return featuresOf([...new Set(links.map(({ StoreId }) => StoreId))]);
}

export const mayCreatePostsIn = async (storeId: number): Promise<boolean> =>
  (await featuresOf([storeId]))[0].IsPostCreationAvailable;

serve(SyncStores, signedIn, async (_, { userId }) => ({
  UserStoreFeedFeatures: await feedFeaturesFor(userId),
}));
