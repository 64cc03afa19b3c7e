/*
 * Shows the stored conversations right away and has the headers fetched from the server, then
 * starts the message sync if it has not been done since the app was opened. News from a sync, an
 * arrival or a notification does not carry data to the list: it raises a counter, and the list or
 * the bottom bar reads again. A chosen conversation is told whether messages are still on their
 * way.
 */
import { defineComponent, onBeforeUnmount, ref } from 'vue';
import { onChanged } from '#app/chat/Chatting_MCS/arrivals';
import { WB_ConversationList } from '#app/chat/Chatting_MCW/list/WB_ConversationList';
import { NativeActions_CloseApp } from '#app/libraries/DOvuri_Lib/platform';
import type { NotificationStrRec } from '#app/libraries/DOvuri_Lib/records';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { isOnline } from '#app/platform/phone/network';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { SyncUtil_CheckSyncSourceSyncedSinceAppOpen } from '#app/sync/Velaro_MSync/markers';
import { SyncSource } from '#app/sync/Velaro_MSync/staticLists';
import { Sync_ConversationHeaders, startChatSync } from '../background/sync';
import { BottomBar } from '../Common/BottomBar';
import { HeaderTitleLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { MenuItem } from '../staticLists';
import { variables } from '../variables';

/** The chat's tab: what the phone holds stands at once, and the server's news follows. */
export const ConversationList = defineComponent({
  name: 'ConversationList',
  setup(props) {
    const { later } = useBlock(props, {
      OnInitialize: (): unknown => later(Screen_SyncConversationHeaders),
      OnReady: (): unknown => later(ShowNewMessageIcon, 400),
    });
    // The numbers themselves mean nothing; each raise is a signal to read again. The bar has its
    // own counter, so it can be refreshed without the list.
    const Refresher_ConversationList = ref(0);
    const Refresher_BottomBar = ref(0);
    // Back sets this to have the search emptied, and the next report from the search field lowers
    // it again. Were it to stay true, a later Back would change nothing and the list would not
    // notice.
    const ResetSearchKeyword = ref(false);
    const IsNewMessageIconShown = ref(false);
    const HasFailed = ref(false);
    // Plain variables, since only handlers read these three and no drawing depends on them.
    let IsSearchKeywordFilled = false;
    let IsSyncing_ConversationMessages = false;
    let IsStartConversationButtonEnabled = true;

    function ShowNewMessageIcon() {
      IsNewMessageIconShown.value = true;
    }
    function refreshAll() {
      Refresher_ConversationList.value += 1;
      Refresher_BottomBar.value += 1;
    }
    // What onChanged returns is run on unmount, which ends the subscription together with the
    // screen.
    onBeforeUnmount(onChanged(refreshAll));
    // Also serves as Retry, so an earlier failure is cleared before the new attempt.
    async function Screen_SyncConversationHeaders() {
      HasFailed.value = false;
      // Being offline counts as a failure at once, without a call to the server.
      HasFailed.value = !isOnline() || !(await Sync_ConversationHeaders());
      // Asked again because the connection may have dropped during the call. A failure while
      // online does not stop here: the messages may still be synced and the list is refreshed.
      if (!isOnline()) return;
      if (!(await SyncUtil_CheckSyncSourceSyncedSinceAppOpen(SyncSource.chatMessages))) {
        // Not awaited: the list need not wait for the messages. Handler_SyncComplete lowers the
        // flag again.
        startChatSync();
        IsSyncing_ConversationMessages = true;
      }
      refreshAll();
    }
    // A chat notification touches the list and the bar, any other only the bar.
    function Handler_Firebase({ ModuleId }: NotificationStrRec) {
      if (ModuleId === ModuleType.chatting) refreshAll();
      else Refresher_BottomBar.value += 1;
    }
    function Handler_SyncComplete() {
      IsSyncing_ConversationMessages = false;
      refreshAll();
    }
    function Handler_SearchKeywordChange(IsFilled: boolean) {
      IsSearchKeywordFilled = IsFilled;
      ResetSearchKeyword.value = false;
    }
    // The first Back empties a filled search; once the list has reported it empty, the next one
    // closes the app.
    function Handler_BackButtonPress() {
      if (IsSearchKeywordFilled) ResetSearchKeyword.value = true;
      else NativeActions_CloseApp();
    }
    // The flag keeps a second tap from navigating twice, and finally frees the button even if the
    // navigation fails. The check on the connection is needed here too, because aria-disabled only
    // announces the state and does not stop a click.
    async function Handler_StartNewConversation() {
      if (!IsStartConversationButtonEnabled || !isOnline()) return;
      IsStartConversationButtonEnabled = false;
      try {
        await navigateTo(
          '/Velaro/SelectUserToStartConversation',
          {},
          { transition: Transition.slideFromBottom },
        );
      } finally {
        IsStartConversationButtonEnabled = true;
      }
    }
    // The flag may be out of date by the time the page is reopened from its address, so
    // ConversationDetail checks it against the running sync.
    const Handler_ConversationSelected = (LocalConversationId: number) =>
      navigateTo('/Velaro/ConversationDetail', {
        LocalConversationId,
        IsSyncing: IsSyncing_ConversationMessages,
      });

    const content = () => (
      <WB_ConversationList
        StoreId={variables.SelectedStoreID}
        ResetSearchKeyword={ResetSearchKeyword.value}
        Refresh={Refresher_ConversationList.value}
        SearchKeywordChange={Handler_SearchKeywordChange}
        ConversationSelected={Handler_ConversationSelected}
        HasFailed={HasFailed.value}
        Retry={Screen_SyncConversationHeaders}
      />
    );
    const bottom = () => (
      <>
        <div class={['new-conversation', IsNewMessageIconShown.value && 'shown']}>
          <WB_IconCircle
            aria-label="Nieuw gesprek"
            aria-disabled={!isOnline()}
            ExtendedClass="icon-circle-filled"
            IsOnline={isOnline()}
            IconClicked={Handler_StartNewConversation}
          >
            {{ icon: () => <Icon name="chat" /> }}
          </WB_IconCircle>
        </div>
        <BottomBar ActiveItem={MenuItem.conversations} Refresh={Refresher_BottomBar.value} />
      </>
    );
    return () => (
      <Layout
        FirebaseNewNotification={Handler_Firebase}
        OnSyncComplete={Handler_SyncComplete}
        BackButtonPressed={Handler_BackButtonPress}
      >
        {{ header: () => <HeaderTitleLayout>{{ title: () => 'Chat' }}</HeaderTitleLayout>, content, bottom }}
      </Layout>
    );
  },
});
