import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { event } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { ConfirmButton } from '../../shared/ConfirmButton';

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
