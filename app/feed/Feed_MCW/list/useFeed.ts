// The posts of the feed: what is fetched, and what each answer does to the list.
import { computed } from 'vue';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { type DateTime, fromDate, nullDateTime, toDate } from '#app/platform';
import { plain, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { inTurn } from '#app/platform/turns';
import { changePost, emptyOut, feedOf, openFeed, type ShownFeed } from './memory';
import { withPage } from './pages';
import * as server from './serverActions';

export function useFeed(view: () => Pick<ShownFeed, 'StoreId' | 'FeedViewTypeId'>) {
  const shown = computed(() => feedOf(view().StoreId, view().FeedViewTypeId));
  /** The null date asks for the newest page. */
  let MaximumUpdatedOn: DateTime = nullDateTime;

  async function fetchPage() {
    const asked = { feed: shown.value, cursor: MaximumUpdatedOn };
    return { ...asked, ...(await server.GetFeedsForUserInSession({ ...view(), MaximumUpdatedOn })) };
  }
  const GetFeedsForUserInSession = useSource<Partial<Awaited<ReturnType<typeof fetchPage>>>>({}, fetchPage, {
    after: OnAfterFetch_GetFeedsForUserInSession,
    onDemand: true,
  });
  function OnAfterFetch_GetFeedsForUserInSession() {
    const {
      feed = shown.value,
      cursor = nullDateTime,
      SessionUserPostsStrList: posts = [],
      MoreOnServer = false,
    } = plain(GetFeedsForUserInSession.data);
    const { beyond, ...pages } = withPage(feed, cursor, { posts, MoreOnServer });
    Object.assign(feed, pages, { isKnown: true });
    for (const { Post_Id } of posts) feed.fresh.add(Post_Id);
    // whoever comes to them has what is missing fetched
    for (const { Post_Id } of beyond) feed.fresh.delete(Post_Id);
  }

  function fetchFrom(cursor: DateTime) {
    MaximumUpdatedOn = cursor;
    return GetFeedsForUserInSession.refresh();
  }
  const isAtEnd = () => {
    const last = shown.value.posts.at(-1);
    return !last || shown.value.place.near.has(last.Post_Id);
  };
  const holds = (PostId: number) => shown.value.posts.some(({ Post_Id }) => Post_Id === PostId);

  return {
    shown,
    GetFeedsForUserInSession,
    holds,
    isAtEnd,
    /** What the reader has before them and the phone lacks: a post that may have changed, or 0 for what comes next. */
    wanted(): number | undefined {
      const { isLoading, error } = GetFeedsForUserInSession;
      if (isLoading || error) return;
      const { posts, place, fresh, MoreOnServer } = shown.value;
      const old = posts.find(({ Post_Id }) => place.near.has(Post_Id) && !fresh.has(Post_Id));
      if (old && isOnline()) return old.Post_Id;
      if (MoreOnServer && isAtEnd()) return 0;
    },
    open: (isBack: boolean) => openFeed(shown.value, isBack),
    clear: () => emptyOut(shown.value),
    fetchNewest: () => fetchFrom(nullDateTime),
    fetchOlder: () => fetchFrom(shown.value.posts.at(-1)?.Post_OrderDateTime ?? MaximumUpdatedOn),
    /** Brings the first posts up to date, without what is newer. */
    fetchFirst() {
      const newest = toDate(shown.value.posts[0].Post_OrderDateTime).getTime();
      return fetchFrom(fromDate(new Date(newest + 1)));
    },
    /** Brings a post up to date, and its neighbours with it; one that is gone leaves the list. */
    fetchAround(PostId: number) {
      const { posts } = shown.value;
      const order = posts.find(({ Post_Id }) => Post_Id === PostId)?.Post_OrderDateTime ?? '';
      const newer = posts.filter(({ Post_OrderDateTime }) => Post_OrderDateTime > order);
      return fetchFrom(newer.at(-1)?.Post_OrderDateTime ?? nullDateTime);
    },
    /** Whether this view has a post among its newest; without an answer it may have. */
    async mayHave(PostId: number): Promise<boolean> {
      const asked = shown.value;
      const newest = await server
        .GetFeedsForUserInSession({ ...view(), MaximumUpdatedOn: nullDateTime })
        .catch(unlessUnreachable);
      const isThere = newest?.SessionUserPostsStrList.some(({ Post_Id }) => Post_Id === PostId) ?? true;
      return isThere && asked === shown.value;
    },
    /** One after the other, so that an older count never lands last. */
    updateCounts: (PostId: number, ask: typeof server.GetTotalLikesCountByPostId) =>
      inTurn(`counts of post ${PostId}`, async () => {
        if (!holds(PostId)) return;
        const counts = await ask({ PostId });
        changePost(PostId, (post) => ({
          ...post,
          Post_NumberOfLikes: counts.NumberOfLikes,
          PostLike_IdOfUserInSession: counts.LikedByCurrentUser_PostLikeId,
          Post_NumberOfComments: counts.NumberOfComments,
        }));
      }),
  };
}
