// For tests of the feed: people of the demonstration who write and read posts.
import { wholeStoreChoice } from '#app/feed/Feed_MCS/audience';
import { PostEditStrRec, PostRec, PostSharingStrRec } from '#app/feed/Feed_MCS/records';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { nullDateTime } from '#app/platform';
import type { startTestServer } from '../core/testing';
import { makeDemoSettings } from '../libraries/demo';
import { demoStores, makeDemoUsers } from '../users/demo';
import { makeDemoFeed } from './demo';
import { feedPage } from './feed';
import { Post } from './tables';

/**
 * The steps wait for one another, so the posts are made when the settings and the people are
 * already there.
 */
export async function makeDemo() {
  await makeDemoSettings();
  await makeDemoUsers();
  await makeDemoFeed();
}

/**
 * The modules load inside the callback, so not before `person` calls it. Their exports land in one
 * flat object, where a later module wins if two share a name.
 */
export const feedPhone = (server: ReturnType<typeof startTestServer>, userId: number) =>
  server.person(userId, async () => ({
    ...(await import('#app/feed/Feed_MCS/serverActions')),
    ...(await import('#app/feed/Feed_MCS/drafts')),
    ...(await import('#app/feed/Feed_MCS/features')),
    ...(await import('#app/feed/Feed_MCS/posts')),
    ...(await import('#app/feed/Feed_MCS/pushes')),
    ...(await import('#app/feed/Feed_MCS/tables')),
    ...(await import('#app/feed/Feed_MCS/texts')),
    ...(await import('#app/feed/Feed_MCW/detail/serverActions')),
    ...(await import('#app/libraries/DOvuri_Lib/tables')),
    ...(await import('#app/platform/screens/messages')),
  }));
export type Phone = Awaited<ReturnType<typeof feedPhone>>;

/**
 * Counts on through all tests of a file, so two calls of `written` never give the same GUID.
 */
let session = 0;
/**
 * Sending one result twice repeats its GUID and thus its session; a new call begins another. An
 * empty audience stays empty, since `??` falls back to the whole store only when none is given.
 */
export const written = (
  Title: string,
  more: Partial<PostRec> = {},
  audience?: PostSharingStrRec[],
  StoreId = demoStores.utrecht,
) => {
  const whole = wholeStoreChoice({ StoreId, PostId: 0 });
  const PostSharingStrList = audience ?? whole.PostSharingStrList;
  const Post = PostEditStrRec({ ...whole, PostSharingStrList, Post: PostRec({ Title, ...more }) });
  return { Post, GUID: `session ${++session}`, StoreId };
};
export const entry = (PostSharingOptionId: number, PostSharingEntityId: number) =>
  PostSharingStrRec({ PostSharingOptionId, PostSharingEntityId });
/**
 * Gives 0 when there is no such post, which is how tests see that one was refused or deleted.
 */
export const idOf = async (title: string) => (await Post.first((q) => q.where('Title', '=', title)))?.Id ?? 0;

export const at = (userId: number, storeId = demoStores.utrecht) => ({ userId, storeId });
export const firstPage = {
  StoreId: 0,
  FeedViewTypeId: FeedViewType.storeFeed,
  MaximumUpdatedOn: nullDateTime,
};
/**
 * Keeps the order of the feed's first page, so `[0]` is the post on top.
 */
export const titles = async (
  userId: number,
  FeedViewTypeId = FeedViewType.storeFeed,
  storeId = demoStores.utrecht,
) => {
  const { SessionUserPostsStrList } = await feedPage(at(userId, storeId), { ...firstPage, FeedViewTypeId });
  return SessionUserPostsStrList.map(({ Post_Title }) => Post_Title);
};
/**
 * Gives rows such as ['feed_PostCreate', '12', '3', 'Title'], with '' as the last part when the
 * push is silent.
 */
export const feedPushes = ({ pushes }: Phone) =>
  pushes.map(({ IsSilent, Text, ExtraData }) => {
    const data = Object.fromEntries(ExtraData.map(({ Key, Value }) => [Key, Value]));
    const kind = PushNotificationType.memberOf(Number(data.PushNotificationTypeId));
    return [kind, data.Attribute1, data.Attribute2, IsSilent ? '' : Text];
  });
