/*
 * Serves as a passing screen between a tapped notification and its post. It fetches the stores in
 * which the user may see the post, and OpenPost follows that fetch: it changes store if needed and
 * then replaces this screen with the feed or the post. Until then it shows a waiting text, or a
 * row to retry when the fetch has failed.
 */
import { defineComponent } from 'vue';
import { FeedViewType } from '#app/feed/Feed_MCS/staticLists';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { FailedRow } from '#app/look/SourceView';
import { boolean, longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { showSuccess } from '#app/platform/screens/messages';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { Format_MessageSwitchingToStoreInSession } from '../constants';
import { Entry_Open } from '../entry/entry';
import { enterStore } from '../entry/stores';
import { Post_GetStoresLevelSharingForUserInSession } from '../serverActions';
import { variables } from '../variables';
import { HeaderFullLayout } from './headers';
import { Layout } from './Layout';
import { Opening } from './Opening';

/** Opens the post of a tapped notification, in a store of the user where it is shared; one that waits, among its like. */
export const PushNotificationBroker = defineComponent({
  name: 'PushNotificationBroker',
  props: inputs({ PostId: longInteger, IsWaiting: boolean }),
  setup(props) {
    const { own, alive } = useBlock(props);
    // The store list is all that OpenPost works from, so a retry through refresh takes the same
    // path again.
    const GetStores = useSource<{ StoreIdList: number[] }>(
      { StoreIdList: [] },
      () => Post_GetStoresLevelSharingForUserInSession({ PostId: own.PostId }),
      { after: OpenPost },
    );
    async function OpenPost() {
      const { StoreIdList } = GetStores.data;
      // With stores 12 and 15, a user in 15 stays there, while a user in 20 is moved to 12, the
      // first of the list. An empty list changes nothing and tells the user nothing.
      if (StoreIdList.length > 0 && !StoreIdList.includes(variables.SelectedStoreID)) {
        await enterStore(StoreIdList[0]);
        showSuccess(Format_MessageSwitchingToStoreInSession());
      }
      // Entering a store takes time, in which the user may have gone back; navigating now would
      // pull them away from the screen they chose.
      if (!alive()) return;
      // Replacing keeps this screen out of the history, so going back from the post does not lead
      // to it again.
      const how = { transition: Transition.fade, replace: true };
      // its page would look as if it were placed; one that is gone says so there
      const isListed = own.IsWaiting && StoreIdList.length > 0;
      // A waiting post without stores fails this test and goes on to PostDetail like an ordinary
      // one.
      if (isListed)
        return navigateTo('/Velaro/FeedList', { FeedTypeViewId: FeedViewType.communicationFeed }, how);
      await navigateTo('/Velaro/PostDetail', { PostId: own.PostId, IsNotify: 1 }, how);
    }
    // Back leads to the entry point instead of the previous page, since a tapped notification may
    // have started the app here.
    const Handler_Back = () => Entry_Open(Transition.slideFromLeft);
    return () => (
      <Layout BackButtonPressed={Handler_Back}>
        {{
          header: () => (
            <HeaderFullLayout>
              {{
                headerLeft: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Handler_Back} />,
                title: () => 'Nieuws',
              }}
            </HeaderFullLayout>
          ),
          content: () =>
            GetStores.error ? (
              <FailedRow retry={GetStores.refresh} error={GetStores.error} />
            ) : (
              <Opening what="Bericht" />
            ),
        }}
      </Layout>
    );
  },
});
