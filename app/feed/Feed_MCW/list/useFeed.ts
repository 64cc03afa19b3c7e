// The posts of the feed: what is fetched, and what each answer does to the list.
import { shallowReactive } from 'vue';
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { type DateTime, nullDateTime } from '#app/platform';
import { plain, useSource } from '#app/platform/blocks/blocks';
import { inTurn } from '#app/platform/turns';
import { newPlace, rememberedFeeds, rememberFeed, type ShownFeed } from './memory';
import { withPage } from './pages';
import * as server from './serverActions';

type View = Pick<ShownFeed, 'StoreId' | 'FeedViewTypeId'>;

export function useFeed(view: () => View) {
  const empty = (): ShownFeed => ({ ...view(), posts: [], MoreOnServer: false, place: newPlace() });
  const shown = shallowReactive(empty());
  /** The null date asks for the newest page. */
  let MaximumUpdatedOn: DateTime = nullDateTime;

  async function fetchPage() {
    // a list that is cleared gets a new place, by which an answer for the former one is known
    const asked = { cursor: MaximumUpdatedOn, place: shown.place };
    return { ...asked, ...(await server.GetFeedsForUserInSession({ ...view(), MaximumUpdatedOn })) };
  }
  const GetFeedsForUserInSession = useSource<Partial<Awaited<ReturnType<typeof fetchPage>>>>({}, fetchPage, {
    after: OnAfterFetch_GetFeedsForUserInSession,
    onDemand: true,
  });
  function OnAfterFetch_GetFeedsForUserInSession() {
    const {
      cursor = nullDateTime,
      place,
      SessionUserPostsStrList: posts = [],
      MoreOnServer = false,
    } = plain(GetFeedsForUserInSession.data);
    if (place !== shown.place) return;
    Object.assign(shown, withPage(shown, cursor, { posts, MoreOnServer }));
    rememberFeed(shown);
  }

  function fetchFrom(cursor: DateTime) {
    MaximumUpdatedOn = cursor;
    return GetFeedsForUserInSession.refresh();
  }
  function change(PostId: number, changed: (post: PostStr_ForSessionUserRec) => PostStr_ForSessionUserRec[]) {
    shown.posts = shown.posts.flatMap((post) => (post.Post_Id === PostId ? changed(post) : post));
    rememberFeed(shown);
  }
  const holds = (PostId: number) => shown.posts.some(({ Post_Id }) => Post_Id === PostId);

  return {
    shown,
    GetFeedsForUserInSession,
    holds,
    /** Whether the server has told what this list holds, be it nothing. */
    isKnown: () => plain(GetFeedsForUserInSession.data).place === shown.place,
    fetchNewest: () => fetchFrom(nullDateTime),
    fetchOlder: () => fetchFrom(shown.posts.at(-1)?.Post_OrderDateTime ?? MaximumUpdatedOn),
    /** Brings a post up to date, and its neighbours with it; one that is gone leaves the list. */
    fetchAround(PostId: number) {
      const order = shown.posts.find(({ Post_Id }) => Post_Id === PostId)?.Post_OrderDateTime ?? '';
      const newer = shown.posts.filter(({ Post_OrderDateTime }) => Post_OrderDateTime > order);
      return fetchFrom(newer.at(-1)?.Post_OrderDateTime ?? nullDateTime);
    },
    /** Whether this view has a post among its newest; without an answer it may have. */
    async mayHave(PostId: number): Promise<boolean> {
      const { place } = shown;
      const newest = await server
        .GetFeedsForUserInSession({ ...view(), MaximumUpdatedOn: nullDateTime })
        .catch(unlessUnreachable);
      const isThere = newest?.SessionUserPostsStrList.some(({ Post_Id }) => Post_Id === PostId) ?? true;
      return isThere && place === shown.place;
    },
    clear() {
      MaximumUpdatedOn = nullDateTime;
      Object.assign(shown, empty());
    },
    /** Takes over the list that this view showed last; `inPlace` with where the reader was in it. */
    restore(inPlace: boolean) {
      const former = rememberedFeeds(shown.StoreId).find(
        ({ FeedViewTypeId }) => FeedViewTypeId === shown.FeedViewTypeId,
      );
      if (!former || shown.posts.length > 0) return;
      Object.assign(shown, former, { place: inPlace ? former.place : shown.place });
      rememberFeed(shown);
    },
    remove: (PostId: number) => change(PostId, () => []),
    /** One after the other, so that an older count never lands last. */
    updateCounts: (PostId: number, ask: typeof server.GetTotalLikesCountByPostId) =>
      inTurn(`counts of post ${PostId}`, async () => {
        if (!holds(PostId)) return;
        const counts = await ask({ PostId });
        if (!holds(PostId)) return;
        change(PostId, (post) => [
          {
            ...post,
            Post_NumberOfLikes: counts.NumberOfLikes,
            PostLike_IdOfUserInSession: counts.LikedByCurrentUser_PostLikeId,
            Post_NumberOfComments: counts.NumberOfComments,
          },
        ]);
      }),
  };
}
