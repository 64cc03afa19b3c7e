// In which stores a post is. Store posts show there at once; an ICT post waits until the store has handled it.
import type { PostSharingRequestStrRec, PostSharingStrRec } from '#app/feed/Feed_MCS/records';
import { Post_GetStoresLevelSharingForUserInSession } from '#app/feed/Feed_MCS/serverActions';
import {
  type PostSharingStoreStatusStrRec,
  PostSharingStoreStatusStrRec as storeStatus,
} from '#app/feed/Feed_MCS/shownRecords';
import {
  PostSharingOption,
  PostSharingRequestTypeId,
  PostSharingStatus,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import { Post_GetStoresLevelSharingForUserInSession as askedByPushes } from '#app/home/Velaro/serverActions';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { laterOf } from '#app/platform';
import { Conversation } from '../chat/tables';
import { Refusal, serve, signedIn } from '../core/actions';
import { joined, type Within } from '../core/database';
import { type Actor, momentOf, mustManage } from '../users/actor';
import { Store } from '../users/tables';
import { tellAbout } from './pushes';
import { audienceOf, findPost, postFor, readerOf, storesOfPost, storesShowing } from './readers';
import { type Post, PostStore } from './tables';

const { waitingToBePosted, posted, markedAsRead, deleted } = PostSharingStatus;

/** The stores that a post goes to, as its type tells. */
export async function storesFor(
  { PostTypeId, StoreId }: Pick<Post, 'PostTypeId' | 'StoreId'>,
  audience: PostSharingStrRec[],
  requests: PostSharingRequestStrRec[],
): Promise<number[]> {
  if (PostTypeId === PostType.storeInternal) return storesNamedBy(audience, StoreId);
  const all = (await Store.rows()).map(({ Id }) => Id);
  const { storeSelection, allStores } = PostSharingRequestTypeId;
  const types = requests.map((request) => request.PostSharingRequestTypeId);
  // without a choice it goes everywhere: that is how the choice begins
  const isForAll = types.includes(allStores) || !types.includes(storeSelection);
  if (PostTypeId !== PostType.iCTCommunication || isForAll) return all;
  const chosen = requests.flatMap(({ EntityIds }) => EntityIds.split(',').map(Number));
  return all.filter((id) => chosen.includes(id));
}

/** Those of a store post: its stores, and the stores of its channels. */
export async function storesNamedBy(audience: PostSharingStrRec[], home: number): Promise<number[]> {
  const named = (option: number) =>
    audience
      .filter((entry) => entry.PostSharingOptionId === option)
      .map((entry) => entry.PostSharingEntityId);
  const channels = await Conversation.rows((q) => q.where('Id', 'in', named(PostSharingOption.conversation)));
  const stores = [...named(PostSharingOption.store), ...channels.map(({ StoreId }) => StoreId)];
  return stores.length ? [...new Set(stores)] : [home];
}

/** Adds the stores that are new to a post and takes it out of those that it no longer goes to. */
export async function putInStores(actor: Actor, post: Post, storeIds: number[], within: Within) {
  const UpdatedOn = momentOf(actor);
  const by = { UpdatedBy: actor.userId, UpdatedOn };
  const known = await PostStore.rows((q) => q.where('PostId', '=', post.Id), within);
  const present = known.filter((row) => row.PostSharingStatusId !== deleted).map(({ StoreId }) => StoreId);
  const isWaiting = post.PostTypeId === PostType.iCTCommunication;
  const row = {
    PostId: post.Id,
    PostSharingStatusId: isWaiting ? waitingToBePosted : posted,
    OrderDateTime: laterOf(post.VisibleFrom, UpdatedOn),
    IsToBeAnnounced: post.IsAnnounced,
    ...by,
  };
  const added = storeIds.filter((id) => !present.includes(id));
  await PostStore.createOrUpdateAll(
    added.map((StoreId) => ({ ...row, StoreId })),
    within,
  );
  for (const StoreId of present.filter((id) => !storeIds.includes(id)))
    await PostStore.update({ PostSharingStatusId: deleted, ...by }, { PostId: post.Id, StoreId }, within);
}

/** A store puts a waiting post on its feed, or has read it and leaves it there. */
export async function handleForStore(
  actor: Actor,
  { PostId, StoreId, status }: { PostId: number; StoreId: number; status: number },
) {
  if (![posted, markedAsRead].includes(status)) throw new Refusal('Dit kun je niet kiezen.');
  await mustManage(actor.userId, StoreId);
  const post = await postFor(actor.userId, PostId);
  const row = await PostStore.first((q) => q.where('PostId', '=', PostId).where('StoreId', '=', StoreId));
  if (post.PostTypeId !== PostType.iCTCommunication || !row || row.PostSharingStatusId === deleted)
    throw new Refusal('Dit bericht wacht niet op deze winkel.');
  if (row.PostSharingStatusId === status) return;
  if (row.PostSharingStatusId === posted) throw new Refusal('Dit bericht is al geplaatst.');
  const UpdatedOn = momentOf(actor);
  const place = status === posted ? { OrderDateTime: UpdatedOn } : {};
  const change = { PostSharingStatusId: status, UpdatedBy: actor.userId, UpdatedOn, ...place };
  const before = { PostId, StoreId, PostSharingStatusId: row.PostSharingStatusId };
  if (!(await PostStore.update(change, before))) throw new Refusal('Dit bericht is intussen behandeld.');
  await tellAbout('feed_PostCreate', post, undefined, [StoreId]);
}

/** Every store that a post was sent to, with what it did. */
export async function storeStatusesOf(
  userId: number,
  PostId: number,
): Promise<PostSharingStoreStatusStrRec[]> {
  if (!(await findPost(userId, PostId))) return [];
  const rows = await joined({ PostStore, Store }, (db) =>
    db
      .selectFrom('PostStore')
      .innerJoin('Store', 'Store.Id', 'PostStore.StoreId')
      .where('PostStore.PostId', '=', PostId),
  );
  rows.sort(byName((row) => row.Store.Name));
  return rows.map(({ Store: { Id: StoreId, Name: StoreName, ExternalId, City }, PostStore: here }) =>
    storeStatus({ StoreName, ExternalId, City, StoreId, PostSharingStatusId: here.PostSharingStatusId }),
  );
}

/** Those of the user's stores to which a post went as a whole, not only to a channel there. */
export async function wholeStoresOf(userId: number, PostId: number): Promise<number[]> {
  const post = await findPost(userId, PostId);
  if (!post) return [];
  const stores = await storesOfPost(PostId);
  const entries = (await audienceOf([PostId])).filter(
    (entry) => entry.PostSharingOptionId === PostSharingOption.store,
  );
  const named = entries.map((entry) => entry.PostSharingEntityId);
  const { places } = await readerOf(userId);
  return stores
    .map(({ StoreId }) => StoreId)
    .filter((id) => places.some(({ StoreId }) => StoreId === id))
    .filter((id) => post.PostTypeId !== PostType.storeInternal || named.includes(id));
}

serve(Post_GetStoresLevelSharingForUserInSession, signedIn, async ({ PostId }, { userId }) => ({
  StoreIdList: await wholeStoresOf(userId, PostId),
}));

// a tapped notification must also find the store of a channel's post
serve(askedByPushes, signedIn, async ({ PostId }, { userId }) => {
  const post = await findPost(userId, PostId);
  return { StoreIdList: post ? await storesShowing(userId, post) : [] };
});
