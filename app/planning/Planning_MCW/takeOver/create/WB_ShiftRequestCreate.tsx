/*
 * Shows the form for the shift with two notes below it. It keeps no copy of the record: the host's
 * one goes down to the form, and changes go straight from the form to the host.
 */
import { defineComponent } from 'vue';
import { dutchTimeOf } from '#app/libraries/DOvuri_Lib/dates';
import { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { holdWork } from '#app/platform/screens/navigation';
import { isFilledIn } from '../../forms/selection';
import { WB_ShiftRequestCreatePartOfDay } from './WB_ShiftRequestCreatePartOfDay';

export const WB_ShiftRequestCreate = defineComponent({
  name: 'WB_ShiftRequestCreate',
  props: { ...inputs({ ShiftRequestRec }), ShiftRequestChange: event<[ShiftRequestRec]>() },
  setup(props) {
    // Reads the props at each question, so the answer follows the record: a remark Feest counts as
    // unsaved, and the same record with an empty remark does not.
    holdWork({ isUnsaved: () => isFilledIn(props.ShiftRequestRec) });
    return () => {
      const ShiftRequest = props.ShiftRequestRec;
      // Worked out again at each drawing, so a record changed by the host brings its own times
      // along.
      const times = {
        StartTime: dutchTimeOf(ShiftRequest.StartDateTime),
        EndTime: dutchTimeOf(ShiftRequest.EndDateTime),
      };
      return (
        <>
          <WB_ShiftRequestCreatePartOfDay
            ShiftRequestRec={{ ShiftRequest, ...times }}
            ShiftRequestChange={props.ShiftRequestChange}
          />
          <p class="note">
            <Icon name="nights_stay" size={20} />
            Eindigt je dienst om middernacht of later? Regel de overname dan met je leidinggevende.
          </p>
          <p class="note">
            <Icon name="info_outline" size={20} />
            De dienst blijft van jou totdat je leidinggevende de overname goedkeurt.
          </p>
        </>
      );
    };
  },
});
