/*
 * Hands the rejection sheet and the host's Confirmed event to the shared confirm button. Unlike
 * approval it needs no chosen colleague, so being offline is the one thing that disables it here.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import { event } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';

export const WB_ShiftRequestManagerReject = defineComponent({
  name: 'WB_ShiftRequestManagerReject',
  props: { Confirmed: event() },
  setup: (props) => () => (
    <ConfirmButton
      sheet={ActionSheetCaller.managerReject}
      kind="danger"
      disabled={!isOnline()}
      Confirmed={props.Confirmed}
    >
      {() => 'Afwijzen'}
    </ConfirmButton>
  ),
});
