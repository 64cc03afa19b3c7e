/*
 * The documents tab: a list of file sections between a title and the bottom bar. Notifications and
 * finished syncs both raise a counter that is handed to the bottom bar, while going back closes
 * the app.
 */
import { defineComponent, ref } from 'vue';
import { WB_FilesSectionList } from '#app/documents/DocumentSharing_MCW/WB_FilesSectionList';
import { NativeActions_CloseApp } from '#app/libraries/DOvuri_Lib/platform';
import { isOnline } from '#app/platform/phone/network';
import { BottomBar } from '../Common/BottomBar';
import { HeaderTitleLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { MenuItem } from '../staticLists';

export const DocumentSharingList = defineComponent({
  name: 'DocumentSharingList',
  setup() {
    const RefreshBottomBar = ref(0);
    function OnNewNotification() {
      RefreshBottomBar.value += 1;
    }
    return () => (
      <Layout
        FirebaseNewNotification={OnNewNotification}
        OnSyncComplete={OnNewNotification}
        BackButtonPressed={NativeActions_CloseApp}
      >
        {{
          header: () => <HeaderTitleLayout>{{ title: () => 'Documenten' }}</HeaderTitleLayout>,
          // The list gets no refresh counter, only the online state, which is read again at each
          // render.
          content: () => <WB_FilesSectionList IsOnline={isOnline()} />,
          bottom: () => <BottomBar ActiveItem={MenuItem.documents} Refresh={RefreshBottomBar.value} />,
        }}
      </Layout>
    );
  },
});
