/*
 * Puts one post on a screen and keeps its comments current. WB_PostDetail does the reading and
 * reports back through DataFetched, which fills the author in the header or sends the user to the
 * feed when the post is gone. Notifications, changed comments and a sent message all end in one
 * counter, RefreshComments, whose new value is passed down to the detail block. Changes made here
 * are also remembered, because they decide where the back button leads.
 */
import { defineComponent, ref } from 'vue';
import { WB_PostDetail } from '#app/feed/Feed_MCW/detail/WB_PostDetail';
import { WB_PostWriteComment } from '#app/feed/Feed_MCW/detail/WB_PostWriteComment';
import type { PostUserInfo_v2Rec } from '#app/feed/Feed_MCW/records';
import { Format_PostDateTime } from '#app/feed/Feed_MCW/texts';
import type { NotificationStrRec } from '#app/libraries/DOvuri_Lib/records';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_UserAvatar_URL } from '#app/libraries/DOvuri_Pat/WB_UserAvatar_URL';
import { type DateTime, integer, isNullDateTime, longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { MessageKind, showMessage } from '#app/platform/screens/messages';
import { navigateBack, navigateTo, Transition } from '#app/platform/screens/navigation';
import { JSRoles_CheckKOVARoles } from '#app/users/Velaro_UserManagement_MCS/roles';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { CONST_DesktopApplicationName } from '../constants';
import { variables } from '../variables';
import './feedFlow.css';
import { applications, openLikes, useFileLoading } from './reading';

const { feedPostComment_Create, feedPostComment_Delete, feed_PostLike } = PushNotificationType;

/** One post with its comments, and the bar that writes one. */
export const PostDetail = defineComponent({
  name: 'PostDetail',
  props: inputs({ PostId: longInteger, IsNotify: integer }),
  setup(props) {
    const { own, later } = useBlock(props);
    // Read once at setup, so the screen keeps the store it was opened with.
    const StoreId = variables.SelectedStoreID;
    const { IsAdmin } = JSRoles_CheckKOVARoles();
    // Serves as a signal: it only counts up, by one for each relevant notification or own change,
    // and the number itself has no meaning here.
    const RefreshComments = ref(0);
    // Stays undefined until a post has been fetched; the header has a fallback for that time.
    const PostUserInfo = ref<PostUserInfo_v2Rec>();
    const { fileEvents, fileVeil } = useFileLoading();
    // No ref is needed, since nothing rendered depends on it; only the back button reads it.
    let UserWroteComment = false;

    // Counts only the creation or deletion of a comment and a like, and only while online; other
    // notifications leave the counter as it was.
    function Handler_Firebase({ PushNotificationTypeId }: NotificationStrRec) {
      if (
        isOnline() &&
        [feedPostComment_Create, feedPostComment_Delete, feed_PostLike].includes(PushNotificationTypeId)
      )
        RefreshComments.value += 1;
    }
    async function Handler_DataFetched(
      UserAvatarUrl: string,
      UserName: string,
      CreatedOn: DateTime,
      UpdatedOn: DateTime,
    ) {
      // A null creation date means that there is no post to show. The feed then replaces this
      // screen in the history, so that going back does not return to the missing post.
      if (!isNullDateTime(CreatedOn)) {
        PostUserInfo.value = { UserAvatarUrl, UserName, CreatedOn, UpdatedOn };
        return;
      }
      showMessage('Het bericht is niet meer beschikbaar', MessageKind.info);
      await navigateTo('/Velaro/FeedList', {}, { replace: true });
    }
    function Handler_CommentsChanged() {
      RefreshComments.value += 1;
      UserWroteComment = true;
    }
    function Handler_MessageSent() {
      Handler_CommentsChanged();
      // Raising the counter only schedules a render, so scrolling at once would still measure the
      // old height. The 250 ms leave time for the content to grow.
      later(Screen_ScrollDown, 250);
    }
    function Screen_ScrollDown() {
      const content = document.querySelector('.active-screen .content');
      content?.scrollTo({ top: content.scrollHeight });
    }
    // The first argument is ignored: the post is the one of this screen, and only the count is
    // taken from the event.
    const Handler_GoToLikeDetail = (_PostId: number, TotalLikesCount: number) =>
      openLikes({ StoreId, PostId: own.PostId, TotalLikesCount });
    function Handler_BackButton() {
      // A plain step back is enough when nothing changed and the post was not opened with IsNotify
      // 1. Otherwise the feed is opened by its address: with IsNotify 0 and one comment written,
      // the user goes to the feed list.
      if (!UserWroteComment && own.IsNotify !== 1) return navigateBack(Transition.slideFromLeft);
      return navigateTo('/Velaro/FeedList', {}, { transition: Transition.slideFromLeft });
    }

    function author() {
      // Keeps a title for screen readers while the author is still unknown.
      if (!PostUserInfo.value) return <span class="only-heard">Bericht</span>;
      const { UserAvatarUrl, UserName, CreatedOn } = PostUserInfo.value;
      return (
        <span class="header-author">
          <WB_UserAvatar_URL URL={UserAvatarUrl} Name={UserName} />
          <span>
            <span class="row-title trunc-text">{UserName}</span>
            <time class="row-content" datetime={CreatedOn}>
              {Format_PostDateTime(CreatedOn)}
            </time>
          </span>
        </span>
      );
    }
    const header = () => (
      <HeaderFullLayout>
        {{
          headerLeft: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Handler_BackButton} />,
          title: author,
        }}
      </HeaderFullLayout>
    );
    const content = () => (
      <WB_PostDetail
        PostId={own.PostId}
        StoreId={StoreId}
        IsOnline={isOnline()}
        RefreshComments={RefreshComments.value}
        CanDeleteOtherPosts={IsAdmin}
        {...applications()}
        {...fileEvents}
        DataFetched={Handler_DataFetched}
        GoToLikeDetail={Handler_GoToLikeDetail}
        Event={Handler_CommentsChanged}
      />
    );
    const bottom = () => (
      <WB_PostWriteComment
        PostId={own.PostId}
        DesktopApplicationId={CONST_DesktopApplicationName()}
        IsOnline={isOnline()}
        MessageSent={Handler_MessageSent}
      />
    );
    return () => (
      <>
        <Layout
          AddKeyboardHeightWhenKeyboardOpen
          FirebaseNewNotification={Handler_Firebase}
          BackButtonPressed={Handler_BackButton}
        >
          {{ header, content, bottom }}
        </Layout>
        {fileVeil()}
      </>
    );
  },
});
