/*
 * Draws the two counts and the two buttons under a post, and carries out the giving and taking
 * back of a like. The id of the user's like and the number of likes are copied from the post into
 * local refs. The click handler changes them once the server has answered, and a watch overwrites
 * them when the post brings other values. The calls come in through `likeActions`, so the block
 * does not know which server address it serves. The host hears of the result through `PostLiked`
 * or `Refused`.
 */
import { defineComponent, type PropType, ref, watch } from 'vue';
import { Vorje } from '#app/art/marks';
import { PostStr_DetailsRec } from '#app/feed/Feed_MCS/shownRecords';
import { Format_NumberComments } from '#app/feed/Feed_MCS/texts';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { boolean, longInteger, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { Format_NumberLikes } from '../texts';
import type { LikeActions } from './serverActions';

/** The foot of a post: its counts, the Vorje, and the way to a comment. */
export const PostResponses = defineComponent({
  name: 'PostResponses',
  props: {
    ...inputs({
      Post: PostStr_DetailsRec,
      IsOnline: boolean,
      StoreId: longInteger,
      ApplicationId: text,
      DesktopApplicationId: text,
    }),
    likeActions: { type: Object as PropType<LikeActions>, required: true },
    LikesClicked: event(),
    /** Without it the count of comments is only a text. */
    CommentsClicked: event(),
    CommentClicked: event(),
    PostLiked: event(),
    Refused: event(),
  },
  setup(props) {
    // 0 means that the user has given none; another value is the id that the delete call must
    // send.
    const PostLikeId = ref(0);
    const NumberOfLikes = ref(0);
    // False while a call is under way. A tap in that time returns at once, so a quick double tap
    // cannot create twice or delete an id that is already gone.
    const IsShowLinkButton = ref(true);
    /** Given here and now: the leaves unfold. */
    const isFresh = ref(false);

    // a post that changes in another way must not undo what the user has just done
    watch(
      [() => props.Post.PostLike_IdOfUserInSession, () => props.Post.Post_NumberOfLikes],
      ([id, count]) => {
        // `immediate` runs this once during setup as well, so the first drawing already has the
        // post's values.
        PostLikeId.value = id;
        NumberOfLikes.value = count;
      },
      { immediate: true },
    );

    // Changes the count only when the id differs from the one held. With 3 likes and id 0, an
    // answer of 55 gives 4. If the post had already brought id 55 and count 4, the ids match and
    // it stays 4. Taking back never goes below 0.
    function show(id: number) {
      isFresh.value = id !== 0;
      // the push about it may have been quicker than the answer
      if (id !== PostLikeId.value) NumberOfLikes.value = Math.max(NumberOfLikes.value + (id ? 1 : -1), 0);
      // Must come after the comparison above, which needs the former id.
      PostLikeId.value = id;
    }
    async function Handler_LikeButtonClicked() {
      if (!IsShowLinkButton.value) return;
      const { Post, StoreId, ApplicationId, DesktopApplicationId, likeActions } = props;
      const like = { PostId: Post.Post_Id, StoreId, ApplicationId, DesktopApplicationId };
      IsShowLinkButton.value = false;
      try {
        if (PostLikeId.value) {
          // This action has no outputs to check, so only a thrown failure keeps the like:
          // `show(0)` is then skipped.
          await likeActions.PostLike_Delete_Wrapper({ ...like, PostLikeId: PostLikeId.value });
          show(0);
        } else {
          const answer = await likeActions.PostLike_Create_Wrapper(like);
          // A refusal leaves both refs as they were and skips `PostLiked`; the `finally` still
          // unlocks the button, after the host has dealt with the refusal.
          if (!isAccepted(answer)) return await props.Refused?.();
          show(answer.PostLikeId);
        }
      } finally {
        IsShowLinkButton.value = true;
      }
      await props.PostLiked?.();
    }

    return () => {
      const { Post_NumberOfComments } = props.Post;
      const comments = Format_NumberComments(Post_NumberOfComments);
      const isGiven = PostLikeId.value !== 0;
      return (
        <footer class="post-foot">
          <div class="post-counts number">
            <button type="button" onClick={() => props.LikesClicked?.()}>
              {Format_NumberLikes(NumberOfLikes.value, false)}
            </button>
            {props.CommentsClicked ? (
              <button type="button" onClick={() => props.CommentsClicked?.()}>
                {comments}
              </button>
            ) : (
              <span>{comments}</span>
            )}
          </div>
          <div class="post-actions">
            <button
              type="button"
              aria-pressed={isGiven}
              aria-disabled={!IsShowLinkButton.value}
              disabled={!props.IsOnline}
              onClick={Handler_LikeButtonClicked}
            >
              <span class={['clickbox', 'like-vora', isGiven && isFresh.value && 'fresh']}>
                <Vorje isGiven={isGiven} />
              </span>
              Vorje
            </button>
            <button type="button" onClick={() => props.CommentClicked?.()}>
              <Icon name={Post_NumberOfComments === 0 ? 'chat_bubble_outline' : 'chat'} size={22} />
              Reageer
            </button>
          </div>
        </footer>
      );
    };
  },
});
