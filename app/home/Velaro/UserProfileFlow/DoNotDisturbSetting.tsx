/*
 * Wraps the do-not-disturb block in a settings page that lies under the alerts page instead of
 * directly under the settings.
 */
import { defineComponent } from 'vue';
import { isOnline } from '#app/platform/phone/network';
import { WB_DoNotDisturb } from '#app/settings/Velaro_UserManagement_MCW/doNotDisturb/WB_DoNotDisturb';
import { CONST_ApplicationName } from '../constants';
import { backTo, SettingPage } from './SettingPage';

export const DoNotDisturbSetting = defineComponent({
  name: 'DoNotDisturbSetting',
  // Saving takes the same way as the arrow and the Back key, so `above` and the target of Saved
  // must stay equal.
  setup: () => () => (
    <SettingPage title="Niet storen" above="UserAlertSetting">
      {() => (
        <WB_DoNotDisturb
          IsOnline={isOnline()}
          ApplicationId={CONST_ApplicationName()}
          Saved={() => backTo('UserAlertSetting')}
        />
      )}
    </SettingPage>
  ),
});
