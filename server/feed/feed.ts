// The feed of a store as a user reads it, page by page.
import type { ExpressionBuilder } from 'kysely';
import { FeedViewType, PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import { type DateTime, isNullDateTime, now, nullDateTime } from '#app/platform';
import type { Caller } from '../core/actions';
import { joined } from '../core/database';
import { storeFor } from '../users/stores';
import { type Place, showPosts } from './details';
import { audienceOf, isShownNow, maySee, type Reader, readerOf } from './readers';
import { Post, PostStore } from './tables';

const { waitingToBePosted, posted, deleted } = PostSharingStatus;

const isOver = (eb: ExpressionBuilder<{ Post: Post }, 'Post'>) =>
  eb.and([eb('Post.VisibleTo', '!=', nullDateTime), eb('Post.VisibleTo', '<=', now())]);

const batch = 50;

/** What a store has in one of its views, from a place in it on. */
const inStore = (StoreId: number, view: number, before: DateTime, skipped: number) =>
  joined({ Post, PostStore }, (db) =>
    db
      .selectFrom('PostStore')
      .innerJoin('Post', 'Post.Id', 'PostStore.PostId')
      .where('PostStore.StoreId', '=', StoreId)
      .where('PostStore.OrderDateTime', '<', before)
      .where((eb) =>
        view === FeedViewType.storeFeed
          ? eb('PostStore.PostSharingStatusId', '=', posted)
          : eb.and([
              eb('PostStore.PostSharingStatusId', '!=', deleted),
              eb('Post.PostTypeId', '!=', PostType.storeInternal),
            ]),
      )
      .where((eb) => eb.not(isOver(eb)))
      .orderBy('PostStore.OrderDateTime', 'desc')
      .orderBy('PostStore.PostId', 'desc')
      .limit(batch)
      .offset(skipped),
  );

/** What went to stores, wherever; for those who write it. */
const inAnyStore = (StoreId: number, before: DateTime, skipped: number) =>
  joined({ Post, PostStore }, (db) =>
    db
      .selectFrom('Post')
      .leftJoin('PostStore', (join) =>
        join.onRef('PostStore.PostId', '=', 'Post.Id').on('PostStore.StoreId', '=', StoreId),
      )
      .where('Post.PostTypeId', '!=', PostType.storeInternal)
      .where('Post.IsDraft', '=', false)
      .where('Post.VisibleFrom', '<', before)
      .where((eb) => eb.not(isOver(eb)))
      .orderBy('Post.VisibleFrom', 'desc')
      .orderBy('Post.Id', 'desc')
      .limit(batch)
      .offset(skipped),
  );

/** The posts of a view that the reader may see, newest first. */
async function* postsFor(
  reader: Reader,
  StoreId: number,
  view: number,
  last: DateTime,
): AsyncGenerator<Place> {
  const isForAll = reader.isICT && view === FeedViewType.communicationFeed;
  const before = isNullDateTime(last) ? '9999' : last;
  for (let skipped = 0; ; skipped += batch) {
    const rows = await (isForAll
      ? inAnyStore(StoreId, before, skipped)
      : inStore(StoreId, view, before, skipped));
    const entries = await audienceOf(rows.map((row) => row.Post.Id));
    for (const { Post: post, PostStore: here } of rows) {
      const audience = entries.filter(({ PostId }) => PostId === post.Id);
      const order = isForAll ? post.VisibleFrom : here.OrderDateTime;
      if (maySee(reader, post, audience, [here])) yield { post, here, audience, order };
    }
    if (rows.length < batch) return;
  }
}

interface Request {
  StoreId: number;
  FeedViewTypeId: number;
  /** The order date-time of the last post that the phone has; the null date asks for the newest. */
  MaximumUpdatedOn: DateTime;
  /** The usual page without it, and never a very long one. */
  AmountPosts?: number;
}

export async function feedPage(
  caller: Pick<Caller, 'userId' | 'storeId'>,
  { StoreId: wanted, FeedViewTypeId, MaximumUpdatedOn, AmountPosts = 0 }: Request,
) {
  const size = AmountPosts > 0 ? Math.min(AmountPosts, 50) : 10;
  const StoreId = await storeFor(caller, wanted);
  const reader = await readerOf(caller.userId);
  const page: Place[] = [];
  let MoreOnServer = false;
  for await (const place of postsFor(reader, StoreId, FeedViewTypeId, MaximumUpdatedOn)) {
    // the next page begins behind a date-time: posts that share it stay together
    MoreOnServer = page.length >= size && place.order !== page[page.length - 1].order;
    if (MoreOnServer) break;
    page.push(place);
  }
  return { SessionUserPostsStrList: await showPosts(caller.userId, page), MoreOnServer };
}

/** How many ICT posts the store has not handled yet, of those that the user sees. */
export async function countWaitingPosts(caller: Pick<Caller, 'userId' | 'storeId'>, wanted: number) {
  const StoreId = await storeFor(caller, wanted);
  const reader = await readerOf(caller.userId);
  const rows = await joined({ Post, PostStore }, (db) =>
    db
      .selectFrom('PostStore')
      .innerJoin('Post', 'Post.Id', 'PostStore.PostId')
      .where('PostStore.StoreId', '=', StoreId)
      .where('PostStore.PostSharingStatusId', '=', waitingToBePosted),
  );
  const audience = await audienceOf(rows.map((row) => row.Post.Id));
  return rows.filter(
    (row) =>
      isShownNow(row.Post) &&
      maySee(
        reader,
        row.Post,
        audience.filter(({ PostId }) => PostId === row.Post.Id),
        [row.PostStore],
      ),
  ).length;
}
