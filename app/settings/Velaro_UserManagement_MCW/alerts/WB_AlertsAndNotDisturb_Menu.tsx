/*
 * Draws the menu row that leads to the alert settings; a tap is only passed on as
 * AlertSettingsClicked, so the host decides what opens.
 */
import { defineComponent } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { event, useBlock } from '#app/platform/blocks/blocks';

export const WB_AlertsAndNotDisturb_Menu = defineComponent({
  name: 'WB_AlertsAndNotDisturb_Menu',
  props: { AlertSettingsClicked: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_AlertSettings = () => raise(props.AlertSettingsClicked);
    return () => (
      <MenuRow icon="notifications" title="Meldingen en niet storen" Click={OnClick_AlertSettings} />
    );
  },
});
