import { defineComponent } from 'vue';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { IconRow } from '../IconRow';

export const WB_PrivacyConfigurations_Menu = defineComponent({
  name: 'WB_PrivacyConfigurations_Menu',
  props: { PrivacySettingsClicked: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_PrivacySettings = () => raise(props.PrivacySettingsClicked);
    return () => <IconRow icon="lock" title="Privacy" Click={OnClick_PrivacySettings} />;
  },
});
