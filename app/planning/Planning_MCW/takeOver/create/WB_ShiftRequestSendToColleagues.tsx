import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { boolean } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { ConfirmButton } from '../../shared/ConfirmButton';

export const WB_ShiftRequestSendToColleagues = defineComponent({
  name: 'WB_ShiftRequestSendToColleagues',
  props: { ...inputs({ IsOnline: boolean }), Confirmed: event() },
  setup: (props) => () => (
    <ConfirmButton
      sheet={ActionSheetCaller.sendToColleagues}
      disabled={!props.IsOnline}
      Confirmed={props.Confirmed}
    >
      {() => 'Versturen naar collega’s'}
    </ConfirmButton>
  ),
});
