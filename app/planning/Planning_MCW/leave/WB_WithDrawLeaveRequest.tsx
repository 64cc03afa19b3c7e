/*
 * Fits the shared withdraw button to leave: it supplies the action sheet, the server call and the
 * label, and passes both outcome events on from the host.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { LeaveRequest_Withdraw } from '#app/planning/Planning_MCS/requestActions';
import { longInteger } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { WithdrawButton } from '../shared/WithdrawButton';

export const WB_WithDrawLeaveRequest = defineComponent({
  name: 'WB_WithDrawLeaveRequest',
  props: { ...inputs({ LeaveRequestId: longInteger }), Withdrawn: event(), Refused: event() },
  // `withdraw` reads the id when it is called, not at setup, so a block that is handed another
  // request withdraws that one.
  setup: (props) => () => (
    <WithdrawButton
      sheet={ActionSheetCaller.withdrawLeaveRequest}
      withdraw={() => LeaveRequest_Withdraw({ LeaveRequestId: props.LeaveRequestId })}
      Withdrawn={props.Withdrawn}
      Refused={props.Refused}
    >
      {() => 'Aanvraag intrekken'}
    </WithdrawButton>
  ),
});
