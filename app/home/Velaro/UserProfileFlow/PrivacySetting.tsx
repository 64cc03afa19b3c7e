/*
 * Wraps the privacy block in a settings page, giving it the connection state and the application's
 * identifier.
 */
import { defineComponent } from 'vue';
import { isOnline } from '#app/platform/phone/network';
import { WB_PrivacyConfigurations_Settings } from '#app/settings/Velaro_UserManagement_MCW/privacy/WB_PrivacyConfigurations_Settings';
import { CONST_ApplicationName } from '../constants';
import { SettingPage } from './SettingPage';

export const PrivacySetting = defineComponent({
  name: 'PrivacySetting',
  // Without `above` the page falls back on 'Settings', so Back leads there directly.
  setup: () => () => (
    <SettingPage title="Privacy">
      {() => (
        <WB_PrivacyConfigurations_Settings IsOnline={isOnline()} ApplicationId={CONST_ApplicationName()} />
      )}
    </SettingPage>
  ),
});
