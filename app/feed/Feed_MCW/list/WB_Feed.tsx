/*
 * Shows a store's news in one of two views and keeps it up to date while it is read. The posts
 * live in `useFeed`; this block decides when to fetch the newest, the older or those around one
 * post, and `NearCards` draws what `shown` holds. A push about a new post does not put it in the
 * list: its id goes into `announced`, and a button offers it until the reader asks for it. Pushes
 * about likes and comments only update counts. Most fetches pass their failure to
 * `unlessUnreachable`, and `end` shows below the cards what is still lacking.
 */
import { computed, defineComponent, reactive, ref, watch } from 'vue';
import type { PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import { showGenericError, tellFailure, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { JS_NavigatedFromHistory } from '#app/libraries/DOvuri_Lib/navigation';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_LoadMore } from '#app/libraries/DOvuri_Pat/WB_LoadMore';
import { Segments } from '#app/look/Segments';
import { EmptyState } from '#app/look/SourceView';
import { boolean, CommunicationFailure, integer, longInteger, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { useReadAgain } from '#app/platform/blocks/readAgain';
import { isOnline } from '#app/platform/phone/network';
import { showError, showSuccess } from '#app/platform/screens/messages';
import { WB_PostFeedItem } from '../post/WB_PostFeedItem';
import { managesStore } from '../roles';
import './list.css';
import { changePost } from './memory';
import { NearCards } from './NearCards';
import * as server from './serverActions';
import { useFeed } from './useFeed';
import { usePostOptions } from './usePostOptions';
import { WB_Feed_LoadMoreMessages } from './WB_Feed_LoadMoreMessages';

/**
 * What a host can call on the mounted feed; `expose` in `setup` hands out just this.
 */
export interface FeedCommands {
  processFirebaseNotification(PushNotificationTypeId: number, PostId: number): Promise<void>;
}

const { feed_PostCreate, feed_PostLike, feedPostComment_Create, feedPostComment_Delete } =
  PushNotificationType;

/** The news of a store in one of its two views, page by page. */
export const WB_Feed = defineComponent({
  name: 'WB_Feed',
  props: {
    ...inputs({
      IsOnline: boolean,
      StoreId: longInteger,
      FeedViewTypeId: integer,
      ApplicationId: text,
      DesktopApplicationId: text,
    }),
    FeedViewTypeChanged: event<[FeedViewTypeId: number]>(),
    GoToDetail: event<[PostId: number]>(),
    GoToLikeDetail: event<[PostId: number, TotalLikesCount: number]>(),
    GoToStoresList: event<[PostId: number, PostTypeId: number, sent: number, posted: number, read: number]>(),
    EditPost: event<[PostId: number]>(),
    FileLoading: event(),
    FileLoadFinished: event(),
  },
  setup(props, { expose }) {
    const { own, raise } = useBlock(props, { OnInitialize });
    const root = ref<HTMLElement>();
    // A getter, so that the store and view are those of the moment `useFeed` asks, not those of
    // the setup.
    const feed = useFeed(() => ({ StoreId: own.StoreId, FeedViewTypeId: own.FeedViewTypeId }));
    const { shown, GetFeedsForUserInSession } = feed;
    const CountICTPostsWaiting = useSource(
      { Count: 0 },
      () => server.CountICTPostsWaiting({ StoreId: own.StoreId }),
      { onDemand: true, live: true },
    );
    const options = usePostOptions({ edit: (PostId) => raise(props.EditPost, PostId), remove: removePost });
    /** The posts of which a push has told. */
    const announced = reactive(new Set<number>());
    // One announced post that the feed does not hold is enough. With 5 and 7 announced and only 5
    // held, the offer stands for 7; when 7 has come by whatever fetch, it goes.
    const ShowLoadMorePosts = computed(() => [...announced].some((PostId) => !feed.holds(PostId)));
    expose({ processFirebaseNotification: Handler_ProcessNotification } satisfies FeedCommands);
    useReadAgain(fetchAgain, GetFeedsForUserInSession);

    async function OnInitialize() {
      feed.open(JS_NavigatedFromHistory());
      // Both reads run side by side, and a failure of one does not stop the other.
      await Promise.all([feed.fetchNewest(), CountICTPostsWaiting.refresh()]).catch(unlessUnreachable);
    }
    /** What is new, unless it is offered, and what was changed or deleted among the posts before the reader. */
    async function fetchAgain() {
      const { fresh, posts } = shown.value;
      fresh.clear();
      // While the offer stands, `fetchFirst` is used and the button stays. An empty list has no
      // reader whose place could be disturbed, so it takes the newest at once.
      const isOffered = ShowLoadMorePosts.value && posts.length > 0;
      await (isOffered ? feed.fetchFirst() : feed.fetchNewest());
    }

    // An id asks for the posts around it, 0 asks for the older ones, and undefined asks for
    // nothing; hence the strict comparison with 0.
    watch(feed.wanted, (PostId) => {
      if (PostId) return feed.fetchAround(PostId).catch(unlessUnreachable);
      if (PostId === 0) return Handler_OnScrollEnding();
    });
    const Handler_OnScrollEnding = () =>
      feed
        .fetchOlder()
        .catch((error) =>
          isOnline() ? tellFailure('WB_Feed.Handler_OnScrollEnding', error) : unlessUnreachable(error),
        );

    async function Handler_LoadMoreMessages() {
      if (!own.IsOnline) return;
      // A copy from before the fetch. If 5 was offered and a push announces 7 meanwhile, only 5 is
      // struck off afterwards and 7 is still offered.
      const offered = [...announced];
      await feed.fetchNewest();
      // also what turned out not to be there; the offer stands until then
      for (const PostId of offered) announced.delete(PostId);
    }
    /** Who asks without a network is told why nothing comes. */
    function OnClick_Retry() {
      // `Handler_LoadMoreMessages` would return without a word here.
      if (!own.IsOnline) throw new CommunicationFailure('no connection');
      return Handler_LoadMoreMessages();
    }
    function OnClick_NewPosts() {
      // Scrolling comes first: away from the top `holdPlace` keeps the card being read where it
      // is, and the new posts would arrive out of sight above it.
      root.value?.closest('.content')?.scrollTo({ top: 0 });
      return Handler_LoadMoreMessages();
    }
    async function OnChange_FeedViewType(FeedViewTypeId: number) {
      // Has to be set before `open` and `fetchNewest`, since the feed learns the view through the
      // getter on `own`.
      own.FeedViewTypeId = FeedViewTypeId;
      announced.clear();
      feed.open(false);
      try {
        if (isOnline()) await feed.fetchNewest().catch(unlessUnreachable);
      } finally {
        // In the `finally`, so the host hears of the new view also when the fetch throws.
        await raise(props.FeedViewTypeChanged, own.FeedViewTypeId);
      }
    }
    async function Handler_PostApprovedOrMarkedAsRead() {
      feed.clear();
      // it is done: what does not come now says so in its own place, and comes later
      await Promise.all([feed.fetchNewest(), CountICTPostsWaiting.refresh()]).catch(unlessUnreachable);
    }

    // A new post ends at the second test, as its type is not among the three that change counts.
    // Types not named here do nothing.
    async function Handler_ProcessNotification(PushNotificationTypeId: number, PostId: number) {
      if (PushNotificationTypeId === feed_PostCreate) await offerPost(PostId);
      if (![feed_PostLike, feedPostComment_Create, feedPostComment_Delete].includes(PushNotificationTypeId))
        return;
      await feed
        .updateCounts(PostId, server.GetTotalLikesCountByPostIdForFirebaseNotification)
        .catch(unlessUnreachable);
    }
    // A post already in the list is read again; another is announced only if `mayHave` says that
    // it can belong here.
    async function offerPost(PostId: number) {
      if (managesStore()) await CountICTPostsWaiting.refresh().catch(unlessUnreachable);
      // a colleague has placed it
      if (feed.holds(PostId)) await lookAgain(PostId);
      else if (await feed.mayHave(PostId)) announced.add(PostId);
    }
    // Serves a push, a refused action and a failed delete alike. When the post cannot be reached,
    // what was shown stays.
    async function lookAgain(PostId: number) {
      try {
        await feed.fetchAround(PostId);
        // one that was placed just now has gone to the top
        if (!feed.holds(PostId)) await feed.fetchNewest();
      } catch (error) {
        unlessUnreachable(error);
      }
    }
    const Handler_PostLiked = (PostId: number) =>
      feed.updateCounts(PostId, server.GetTotalLikesCountByPostId).catch(unlessUnreachable);
    async function Handler_FileErrorOpening() {
      await showGenericError();
      await raise(props.FileLoadFinished);
    }

    async function removePost(PostId: number) {
      const { ApplicationId, DesktopApplicationId } = own;
      const { Success, ErrorMessage } = await server.Post_Remove({
        PostId,
        ApplicationId,
        DesktopApplicationId,
      });
      // The post is read again, because a refusal can mean that it is no longer as the list shows
      // it.
      if (!Success) {
        showError(ErrorMessage);
        return lookAgain(PostId);
      }
      // An id that is announced but no longer held would bring up the offer for a deleted post.
      announced.delete(PostId);
      changePost(PostId, () => undefined);
      showSuccess('Het bericht is verwijderd.');
    }

    // Made once in `setup`, so `NearCards` gets the same `draw` each time. A new function at every
    // render would count as a changed prop and draw all the near cards again.
    const card = (post: PostStr_ForSessionUserRec) => (
      <WB_PostFeedItem
        SessionUserPostsStr={post}
        IsOnline={own.IsOnline}
        StoreId_InSession={own.StoreId}
        ApplicationId={own.ApplicationId}
        DesktopApplicationId={own.DesktopApplicationId}
        GoToDetail={() => raise(props.GoToDetail, post.Post_Id)}
        GoToLikeDetail={props.GoToLikeDetail}
        GoToStoresList={() =>
          raise(
            props.GoToStoresList,
            post.Post_Id,
            post.PostTypeId,
            post.NumberOfStoresSelection,
            post.NumberOfTimesPosted,
            post.NumberOfTimesMarkedAsRead,
          )
        }
        ClickPostOptions={() => options.open(post)}
        PostApprovedOrMarkedAsRead={Handler_PostApprovedOrMarkedAsRead}
        PostLiked={Handler_PostLiked}
        Refused={lookAgain}
        FileLoading={props.FileLoading}
        FileLoadFinished={props.FileLoadFinished}
        FileErrorOpening={Handler_FileErrorOpening}
      />
    );
    const views = () =>
      FeedViewType.rows.map(({ Id, Label }) => {
        // Only the communication view of someone who manages the store carries the count of
        // waiting posts; otherwise it is 0.
        const isCounted = Id === FeedViewType.communicationFeed && managesStore();
        return { Id, Label, Count: isCounted ? CountICTPostsWaiting.data.Count : 0 };
      });
    function end() {
      const { isLoading, error } = GetFeedsForUserInSession;
      const { posts, MoreOnServer, isKnown } = shown.value;
      const isEmpty = posts.length === 0;
      // An empty list lacks something until it is known to be empty; a filled one as long as the
      // server has more.
      const lacks = isEmpty ? !isKnown : MoreOnServer;
      // Loading is tested before the error, so a retry shows the loader. With posts in the list
      // and more on the server, only an error brings the retry row; an empty list that is not
      // known gets it without one. Empty and known gives the empty text, and a complete list gives
      // nothing.
      if (lacks && isLoading && feed.isAtEnd()) return <WB_LoaderPageOverlay />;
      if (lacks && (isEmpty || error)) return <WB_Feed_LoadMoreMessages LoadMore={OnClick_Retry} />;
      return isEmpty && <EmptyState title="Nog niets te zien" text="Er zijn nog geen nieuwtjes" />;
    }

    return () => {
      // A new `place.key` makes Vue unmount the old `NearCards`, which stores its scroll position,
      // and mount one that opens at the new place.
      const { posts, place } = shown.value;
      return (
        <div ref={root} class="feed">
          <Segments options={views()} chosen={own.FeedViewTypeId} onChoose={OnChange_FeedViewType} />
          <div class="feed-offer" role="status">
            {ShowLoadMorePosts.value && own.IsOnline && (
              <WB_LoadMore Text="Nieuwe berichten" LoadMore={OnClick_NewPosts} />
            )}
          </div>
          {posts.length > 0 && <NearCards key={place.key} posts={posts} place={place} draw={card} />}
          <div key={posts.length} class={['feed-end', posts.length === 0 && 'alone']}>
            {end()}
          </div>
          {options.sheet()}
        </div>
      );
    };
  },
});
