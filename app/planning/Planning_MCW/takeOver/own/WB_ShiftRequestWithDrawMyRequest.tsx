/*
 * Binds the shared withdraw button to the server action for withdrawing a shift request, and
 * passes both possible results on to the host as events.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { Wrapper_ShiftRequestWithDraw } from '#app/planning/Planning_MCS/requestActions';
import { longInteger } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { WithdrawButton } from '../../shared/WithdrawButton';

/**
 * Kept apart from the component so that a host can spread the same two events into its own props
 * and hand them through unchanged.
 */
export const withdrawalEvents = {
  Event_ShiftRequestWithDraw: event(),
  /** The request had changed in the meantime. */
  Event_Refused: event(),
};

export const WB_ShiftRequestWithDrawMyRequest = defineComponent({
  name: 'WB_ShiftRequestWithDrawMyRequest',
  props: { ...inputs({ ShiftRequestId: longInteger }), ...withdrawalEvents },
  // The action sits in a closure, so rendering does not start it and it takes the ShiftRequestId
  // that holds when it is called.
  setup: (props) => () => (
    <WithdrawButton
      sheet={ActionSheetCaller.withdrawShiftRequest}
      withdraw={() => Wrapper_ShiftRequestWithDraw(props)}
      Withdrawn={props.Event_ShiftRequestWithDraw}
      Refused={props.Event_Refused}
    >
      {() => 'Verzoek intrekken'}
    </WithdrawButton>
  ),
});
