/*
 * Shows the user's profile as a settings page and covers it with a loader while the block reports
 * that it is sending.
 */
import { defineComponent, ref } from 'vue';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { isOnline } from '#app/platform/phone/network';
import { WB_UserProfile } from '#app/settings/Velaro_UserManagement_MCW/profile/WB_UserProfile';
import { SettingPage } from './SettingPage';

export const UserProfile = defineComponent({
  name: 'UserProfile',
  setup() {
    // The loader stands beside the block and does not replace it, so the block stays mounted and
    // keeps its input during the sending.
    const IsSubmitting = ref(false);
    function Handler_IsSubmittingToServer(value: boolean) {
      IsSubmitting.value = value;
    }
    return () => (
      <SettingPage title="Profiel">
        {() => (
          <>
            <WB_UserProfile IsOnline={isOnline()} IsSubmittingToServer={Handler_IsSubmittingToServer} />
            {IsSubmitting.value && <WB_LoaderPageOverlay />}
          </>
        )}
      </SettingPage>
    );
  },
});
