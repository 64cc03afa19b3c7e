/*
 * Reads the newest comments of a post, shows them from old to new and lets the user load earlier
 * ones or delete one. Each read asks for a number of newest comments, and what comes is then cut
 * so that the list keeps its first comment. The variables in setup carry that state from one read
 * to the next: how many to ask for, where the list begins and which comment was the newest. A
 * deletion is only reported to the parent; the list changes at the next read.
 */
import { defineComponent, nextTick, ref, watch } from 'vue';
import type { PostCommentStrRec } from '#app/feed/Feed_MCS/shownRecords';
import { isAccepted, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { identifierOf } from '#app/libraries/DOvuri_Lib/texts';
import { useConfirmed } from '#app/libraries/DOvuri_Pat/confirmed';
import { Message_Options } from '#app/libraries/DOvuri_Pat/Message_Options';
import { Message_v2 } from '#app/libraries/DOvuri_Pat/Message_v2';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_LoadMore } from '#app/libraries/DOvuri_Pat/WB_LoadMore';
import { SourceView } from '#app/look/SourceView';
import { boolean, integer, longInteger, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { useReadAgain } from '#app/platform/blocks/readAgain';
import { commentOn } from '../list/memory';
import { CONST_Integer } from '../staticLists';
import * as server from './serverActions';

const step = CONST_Integer.postDetail_Comments_MaxRecords;

/** The newest comments on a post, in the order of their writing. */
export const WB_Comments = defineComponent({
  name: 'WB_Comments',
  props: {
    ...inputs({
      PostId: longInteger,
      IsOnline: boolean,
      RefreshComments: integer,
      CanDeleteOtherPosts: boolean,
      StoreID: longInteger,
      ApplicationId: text,
      DesktopApplicationId: text,
    }),
    PostCommentDeleted: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const list = ref<HTMLElement>();
    const ShowLoadMore = ref(false);
    let MaxRecords = step;
    /** The list begins with this comment, whatever comes or goes behind it, until earlier ones are asked for. */
    let first = 0;
    // Kept here because the deletion runs only after the sheet has been answered.
    let PostCommentId_ToBeDeleted = 0;
    // Undefined until the first read, which is how the opening of the list is told from a later
    // arrival.
    let newestSeen: number | undefined;
    const GetPostComments = useSource(server.GetPostComments.outputs(), fetchComments, {
      after: OnAfterFetch_GetPostComments,
    });
    // Only the change of this number matters, not its value.
    watch(
      () => own.RefreshComments,
      () => fetchMore().catch(unlessUnreachable),
    );
    useReadAgain(fetchMore, GetPostComments);

    /** As many as it takes: however many have come, none on screen may go. */
    async function fetchComments() {
      // Say 41 to 50 are on screen, 20 are asked for and 25 new ones have come: the answer is 56
      // to 75, which misses 41. So 40 are asked for, and 36 to 75 reaches back far enough.
      for (;;) {
        const answer = await server.GetPostComments({ PostId: own.PostId, MaxRecords });
        const { PostComments } = answer;
        // Fewer than asked for means that there are no earlier ones. A full answer must begin at
        // or before the first comment on screen.
        const isWhole = PostComments.length < MaxRecords || PostComments[0].PostCommentId <= first;
        if (isWhole || first === 0) return answer;
        MaxRecords *= 2;
      }
    }
    async function OnAfterFetch_GetPostComments() {
      const { PostComments: newest } = GetPostComments.data;
      // Takes all that came, before the cut below.
      commentOn(own.PostId).arrived = newest.map(({ GUID }) => GUID);
      // Compares by order, not equality, so the list still has a beginning when its first comment
      // was deleted. If nothing is left from there on, the index is -1 and the whole answer is
      // shown.
      const start = newest.findIndex(({ PostCommentId }) => PostCommentId >= first);
      const PostComments = newest.slice(Math.max(start, 0)); // earlier ones once all of these have gone
      // There may be earlier ones if the answer was full, and there surely are if some were just
      // cut off.
      ShowLoadMore.value = newest.length >= MaxRecords || newest.length > PostComments.length;
      GetPostComments.data.PostComments = PostComments;
      first = PostComments[0]?.PostCommentId ?? 0;
      const { PostCommentId = 0, IsOwnComment = false } = PostComments.at(-1) ?? {};
      // If 50 was the newest, an own comment 51 counts as just sent, and somebody else's 51 does
      // not. On the first read the identifier is compared with itself, so opening the list does
      // not scroll it.
      const isJustSent = IsOwnComment && PostCommentId > (newestSeen ?? PostCommentId);
      newestSeen = PostCommentId;
      // on a slow line it comes after the screen has scrolled to its end
      if (!isJustSent) return;
      // The new bubble is in the page only after the next drawing.
      await nextTick();
      list.value?.lastElementChild?.scrollIntoView({ block: 'nearest' });
    }
    function Click_LoadMoreComments() {
      // With 0 nothing is cut off, so the extra step of comments that is read now stays on screen.
      first = 0;
      return fetchMore();
    }
    /** Also for a list that stays as it is: what came meanwhile must not push older ones out. */
    function fetchMore() {
      // Counts what is on screen after the cut. With 10 shown and a step of 10 it asks for 20.
      MaxRecords = GetPostComments.data.PostComments.length + step;
      return GetPostComments.refresh();
    }

    function Handler_MessageOptionsClicked(MessageIdentifier: string) {
      // With identifier 0 there is nothing to delete, and the sheet does not open.
      PostCommentId_ToBeDeleted = identifierOf(MessageIdentifier);
      if (PostCommentId_ToBeDeleted) deleting.ask();
    }
    const deleting = useConfirmed(ActionSheetCaller.postCommentOptions, Handler_DeleteComment);
    async function Handler_DeleteComment() {
      const { PostId, StoreID: StoreId, ApplicationId, DesktopApplicationId } = own;
      const answer = await server.WB_Wrapper_PostCommentDelete({
        PostCommentId: PostCommentId_ToBeDeleted,
        StoreId,
        PostId,
        ApplicationId,
        DesktopApplicationId,
      });
      if (isAccepted(answer)) await raise(props.PostCommentDeleted);
    }

    const bubble = ({
      PostCommentId,
      User_Name,
      PostComment_Text,
      PostComment_CreatedOn,
      IsOwnComment,
    }: PostCommentStrRec) => (
      <Message_v2
        key={PostCommentId}
        UserName={IsOwnComment ? '' : User_Name}
        CreatedOn={PostComment_CreatedOn}
        IsOwnMessage={IsOwnComment}
        HasDayInTime
      >
        {{
          content: () => PostComment_Text,
          // The options are there only online, on the user's own comments or on every comment for
          // someone who may delete those of others.
          options: () =>
            own.IsOnline &&
            (IsOwnComment || own.CanDeleteOtherPosts) && (
              <Message_Options
                MessageIdentifier={String(PostCommentId)}
                OptionClicked={Handler_MessageOptionsClicked}
              />
            ),
        }}
      </Message_v2>
    );
    function comments() {
      const { PostComments } = GetPostComments.data;
      if (PostComments.length === 0)
        return <p class="comments-none">Nog geen reacties. Schrijf jij de eerste?</p>;
      return (
        <div ref={list}>
          {ShowLoadMore.value && <WB_LoadMore Text="Eerdere reacties" LoadMore={Click_LoadMoreComments} />}
          {PostComments.map(bubble)}
        </div>
      );
    }
    return () => (
      <section class="comments">
        <h2 class="label">Reacties</h2>
        <SourceView source={GetPostComments} rows={2}>
          {comments}
        </SourceView>
        {deleting.isBusy.value && <WB_LoaderPageOverlay />}
        {deleting.sheet()}
      </section>
    );
  },
});
