/*
 * Draws a post as a card in the feed and lets a store's manager place it or mark it as read. The
 * content that came with the post is shown first, then the server's answer, which is kept in a map
 * outside the component under the post object. A card mounted again for that same object finds it
 * there and makes no call. Decisions run through `handleAs`, which tells the host whether the
 * server accepted them. The drawing itself is left to `PostDrawing`, which gets the head and the
 * controls as slots.
 */
import { defineComponent } from 'vue';
import { PostContentRec, PostStr_ForSessionUserRec } from '#app/feed/Feed_MCS/shownRecords';
import { PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import { mustBeAccepted, tellFailure, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isAhead } from '#app/platform/blocks/day';
import { Icon } from '#app/platform/blocks/Icon';
import { readAgain } from '#app/platform/blocks/readAgain';
import { CheckIfCurrentUserIs_KOVAICTCommunication, managesStore } from '../roles';
import { Format_PostDateTime } from '../texts';
import { canPlace, optionsFor } from './options';
import { PostDrawing } from './PostDrawing';
import { PostHead } from './PostHead';
import { ofCard, PostSharing_StatusUpdate_All } from './serverActions';
import { twinOf, twinProps, useContent } from './twins';

const { waitingToBePosted, posted, markedAsRead } = PostSharingStatus;
/**
 * Keyed by status id, so that `status` can look up the icon with the id of the row it found.
 */
const statusIcons = {
  [waitingToBePosted]: 'hourglass_top',
  [posted]: 'check_circle',
  [markedAsRead]: 'done_all',
};

/** What the server said hangs on a post, for as long as the feed holds it: a card that comes back need not ask. */
const answered = new WeakMap<PostStr_ForSessionUserRec, PostContentRec>();

/** One post in the feed. */
export const WB_PostFeedItem = defineComponent({
  name: 'WB_PostFeedItem',
  props: {
    ...twinProps,
    ...inputs({ SessionUserPostsStr: PostStr_ForSessionUserRec, StoreId_InSession: longInteger }),
    PostApprovedOrMarkedAsRead: event(),
    GoToStoresList: event(),
  },
  setup(props) {
    // The hooks use `GetFilesAndImages`, which is declared further down. That works because the
    // arrow reads it only when it is called, after setup has passed that declaration.
    const { own, raise, alive } = useBlock(props, {
      OnInitialize: (): unknown =>
        answered.has(props.SessionUserPostsStr) || GetFilesAndImages.refresh().catch(unlessUnreachable),
      OnParametersChanged,
    });
    // A function, so that each call takes the id of the post that the card holds at that moment.
    const asked = () => ({ PostId: own.SessionUserPostsStr.Post_Id });
    const { GetFilesAndImages, content } = useContent(
      () => answered.get(props.SessionUserPostsStr) ?? own.SessionUserPostsStr.Post_Content,
      async () => {
        // Taken before the await: if the card gets another post meanwhile, the answer is still
        // filed under the post it was asked for.
        const post = props.SessionUserPostsStr;
        const content = PostContentRec(await ofCard.GetFilesAndImages(asked()));
        // The key is the object, not `Post_Id`. A renewed object for the same post has no entry,
        // so its content is asked for again.
        answered.set(post, content);
        return content;
      },
    );
    const GetPostLikesByPostId = useSource(
      ofCard.GetPostLikesByPostId.outputs(),
      () => ofCard.GetPostLikesByPostId(asked()),
      {
        onDemand: true,
        // The count is put on the post that also goes to the drawing. An empty list counts as 0.
        after() {
          own.SessionUserPostsStr.Post_NumberOfLikes = GetPostLikesByPostId.data.List[0]?.Count ?? 0;
        },
      },
    );

    async function OnParametersChanged() {
      // a network that is back changes nothing about what has come
      if (!own.IsOnline || answered.has(props.SessionUserPostsStr)) return;
      try {
        // The two calls run one after the other; when the content fails, the likes are not asked
        // for and the failure is told once.
        await GetFilesAndImages.refresh();
        await GetPostLikesByPostId.refresh();
      } catch (error) {
        await tellFailure('WB_PostFeedItem.OnParametersChanged', error);
      }
    }
    const Handler_LikeDetailClicked = () =>
      raise(
        props.GoToLikeDetail,
        props.SessionUserPostsStr.Post_Id,
        props.SessionUserPostsStr.Post_NumberOfLikes,
      );

    // Sends the new status for this store. `PostApprovedOrMarkedAsRead` is raised only when the
    // server accepted; on a refusal `mustBeAccepted` throws before that line is reached.
    async function handleAs(PostSharingStatusId_New: number) {
      const answer = await PostSharing_StatusUpdate_All({
        ...asked(),
        StoreId: own.StoreId_InSession,
        PostSharingStatusId_New,
      });
      if (!alive()) readAgain(); // a card that was scrolled away tells its list nothing
      // Has to come before `mustBeAccepted`, whose exception would otherwise keep the host from
      // hearing which post was refused.
      if (!answer.Result) await raise(props.Refused, own.SessionUserPostsStr.Post_Id);
      mustBeAccepted(answer, 'Feed_MCW.PostApprovalException');
      await raise(props.PostApprovedOrMarkedAsRead);
    }
    const OnClick_PostMessage = () => handleAs(posted);
    const OnClick_MarkAsRead = () => handleAs(markedAsRead);

    const strip = (look: string, icon: string, text: string) => (
      <p class={['post-status', look]}>
        <Icon name={icon} size={18} />
        {text}
      </p>
    );
    // A post that is not yet visible shows its date to whoever sees the card, and that takes the
    // place of the sharing status. Otherwise the status shows only to those who manage a store,
    // and nothing is drawn when its id has no row.
    function status({ Post_VisibleFrom, PostSharingStatusId }: PostStr_ForSessionUserRec) {
      if (isAhead(Post_VisibleFrom))
        return strip(
          'post-status-later',
          'schedule',
          `Zichtbaar vanaf ${Format_PostDateTime(Post_VisibleFrom).toLowerCase()}`,
        );
      const row = managesStore() && PostSharingStatus.row(PostSharingStatusId);
      return row && strip(row.CSSClass, statusIcons[row.Id], row.Label);
    }
    // `canPlace` lets only waiting and read posts get here. A waiting one offers both buttons, a
    // read one only "Plaatsen".
    const decision = ({ PostSharingStatusId }: PostStr_ForSessionUserRec) => (
      <div class="buttons post-decision">
        {PostSharingStatusId === waitingToBePosted && (
          <Button kind="secondary" disabled={!own.IsOnline} onClick={OnClick_MarkAsRead}>
            {() => 'Gelezen'}
          </Button>
        )}
        <Button disabled={!own.IsOnline} onClick={OnClick_PostMessage}>
          {() => 'Plaatsen'}
        </Button>
      </div>
    );
    // Only 1 takes the singular: 1 winkel, but 0 winkels and 2 winkels.
    const stores = (post: PostStr_ForSessionUserRec) => (
      <button type="button" class="post-stores number" onClick={() => raise(props.GoToStoresList)}>
        <Icon name="storefront" size={20} />
        <span>
          {post.NumberOfStoresSelection} {post.NumberOfStoresSelection === 1 ? 'winkel' : 'winkels'} ·{' '}
          {post.NumberOfTimesPosted} geplaatst · {post.NumberOfTimesMarkedAsRead} gelezen
        </span>
        <Icon name="chevron_right" size={20} />
      </button>
    );

    return () => {
      const post = own.SessionUserPostsStr;
      // Without a network the options disappear altogether, because the head then gets no handler;
      // the decision buttons stay and are merely disabled.
      const hasOptions = own.IsOnline && optionsFor(post) !== 0;
      const showsStores =
        post.PostTypeId === PostType.iCTCommunication && CheckIfCurrentUserIs_KOVAICTCommunication();
      return (
        <PostDrawing
          {...twinOf(props)}
          Post={post}
          Content={content.value}
          StoreId={own.StoreId_InSession}
          likeActions={ofCard}
          GoToLikeDetail={Handler_LikeDetailClicked}
        >
          {{
            head: () => (
              <>
                {status(post)}
                <PostHead
                  Post={post}
                  Date={post.Post_OrderDateTime}
                  Click={own.IsPostDetail ? undefined : props.GoToDetail}
                  ClickPostOptions={hasOptions ? props.ClickPostOptions : undefined}
                />
              </>
            ),
            controls: () => (
              <>
                {canPlace(post) && decision(post)}
                {showsStores && stores(post)}
              </>
            ),
          }}
        </PostDrawing>
      );
    };
  },
});
