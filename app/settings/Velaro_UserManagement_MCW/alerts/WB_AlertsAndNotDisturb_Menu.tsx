import { defineComponent } from 'vue';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { IconRow } from '../IconRow';

export const WB_AlertsAndNotDisturb_Menu = defineComponent({
  name: 'WB_AlertsAndNotDisturb_Menu',
  props: { AlertSettingsClicked: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_AlertSettings = () => raise(props.AlertSettingsClicked);
    return () => (
      <IconRow icon="notifications" title="Meldingen en niet storen" Click={OnClick_AlertSettings} />
    );
  },
});
