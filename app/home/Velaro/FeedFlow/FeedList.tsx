import { defineComponent, ref, shallowRef, watch } from 'vue';
import { Wrapper_GetDraftPostByUserId } from '#app/feed/Feed_MCS/drafts';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import { lastView } from '#app/feed/Feed_MCW/list/memory';
import { type FeedCommands, WB_Feed } from '#app/feed/Feed_MCW/list/WB_Feed';
import { CheckIfCurrentUserIs_KOVAICTCommunication } from '#app/feed/Feed_MCW/roles';
import { WB_CreatePostIcon } from '#app/feed/Feed_MCW/WBFlowPostEdit/WB_CreatePostIcon';
import { WB_CreatePostIcon_v2 } from '#app/feed/Feed_MCW/WBFlowPostEdit/WB_CreatePostIcon_v2';
import { JS_NavigatedFromHistory } from '#app/libraries/DOvuri_Lib/navigation';
import { NativeActions_CloseApp } from '#app/libraries/DOvuri_Lib/platform';
import type { NotificationStrRec } from '#app/libraries/DOvuri_Lib/records';
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { identifierOf } from '#app/libraries/DOvuri_Lib/texts';
import { currentUserId, integer } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { BottomBar } from '../Common/BottomBar';
import { HeaderTitleLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { MenuItem } from '../staticLists';
import { variables } from '../variables';
import './feedFlow.css';
import { HeaderUserStore } from './HeaderUserStore';
import { applications, openLikes, useFileLoading } from './reading';

const { storeFeed, communicationFeed } = FeedViewType;
const { feed_PostCreate, feed_PostCreationConfigurationChange } = PushNotificationType;

/** The first tab: the news of the store in session. */
export const FeedList = defineComponent({
  name: 'FeedList',
  props: inputs({ FeedTypeViewId: integer }),
  setup(props) {
    const { own, alive } = useBlock(props, { OnInitialize });
    const Feed = ref<FeedCommands>();
    const StoreId = ref(variables.SelectedStoreID);
    const ShowStorePopup = ref(false);
    /** It loads when it is first wanted, and after a failure with the next tap. */
    const StorePopup = shallowRef<typeof import('./StorePopup').StorePopup>();
    const RefreshBottomBar = ref(0);
    const RefreshCreatePost = ref(0);
    const { fileEvents, fileVeil } = useFileLoading();

    function OnInitialize() {
      const left = JS_NavigatedFromHistory() ? lastView(StoreId.value) : undefined;
      const usual = CheckIfCurrentUserIs_KOVAICTCommunication() ? communicationFeed : storeFeed;
      own.FeedTypeViewId = left ?? FeedViewType.row(own.FeedTypeViewId)?.Id ?? usual;
    }
    // a sync moves a user who no longer works here to another store; a logout to none
    watch(
      () => variables.SelectedStoreID,
      (id) => {
        if (id && !ShowStorePopup.value) StoreId.value = id;
      },
    );

    function Handler_FeedViewType(evtFeedViewTypeId: number) {
      own.FeedTypeViewId = evtFeedViewTypeId;
    }
    async function Handler_Firebase({
      ModuleId,
      PushNotificationTypeId: type,
      Attribute1,
      Attribute2,
    }: NotificationStrRec) {
      // an alert comes whichever store it is about, but another store's post is no news here
      const isElsewhere = ![0, StoreId.value].includes(identifierOf(Attribute2));
      if (ModuleId !== ModuleType.feed) RefreshBottomBar.value += 1;
      else if (type === feed_PostCreationConfigurationChange) RefreshCreatePost.value += 1;
      else if (type !== feed_PostCreate || !isElsewhere)
        await Feed.value?.processFirebaseNotification(type, identifierOf(Attribute1));
    }
    function Handler_SyncComplete() {
      RefreshBottomBar.value += 1;
      RefreshCreatePost.value += 1;
    }

    async function Handler_ChangeStoreClick() {
      StorePopup.value ??= (await import('./StorePopup')).StorePopup;
      ShowStorePopup.value = true;
    }
    function closeStores() {
      ShowStorePopup.value = false;
    }
    async function Handler_PopupUserStoreChange() {
      closeStores();
      await navigateTo('/Velaro/FeedList', {}, { replace: true });
    }

    const openEditor = (PostId: number, IsDraftPost: boolean) =>
      navigateTo(
        '/Velaro/PostEdit',
        { PostId, IsDraftPost, RefreshPost: PostId !== 0, FeedViewTypeId: own.FeedTypeViewId },
        { transition: Transition.slideFromBottom },
      );
    /** Who has a draft goes on with it. */
    async function Handler_CreatePost() {
      const PostId = await Wrapper_GetDraftPostByUserId(currentUserId());
      if (alive()) await openEditor(PostId, PostId !== 0);
    }
    const Handler_EditPost = (PostId: number) => openEditor(PostId, false);
    const Handler_GoToDetail = (PostId: number) => navigateTo('/Velaro/PostDetail', { PostId, IsNotify: 0 });
    const Handler_GoToLikeDetail = (PostId: number, TotalLikesCount: number) =>
      openLikes({ StoreId: StoreId.value, PostId, TotalLikesCount });
    const Handler_GoToStoresList = (PostId: number) => navigateTo('/Velaro/PostStoresList', { PostId });

    function createButton() {
      const given = {
        IsOnline: isOnline(),
        Refresh: RefreshCreatePost.value,
        CreatePost: Handler_CreatePost,
      };
      if (own.FeedTypeViewId !== communicationFeed) return <WB_CreatePostIcon_v2 {...given} />;
      return <WB_CreatePostIcon {...given} CanCreatePost={CheckIfCurrentUserIs_KOVAICTCommunication()} />;
    }
    const header = () => (
      <HeaderTitleLayout ExtendedClass="feed-header">
        {{
          title: () => <HeaderUserStore ChangeStoreClick={Handler_ChangeStoreClick} />,
          right: createButton,
        }}
      </HeaderTitleLayout>
    );
    const content = () => (
      <WB_Feed
        ref={Feed}
        key={StoreId.value}
        IsOnline={isOnline()}
        StoreId={StoreId.value}
        FeedViewTypeId={own.FeedTypeViewId}
        {...applications()}
        {...fileEvents}
        FeedViewTypeChanged={Handler_FeedViewType}
        GoToDetail={Handler_GoToDetail}
        GoToLikeDetail={Handler_GoToLikeDetail}
        GoToStoresList={Handler_GoToStoresList}
        EditPost={Handler_EditPost}
      />
    );
    return () => (
      <>
        <Layout
          FirebaseNewNotification={Handler_Firebase}
          OnSyncComplete={Handler_SyncComplete}
          BackButtonPressed={NativeActions_CloseApp}
        >
          {{
            header,
            content,
            bottom: () => <BottomBar ActiveItem={MenuItem.feed} Refresh={RefreshBottomBar.value} />,
          }}
        </Layout>
        {fileVeil()}
        {StorePopup.value && (
          <StorePopup.value
            IsOpen={ShowStorePopup.value}
            StoreChange={Handler_PopupUserStoreChange}
            Cancel={closeStores}
          />
        )}
      </>
    );
  },
});
