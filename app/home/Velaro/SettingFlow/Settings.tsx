import { defineComponent, ref } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_ShowAppPackageVersion } from '#app/libraries/DOvuri_Pat/WB_ShowAppPackageVersion';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { WB_ProfileOverview } from '#app/settings/Velaro_UserManagement_MCW/profile/WB_ProfileOverview';
import { CheckUpdatesMenu } from '../../Velaro_Update_MCW/CheckUpdatesMenu';
import { BottomBar } from '../Common/BottomBar';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { Logout_Run } from '../entry/logout';
import { StorePopup } from '../FeedFlow/StorePopup';
import { MenuItem } from '../staticLists';
import { variables } from '../variables';

const open = (screen: string) => () =>
  navigateTo(`/Velaro/${screen}`, {}, { transition: Transition.slideFromRight });
const Handler_ProfileClicked = open('UserProfile');
const Handler_PrivacySettingsClicked = open('PrivacySetting');
const Handler_AlertSettingsClicked = open('UserAlertSetting');
const Handler_UpdateClicked = open('CheckUpdate');

export const Settings = defineComponent({
  name: 'Settings',
  setup() {
    const RefreshBottomBar = ref(0);
    const ShowStorePopup = ref(false);
    const IsLoggingOut = ref(false);
    let SecretPressCounter = 0;

    function Handler_FirebaseNewNotification() {
      RefreshBottomBar.value += 1;
    }
    function openStorePopup() {
      ShowStorePopup.value = true;
    }
    function closeStorePopup() {
      ShowStorePopup.value = false;
    }
    function Handler_PopupUserStoreChange() {
      closeStorePopup();
      return navigateTo('/Velaro/Settings', {}, { transition: Transition.none });
    }
    function Handler_SecretPressed() {
      if (SecretPressCounter === 5) return navigateTo('/Velaro/AppVariables');
      SecretPressCounter += 1;
    }
    async function Screen_ClientLogout() {
      IsLoggingOut.value = true;
      try {
        await Logout_Run();
      } catch (error) {
        IsLoggingOut.value = false;
        throw error;
      }
    }

    const header = () => (
      <HeaderFullLayout>
        {{
          // biome-ignore lint/a11y: the way to the diagnostics is hidden on purpose
          title: () => <span onClick={Handler_SecretPressed}>Instellingen</span>,
          headerRight: () => <WB_ShowAppPackageVersion />,
        }}
      </HeaderFullLayout>
    );
    const content = () => (
      <WB_ProfileOverview
        ProfileClicked={Handler_ProfileClicked}
        PrivacySettingsClicked={Handler_PrivacySettingsClicked}
        AlertSettingsClicked={Handler_AlertSettingsClicked}
        LogoutClicked={Screen_ClientLogout}
      >
        {{
          store: () =>
            variables.TotalUserStores > 1 && (
              <MenuRow
                icon="storefront"
                title={variables.SelectedStoreName}
                line="Wissel van winkel"
                Click={openStorePopup}
              />
            ),
          update: () => <CheckUpdatesMenu UpdateClicked={Handler_UpdateClicked} />,
        }}
      </WB_ProfileOverview>
    );
    return () => (
      <Layout
        FirebaseNewNotification={Handler_FirebaseNewNotification}
        OnSyncComplete={Handler_FirebaseNewNotification}
      >
        {{
          header,
          content,
          bottom: () => (
            <>
              <BottomBar ActiveItem={MenuItem.settings} Refresh={RefreshBottomBar.value} />
              <StorePopup
                IsOpen={ShowStorePopup.value}
                StoreChange={Handler_PopupUserStoreChange}
                Cancel={closeStorePopup}
              />
              {IsLoggingOut.value && <WB_LoaderPageOverlay />}
            </>
          ),
        }}
      </Layout>
    );
  },
});
