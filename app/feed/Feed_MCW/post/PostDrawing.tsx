/*
 * Draws a post as one article: the host's head, then a poll or the text with its media, then the
 * host's controls and the responses. IsPostDetail decides how it behaves: a card in the feed leads
 * to the post's page, while on that page the content is shown whole and a wish to comment moves
 * the focus to the input. It keeps no state of its own; taps and likes go back to the host through
 * the optional callbacks in its props.
 */
import { defineComponent, type PropType } from 'vue';
import { PostContentRec, PostStr_DetailsRec } from '#app/feed/Feed_MCS/shownRecords';
import { PostContentType } from '#app/feed/Feed_MCS/staticLists';
import { Format_AddHttptoURL } from '#app/feed/Feed_MCS/texts';
import { WB_TextWithReadMore } from '#app/libraries/DOvuri_Pat/WB_TextWithReadMore';
import { longInteger, UserException } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { openBrowser } from '#app/platform/phone/browser';
import { WB_SurveyDetail } from '../poll/WB_SurveyDetail';
import { WB_SurveyShow } from '../poll/WB_SurveyShow';
import { CONST_NumberLinesFeedDisplay } from '../texts';
import { PostMedia } from './PostMedia';
import { PostResponses } from './PostResponses';
import './post.css';
import type { LikeActions } from './serverActions';
import { twinProps } from './twins';
import { WB_DocumentShow } from './WB_DocumentShow';

/** A post, in the feed or on its own page. Its host draws what stands above its content, and between that and the counts. */
export const PostDrawing = defineComponent({
  name: 'PostDrawing',
  props: {
    ...twinProps,
    ...inputs({ Post: PostStr_DetailsRec, Content: PostContentRec, StoreId: longInteger }),
    likeActions: { type: Object as PropType<LikeActions>, required: true },
  },
  slots: places<'head' | 'controls'>(),
  setup(props, { slots }) {
    // On a card both values lead to the post's page, and FocusInput is not passed on. On the page
    // itself true puts the focus on the input, and false does nothing.
    function Handler_GoToDetail(FocusInput: boolean) {
      if (!props.IsPostDetail) return props.GoToDetail?.();
      if (FocusInput) return props.SetFocusOnInput?.();
    }
    const open = () => Handler_GoToDetail(false);

    // Both ways to fail end in a UserException with a message for the reader: a link that yields
    // no address, and a browser that reports a message.
    async function Handler_OpenLink() {
      const FormattedURL = Format_AddHttptoURL(props.Content.Link_Url);
      // The browser is called before the first await, while the tap is still being handled, since
      // browsers may block a window that is opened later. That is why it gets FormattedURL as it
      // is, and the check on its value comes after.
      const opening = openBrowser(FormattedURL, 'system');
      const LinkException = (message: string) => new UserException('Feed_MCW.LinkException', message);
      // This comes before the wait for opening, so that an empty address gives this message and
      // not the one of the browser.
      if (!(await FormattedURL)) throw LinkException('Deze link kan niet worden geopend.');
      const { message } = await opening;
      if (message) throw LinkException(message);
    }

    // Only the post's own page lets the reader answer. A card shows the question, beginning with
    // the Post_Poll that came with the post, and its button leads to that page.
    const poll = () => (
      <div class={['post-body', props.IsPostDetail && 'comes-first']}>
        {props.IsPostDetail ? (
          <WB_SurveyDetail PostId={props.Post.Post_Id} IsOnline={props.IsOnline} />
        ) : (
          <WB_SurveyShow PostId={props.Post.Post_Id} Known={props.Post.Post_Poll} GoToDetail={open} />
        )}
      </div>
    );
    // Each part is drawn only when the post has it, so a post with nothing but pictures leaves
    // this block empty.
    function body() {
      const { Post_Id, Post_Title, Post_Text } = props.Post;
      const { Link_Url, FileStrList } = props.Content;
      // The id of the post keeps this name apart from that of other cards: post 12 gets
      // feed-post-text-show-more-12. WB_TextWithReadMore receives the same name that its
      // surrounding div has as a class, so the two must change together.
      const ElementId = `feed-post-text-show-more-${Post_Id}`;
      // In the feed the title and the "show more" of a shortened text both open the post. On its
      // own page open would do nothing, so there the title is no button and the text is not
      // shortened.
      return (
        <div class="post-body">
          {Post_Title && (
            <h2 class="feed-post-title">
              {props.IsPostDetail ? (
                Post_Title
              ) : (
                <button type="button" onClick={open}>
                  {Post_Title}
                </button>
              )}
            </h2>
          )}
          {Post_Text && (
            <div class={['feed-post-text', ElementId]}>
              {props.IsPostDetail ? (
                Post_Text
              ) : (
                <WB_TextWithReadMore
                  Text={Post_Text}
                  NumberLines={CONST_NumberLinesFeedDisplay()}
                  ElementId={ElementId}
                  HasCustomImplementation
                  ClickShowMore={open}
                />
              )}
            </div>
          )}
          {Link_Url && (
            <div class={['feed-post-text-link', ElementId]}>
              <button type="button" onClick={Handler_OpenLink}>
                <span class="trunc-text">{Link_Url}</span>
                <Icon name="open_in_new" size={20} />
              </button>
            </div>
          )}
          {FileStrList.map(({ URL, FileName, MimeType, Size }) => (
            <WB_DocumentShow
              key={URL}
              {...{ URL, FileName, MimeType, Size }}
              IsOnline={props.IsOnline}
              FileLoading={props.FileLoading}
              FileLoadFinished={props.FileLoadFinished}
              FileErrorOpening={props.FileErrorOpening}
            />
          ))}
        </div>
      );
    }

    // CommentsClicked is left undefined on the post's own page, where the reader already is.
    // CommentClicked is passed in both places, with true, so that there it reaches the input.
    return () => {
      const { Post, StoreId, ApplicationId, DesktopApplicationId } = props;
      // A poll replaces the whole body and leaves out PostMedia: a title, text, link, file or
      // picture in such a post is not drawn here. The head, the controls and the responses stay.
      const isPoll = Post.Post_ContentTypeId === PostContentType.survey;
      return (
        <article class={['section', 'post', props.IsPostDetail && 'post-whole comes-first']}>
          {slots.head?.()}
          {isPoll ? poll() : body()}
          {!isPoll && <PostMedia Content={props.Content} IsOnline={props.IsOnline} />}
          {slots.controls?.()}
          <PostResponses
            Post={Post}
            IsOnline={props.IsOnline}
            likeActions={props.likeActions}
            {...{ StoreId, ApplicationId, DesktopApplicationId }}
            LikesClicked={() => props.GoToLikeDetail?.(Post.Post_Id, Post.Post_NumberOfLikes)}
            CommentsClicked={props.IsPostDetail ? undefined : open}
            CommentClicked={() => Handler_GoToDetail(true)}
            PostLiked={() => props.PostLiked?.(Post.Post_Id)}
            Refused={() => props.Refused?.(Post.Post_Id)}
          />
        </article>
      );
    };
  },
});
