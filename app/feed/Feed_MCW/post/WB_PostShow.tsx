/*
 * Draws a single post with its content, and above it either its audience or its author. The
 * content that came with the post is shown until the fetch has answered, and a change of inputs
 * fetches again. Unlike the card in the feed, it keeps no answers between mounts. Its calls come
 * from `ofView`, which has addresses of its own.
 */
import { defineComponent } from 'vue';
import { audienceLine, postDate } from '#app/feed/Feed_MCS/postRules';
import { PostStr_DetailsRec } from '#app/feed/Feed_MCS/shownRecords';
import { PostContentType, PostType } from '#app/feed/Feed_MCS/staticLists';
import { tellFailure, unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { currentUserId, longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { CheckIfCurrentUserIs_KOVAAdmin } from '../roles';
import { PostDrawing } from './PostDrawing';
import { PostHead } from './PostHead';
import { ofView } from './serverActions';
import { twinOf, twinProps, useContent } from './twins';

/** One post on its own page, whose header names the author. An uploaded video plays in the feed only. */
export const WB_PostShow = defineComponent({
  name: 'WB_PostShow',
  props: { ...twinProps, ...inputs({ PostStr: PostStr_DetailsRec, StoreId: longInteger }) },
  setup(props) {
    const { own } = useBlock(props, {
      OnInitialize: (): unknown => GetFilesAndImages.refresh().catch(unlessUnreachable),
      OnParametersChanged: Screen_OnParametersChanged,
    });
    // The video is left out on both sides: blanked in what came along, and absent from the outputs
    // that `ofView` asks for. Otherwise it could show up or vanish when the answer arrives.
    const { GetFilesAndImages, content } = useContent(
      () => ({ ...own.PostStr.Post_Content, VideoIdentifier: '' }),
      () => ofView.GetFilesAndImages({ PostId: own.PostStr.Post_Id }),
    );

    async function Screen_OnParametersChanged() {
      if (!own.IsOnline) return;
      // The failure is caught here and told under this method's name, whereas the first fetch
      // hands its failure to `unlessUnreachable`.
      await GetFilesAndImages.refresh().catch((error) =>
        tellFailure('WB_PostShow.Screen_OnParametersChanged', error),
      );
    }

    // Without a line there is no paragraph and no arrow either.
    function audience() {
      const line = audienceLine(own.PostStr);
      return (
        line && (
          <p class="post-audience">
            <Icon name="play_arrow" class="small-arrow" size={18} />
            {line}
          </p>
        )
      );
    }
    // The options need a network, an admin or the author, a store-internal post, and content that
    // is not a survey. If one of these is missing, the head gets no handler for them.
    function author() {
      const post = own.PostStr;
      const hasOptions =
        own.IsOnline &&
        (CheckIfCurrentUserIs_KOVAAdmin() || post.User_Id === currentUserId()) &&
        post.PostTypeId === PostType.storeInternal &&
        post.Post_ContentTypeId !== PostContentType.survey;
      return (
        <PostHead
          Post={post}
          Date={postDate(post)}
          ClickPostOptions={hasOptions ? props.ClickPostOptions : undefined}
        />
      );
    }

    // `audience` and `author` are passed uncalled, as the head slot, so they run when the drawing
    // renders it.
    return () => (
      <PostDrawing
        {...twinOf(props)}
        Post={own.PostStr}
        Content={content.value}
        StoreId={own.StoreId}
        likeActions={ofView}
      >
        {{ head: own.IsPostDetail ? audience : author }}
      </PostDrawing>
    );
  },
});
