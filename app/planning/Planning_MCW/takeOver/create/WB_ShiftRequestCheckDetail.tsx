/*
 * Shows what is about to be sent and leads back to the step where it can be changed. The shift is
 * fetched here, while the list of colleagues fetches its own people from the same request id. As
 * long as the server has not refused the fetch, the request counts as unsaved work, also while
 * loading or after a dropped line.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { longInteger, refusalIn } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { holdWork } from '#app/platform/screens/navigation';
import { CheckDetail_GetShiftRequestById } from '../serverActions';
import { WB_ShiftRequestDetailDate } from '../shared/WB_ShiftRequestDetailDate';
import { WB_ShiftRequestListCollegas } from './WB_ShiftRequestListCollegas';

/** The shift and the colleagues once more, each with the way back to its step. */
export const WB_ShiftRequestCheckDetail = defineComponent({
  name: 'WB_ShiftRequestCheckDetail',
  props: {
    ...inputs({ ShiftRequestId: longInteger }),
    OnClick_EditBack: event<[IsCollegaEdit: boolean]>(),
    /** There is something to check, and so to send. */
    Shown: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const GetShiftRequestById = useSource(
      CheckDetail_GetShiftRequestById.outputs(),
      () => CheckDetail_GetShiftRequestById(own),
      {
        after: () => raise(props.Shown),
      },
    );
    // one that was sent is refused here
    holdWork({ isUnsaved: () => !refusalIn(GetShiftRequestById.error) });
    // Both ways back share one event: false leads to the shift, and the true from the list leads
    // to the colleagues. The request id that the list sends along is dropped, as the host's event
    // has no place for it.
    const sections = () => {
      const { StartDateTime, EndDateTime, Description } = GetShiftRequestById.data.ShiftRequest;
      return (
        <>
          <WB_ShiftRequestDetailDate
            {...{ StartDateTime, EndDateTime, Description }}
            OnClick_EditBack={() => raise(props.OnClick_EditBack, false)}
          />
          <WB_ShiftRequestListCollegas
            ShiftRequestId={own.ShiftRequestId}
            OnClick_EditBack={(_, IsCollegaEdit) => raise(props.OnClick_EditBack, IsCollegaEdit)}
          />
        </>
      );
    };
    return () => <SourceView source={GetShiftRequestById}>{sections}</SourceView>;
  },
});
