/*
 * Draws the button that sends a request to the colleagues; it asks for confirmation with its own
 * action sheet, passes the host's Confirmed handler on, and is disabled while the host says there
 * is no connection.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import { boolean } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';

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
