/*
 * Hands the approval sheet and the host's own Confirmed event to the shared confirm button, so
 * carrying out the decision is left to the host. The button is disabled unless IsEnabled is true
 * and the phone is online.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import { boolean } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';

export const WB_ShiftRequestManagerApprove = defineComponent({
  name: 'WB_ShiftRequestManagerApprove',
  props: { ...inputs({ IsEnabled: boolean }), Confirmed: event() },
  setup: (props) => () => (
    <ConfirmButton
      sheet={ActionSheetCaller.managerApprove}
      disabled={!props.IsEnabled || !isOnline()}
      Confirmed={props.Confirmed}
    >
      {() => 'Goedkeuren'}
    </ConfirmButton>
  ),
});
