/*
 * Wraps the block for alerts and do-not-disturb in a settings page, and opens the do-not-disturb
 * page when the block asks for it.
 */
import { defineComponent } from 'vue';
import { isOnline } from '#app/platform/phone/network';
import { navigateTo } from '#app/platform/screens/navigation';
import { WB_AlertsAndNotDisturb_Settings } from '#app/settings/Velaro_UserManagement_MCW/alerts/WB_AlertsAndNotDisturb_Settings';
import { CONST_ApplicationName } from '../constants';
import { SettingPage } from './SettingPage';

export const UserAlertSetting = defineComponent({
  name: 'UserAlertSetting',
  // DoNotDisturbSetting names this screen in its way back, so a rename must be made there too.
  setup: () => () => (
    <SettingPage title="Meldingen en niet storen">
      {() => (
        <WB_AlertsAndNotDisturb_Settings
          IsOnline={isOnline()}
          ApplicationId={CONST_ApplicationName()}
          Event_DNDToggled={() => navigateTo('/Velaro/DoNotDisturbSetting')}
        />
      )}
    </SettingPage>
  ),
});
