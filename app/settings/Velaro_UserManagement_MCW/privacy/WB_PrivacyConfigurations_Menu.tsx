/*
 * Draws the menu row that leads to the privacy settings; a tap is only passed on as
 * PrivacySettingsClicked, and the host decides what opens.
 */
import { defineComponent } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { event, useBlock } from '#app/platform/blocks/blocks';

export const WB_PrivacyConfigurations_Menu = defineComponent({
  name: 'WB_PrivacyConfigurations_Menu',
  props: { PrivacySettingsClicked: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_PrivacySettings = () => raise(props.PrivacySettingsClicked);
    return () => <MenuRow icon="lock" title="Privacy" Click={OnClick_PrivacySettings} />;
  },
});
