/*
 * Translates between a shift and the planning's general form for a part of a day. On the way in,
 * dates and times are joined into the form's selection; on the way out, the form's values are laid
 * over the shift.
 */
import { defineComponent } from 'vue';
import { RequestDateSelectionRec, type ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { atTime } from '../../forms/selection';
import { WB_RequestTypeCreatePartOfDay } from '../../forms/WB_RequestTypeCreatePartOfDay';
import { TimeTimeShiftRequestRecord } from '../../records';

/** The planning's form for a part of one day, filled with a shift. */
export const WB_ShiftRequestCreatePartOfDay = defineComponent({
  name: 'WB_ShiftRequestCreatePartOfDay',
  props: {
    ...inputs({ ShiftRequestRec: TimeTimeShiftRequestRecord }),
    ShiftRequestChange: event<[ShiftRequestRec]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    // The order of the spreads matters: the form's values win, and fields of the shift that the
    // form does not know stay as they were. The request type belongs to the form alone and is left
    // out.
    const OnChange_Rec = ({ RequestTypeId: _, ...shift }: RequestDateSelectionRec) =>
      raise(props.ShiftRequestChange, { ...own.ShiftRequestRec.ShiftRequest, ...shift });
    return () => {
      const { ShiftRequest, StartTime, EndTime } = own.ShiftRequestRec;
      const selection = RequestDateSelectionRec({
        StartDateTime: atTime(ShiftRequest.StartDateTime, StartTime),
        EndDateTime: atTime(ShiftRequest.EndDateTime, EndTime),
        Description: ShiftRequest.Description,
      });
      return (
        <WB_RequestTypeCreatePartOfDay
          RequestDateSelection={selection}
          RequestDateSelectionChange={OnChange_Rec}
        />
      );
    };
  },
});
