/*
 * Chooses the applicant's buttons by the status of the request. While it is with colleagues, both
 * sending to the manager and withdrawing are offered; once it is with the manager, withdrawing
 * alone remains. The block keeps no state and passes the host's events down to the two buttons.
 */
import { defineComponent } from 'vue';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { boolean, integer, longInteger } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { WB_ShiftRequestSendToManager } from './WB_ShiftRequestSendToManager';
import { WB_ShiftRequestWithDrawMyRequest, withdrawalEvents } from './WB_ShiftRequestWithDrawMyRequest';
import '../takeOver.css';

const { sentToColleagues, sentToManager } = ShiftRequestStatus;

/** What the applicant can do with a request until it is decided. */
export const WB_ShitRequestWithDrawSendToManager = defineComponent({
  name: 'WB_ShitRequestWithDrawSendToManager',
  props: {
    ...inputs({ ShiftRequestId: longInteger, ShiftRequestStatusId: integer, HasUsers: boolean }),
    ...withdrawalEvents,
    Event_SentToManager: event(),
  },
  // For any other status the expression is false, which Vue renders as nothing, so the wrapping
  // div disappears as well.
  setup: (props) => () =>
    [sentToColleagues, sentToManager].includes(props.ShiftRequestStatusId) && (
      <div class="take-over-actions">
        {props.ShiftRequestStatusId === sentToColleagues && (
          <WB_ShiftRequestSendToManager
            HasUsers={props.HasUsers}
            Event_SentToManager={props.Event_SentToManager}
          />
        )}
        <WB_ShiftRequestWithDrawMyRequest
          ShiftRequestId={props.ShiftRequestId}
          Event_ShiftRequestWithDraw={props.Event_ShiftRequestWithDraw}
          Event_Refused={props.Event_Refused}
        />
      </div>
    ),
});
