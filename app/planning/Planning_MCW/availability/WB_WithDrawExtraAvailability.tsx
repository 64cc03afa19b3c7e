/*
 * Offers the button that withdraws one extra availability: WithdrawButton gets the action sheet,
 * the delete call and the host's Withdrawn event.
 */
import { defineComponent } from 'vue';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/actionSheets';
import { Availability_Delete } from '#app/planning/Planning_MCS/requestActions';
import { longInteger } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { WithdrawButton } from '../shared/WithdrawButton';

export const WB_WithDrawExtraAvailability = defineComponent({
  name: 'WB_WithDrawExtraAvailability',
  props: { ...inputs({ AvailabilityId: longInteger }), Withdrawn: event() },
  // The id is read from props when withdraw runs, so it is the one the host passes at that moment.
  setup: (props) => () => (
    <WithdrawButton
      sheet={ActionSheetCaller.withdrawAvailability}
      withdraw={() => Availability_Delete({ AvailabilityId: props.AvailabilityId })}
      Withdrawn={props.Withdrawn}
    >
      {() => 'Beschikbaarheid intrekken'}
    </WithdrawButton>
  ),
});
