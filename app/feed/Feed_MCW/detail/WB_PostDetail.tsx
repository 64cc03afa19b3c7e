/*
 * Reads one post by its id and draws it above its comments. The read starts at initialization and
 * again when `RefreshComments` changes; what arrives passes through `OnAfterFetch_GetPostById`,
 * which writes it into the list's memory and tells the host through `DataFetched`. A like takes a
 * smaller path: `countLikes` reads just the likes again and leaves the rest of the post as it was.
 * Both paths set `TotalLikesCount`, which goes to the host when the like detail is opened.
 */
import { defineComponent, watch } from 'vue';
import { postDate } from '#app/feed/Feed_MCS/postRules';
import { askAgain, showGenericError, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { JS_SetFocusByQuerySelector } from '#app/libraries/DOvuri_Lib/pageElements';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { FailedRow } from '#app/look/SourceView';
import { boolean, type DateTime, integer, longInteger, text } from '#app/platform';
import { event, inputs, plain, useBlock, useSource } from '#app/platform/blocks/blocks';
import { changePost } from '../list/memory';
import { WB_PostShow } from '../post/WB_PostShow';
import { variables } from '../variables';
import './detail.css';
import * as server from './serverActions';
import { WB_Comments } from './WB_Comments';

/** One post with its comments. A host that raises `RefreshComments` has both read again. */
export const WB_PostDetail = defineComponent({
  name: 'WB_PostDetail',
  props: {
    ...inputs({
      PostId: longInteger,
      StoreId: longInteger,
      IsOnline: boolean,
      ApplicationId: text,
      DesktopApplicationId: text,
      CanDeleteOtherPosts: boolean,
      RefreshComments: integer,
    }),
    /** A post that is gone has the null date. */
    DataFetched:
      event<[UserAvatarUrl: string, UserName: string, PostCreatedOn: DateTime, PostUpdatedOn: DateTime]>(),
    GoToLikeDetail: event<[PostId: number, TotalLikesCount: number]>(),
    /** A comment was deleted. */
    Event: event(),
    FileLoading: event(),
    FileLoadFinished: event(),
  },
  setup(props) {
    const { own, raise, later } = useBlock(props, {
      // The arrow puts off reading `GetPostById`, a const declared further down; naming
      // `GetPostById.refresh` directly here would throw.
      OnInitialize: (): unknown => GetPostById.refresh().catch(unlessUnreachable),
    });
    watch(
      () => own.RefreshComments,
      () => GetPostById.refresh().catch(unlessUnreachable),
    );
    const GetPostById = useSource(
      server.GetPostById.outputs(),
      () => server.GetPostById({ PostId: own.PostId, StoreId: own.StoreId }),
      {
        after: OnAfterFetch_GetPostById,
        onDemand: true,
        live: true,
      },
    );
    const GetTotalLikesCountByPostId = useSource(server.GetTotalLikesCountByPostId.outputs(), fetchLikes, {
      onDemand: true,
    });
    // Not reactive, because nothing that is drawn reads it; `Handler_GoToLikeDetail` takes its
    // value at the moment of the click.
    let TotalLikesCount = 0;

    async function OnAfterFetch_GetPostById() {
      const post = GetPostById.data.Post_Out;
      TotalLikesCount = post.Post_NumberOfLikes;
      const { Post_Out: now } = plain(GetPostById.data);
      // A post that is gone comes with `Post_Id` 0, and the undefined answered then takes it out
      // of the list, as after a delete in `WB_Feed`. That is why the key is `own.PostId` and not
      // the fetched id. Otherwise the fields that only the list has are kept from `former`.
      changePost(own.PostId, (former) => (now.Post_Id ? { ...former, ...now } : undefined));
      await raise(
        props.DataFetched,
        post.UserAvatar_BinaryURL,
        post.User_Name,
        postDate(post),
        post.Post_UpdatedOn,
      );
    }
    async function fetchLikes() {
      const likes = await server.GetTotalLikesCountByPostId({ PostId: own.PostId });
      // the news shows the Vorje also to a reader who has gone back to it meanwhile
      changePost(own.PostId, (former) => ({
        ...former,
        Post_NumberOfLikes: likes.NumberOfLikes,
        PostLike_IdOfUserInSession: likes.LikedByCurrentUser_PostLikeId,
      }));
      return likes;
    }
    const Handler_PostLiked = () => countLikes().catch(askAgain(later, countLikes));
    // The refresh has to end before the count is read. If it fails, `TotalLikesCount` and the
    // liked id keep their former values, and `askAgain` is given this same function, so a repeat
    // counts again but does not like again.
    async function countLikes() {
      await GetTotalLikesCountByPostId.refresh();
      TotalLikesCount = GetTotalLikesCountByPostId.data.NumberOfLikes;
      variables.PostDetailScreen_LikedPostId = own.PostId;
    }
    function Handler_PostCommentDeleted() {
      const post = GetPostById.data.Post_Out;
      // Counted down in the fetched record itself, without another read: 3 becomes 2, and 0 stays
      // 0.
      if (post.Post_NumberOfComments > 0) post.Post_NumberOfComments -= 1;
      return raise(props.Event);
    }
    const Handler_GoToLikeDetail = (Event_PostId: number) =>
      raise(props.GoToLikeDetail, Event_PostId, TotalLikesCount);
    // `WB_PostWriteComment` puts this `data-id` on its textarea; the two have to stay the same.
    const Handler_SetFocusOnInput = () => JS_SetFocusByQuerySelector("[data-id='Input_Message']");
    // The host heard `FileLoading` before, so it has to hear of an end after a failure too.
    async function Handler_FileErrorOpening() {
      await showGenericError();
      await raise(props.FileLoadFinished);
    }

    // The error shows only while nothing is loading, so a retry replaces the failed row with the
    // loader.
    const waiting = () =>
      GetPostById.error && !GetPostById.isLoading ? (
        <FailedRow retry={GetPostById.refresh} error={GetPostById.error} />
      ) : (
        <WB_LoaderPageOverlay />
      );
    return () => {
      const { PostId, StoreId, IsOnline, ApplicationId, DesktopApplicationId } = own;
      const common = { IsOnline, ApplicationId, DesktopApplicationId };
      // Once fetched, a post with `Post_Id` 0 leaves the div empty: neither the loader nor the
      // comments are drawn for it.
      const post = GetPostById.data.Post_Out;
      return (
        <div class="post-detail">
          {!GetPostById.isFetched && waiting()}
          {post.Post_Id !== 0 && (
            <>
              <WB_PostShow
                {...common}
                PostStr={post}
                StoreId={StoreId}
                IsPostDetail
                GoToLikeDetail={Handler_GoToLikeDetail}
                SetFocusOnInput={Handler_SetFocusOnInput}
                PostLiked={Handler_PostLiked}
                Refused={GetPostById.refresh}
                FileLoading={props.FileLoading}
                FileLoadFinished={props.FileLoadFinished}
                FileErrorOpening={Handler_FileErrorOpening}
              />
              <WB_Comments
                {...common}
                PostId={PostId}
                StoreID={StoreId}
                RefreshComments={own.RefreshComments}
                CanDeleteOtherPosts={own.CanDeleteOtherPosts}
                PostCommentDeleted={Handler_PostCommentDeleted}
              />
            </>
          )}
        </div>
      );
    };
  },
});
