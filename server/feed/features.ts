// In which stores people may write posts.
import type { LocalUserStoreFeedFeaturesRec } from '#app/feed/Feed_MCS/records';
import { SyncStores } from '#app/feed/Feed_MCS/serverActions';
import type { StoreFeedSettingRec } from '#app/feed/Feed_MCS/serverRecords';
import { FeedSetting } from '#app/feed/Feed_MCS/staticLists';
import type { RecordOf } from '#app/platform';
import { serve, signedIn } from '../core/actions';
import { sendPush } from '../core/pushes';
import { type Actor, momentOf } from '../users/actor';
import { UserStore } from '../users/tables';
import { feedData } from './pushes';
import { StoreFeedSetting, StoreFeedSettingHistory } from './tables';

/**
 * A single query fetches the stores' own values, and the answer then follows storeIds: one entry
 * for each id, in the same order, whether or not a row was found.
 */
async function featuresOf(storeIds: number[]): Promise<LocalUserStoreFeedFeaturesRec[]> {
  const settings = await StoreFeedSetting.rows((q) =>
    q.where('StoreId', 'in', storeIds).where('FeedSettingId', '=', FeedSetting.postCreation),
  );
  const usual = FeedSetting.row(FeedSetting.postCreation)!.DefaultValue;
  // Only a missing value falls back to the default. With a default of true, a store whose row
  // holds false stays at false, because ?? does not replace false as || would.
  return storeIds.map((StoreId) => ({
    StoreId,
    IsPostCreationAvailable: settings.find((one) => one.StoreId === StoreId)?.Value ?? usual,
  }));
}

/** One row for each store that the user works for. */
export async function feedFeaturesFor(userId: number): Promise<LocalUserStoreFeedFeaturesRec[]> {
  const links = await UserStore.rows((q) => q.where('UserId', '=', userId).orderBy('StoreId'));
  // Several links to one store give one entry: sorted ids 3, 3, 7 become 3, 7, since a Set keeps
  // the order of first insertion.
  return featuresOf([...new Set(links.map(({ StoreId }) => StoreId))]);
}

/**
 * Taking [0] is sound because featuresOf returns exactly one entry for the one id passed in.
 */
export const mayCreatePostsIn = async (storeId: number): Promise<boolean> =>
  (await featuresOf([storeId]))[0].IsPostCreationAvailable;

/** Lets a store have its own value of a setting; the phones of those who work there follow. */
export async function changeFeedSetting(
  actor: Actor,
  setting: Pick<RecordOf<typeof StoreFeedSettingRec>, 'StoreId' | 'FeedSettingId' | 'Value'>,
) {
  const { StoreId, FeedSettingId, Value } = setting;
  // Read once, so that the setting and its history row carry the same moment.
  const UpdatedOn = momentOf(actor);
  const by = { UpdatedBy: actor.userId, UpdatedOn };
  const created = { CreatedBy: actor.userId, CreatedOn: UpdatedOn };
  // Create runs only when the update reports nothing changed. The creator's fields go in there
  // alone, so a later change leaves them as they were.
  if (!(await StoreFeedSetting.update({ Value, ...by }, { StoreId, FeedSettingId })))
    await StoreFeedSetting.create({ Id: 0, ...setting, ...by, ...created });
  // The history gains a row at every change, including the first.
  await StoreFeedSettingHistory.create({ Id: 0, ...setting, ...created });
  const working = await UserStore.rows((q) => q.where('StoreId', '=', StoreId));
  // Sent after both writes are awaited, so a phone that syncs in response finds the new value.
  sendPush(
    working.map(({ UserId }) => UserId),
    { IsSilent: true },
    feedData('feed_PostCreationConfigurationChange', 0, StoreId),
  );
}

serve(SyncStores, signedIn, async (_, { userId }) => ({
  UserStoreFeedFeatures: await feedFeaturesFor(userId),
}));
