/*
 * Offers the manager the buttons to approve or reject a request, and shows the outcome in their
 * place once the status is no longer `sentToManager`. Both buttons run through `decide`, which
 * sends the decision and then raises `Decided` or `Refused`. The block does not change the status
 * itself: the outcome appears when the host passes in a new `ShiftRequestStatusId`.
 */
import { defineComponent } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { boolean, integer, longInteger, type Outcome } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { CONST_GetUnderAge } from '../../constants';
import { orLookAgain } from '../../outcomes';
import { ApplicationId } from '../constants';
import { Wrapper_ShiftRequestManagerApprove, Wrapper_ShiftRequestManagerReject } from '../serverActions';
import { WB_ShiftRequestManagerApprove } from './WB_ShiftRequestManagerApprove';
import { WB_ShiftRequestManagerReject } from './WB_ShiftRequestManagerReject';
import '../takeOver.css';

const { sentToColleagues, sentToManager, accepted, rejected, cancelled, automaticallyCancelled } =
  ShiftRequestStatus;

/**
 * `sentToManager` has no entry, as the buttons show in that status. The messages for accepted and
 * rejected serve twice: `decide` sends them along with `Decided`, and the block shows them
 * afterwards.
 */
const outcomes = {
  [sentToColleagues]: {
    Message: 'Er was niemand meer beschikbaar: de aanvrager zoekt verder',
    MaterialIconNameId: 'info_outline',
  },
  [accepted]: {
    Message: 'Je hebt de overname goedgekeurd',
    MaterialIconNameId: 'check',
    ExtendedClass: 'availability--accepted',
  },
  [rejected]: {
    Message: 'Je hebt de overname afgewezen',
    MaterialIconNameId: 'clear',
    ExtendedClass: 'availability--rejected',
  },
  [cancelled]: {
    Message: 'Met dit verzoek zoekt de aanvrager niemand meer',
    MaterialIconNameId: 'info_outline',
  },
  [automaticallyCancelled]: {
    Message: 'De dienst begon voordat er een besluit was',
    MaterialIconNameId: 'info_outline',
  },
};

/** The manager's decision, and afterwards how the request ended. */
export const WB_ShiftRequestDetailManagerBottom = defineComponent({
  name: 'WB_ShiftRequestDetailManagerBottom',
  props: {
    ...inputs({
      ShiftRequestId: longInteger,
      ShiftRequestStatusId: integer,
      IsApproveButtonEnabled: boolean,
      UserId: integer,
      IsUserUnderAge: boolean,
    }),
    Decided: event<[Message: string]>(),
    /** The request had changed in the meantime. */
    Refused: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    // Spreading `own` makes a new object, with the application id added to the inputs.
    const requestOf = () => ({ ...own, ApplicationId });
    // `status` only selects the message for the host, while `send` determines what happens on the
    // server. The two must therefore be paired correctly, as `approve` and `reject` do.
    async function decide(status: number, send: (request: ReturnType<typeof requestOf>) => Promise<Outcome>) {
      // Taken before the call, so inputs that change while it is under way do not alter what was
      // sent.
      const request = requestOf();
      const isDone = isAccepted(await orLookAgain(() => send(request)));
      // Exactly one of the two events follows an answer from the server. If the call throws,
      // neither is raised.
      await (isDone ? raise(props.Decided, outcomes[status].Message) : raise(props.Refused));
    }
    const approve = () => decide(accepted, Wrapper_ShiftRequestManagerApprove);
    const reject = () => decide(rejected, Wrapper_ShiftRequestManagerReject);

    // The warning about age informs and does not block: whether approval is possible depends on
    // `IsApproveButtonEnabled` alone. Rejecting needs no chosen colleague.
    const decision = () => (
      <>
        {own.IsUserUnderAge && (
          <WB_IconMessage
            Message={`Deze collega is jonger dan ${CONST_GetUnderAge()}. Kijk of de werktijden zijn toegestaan.`}
            MaterialIconNameId="warning"
            ExtendedClass="warning"
          />
        )}
        <div class="buttons">
          <WB_ShiftRequestManagerReject Confirmed={reject} />
          <WB_ShiftRequestManagerApprove IsEnabled={own.IsApproveButtonEnabled} Confirmed={approve} />
        </div>
      </>
    );
    // `aria-live` lets a screen reader announce the change from buttons to outcome. For example, a
    // status that goes from `sentToManager` to accepted replaces both buttons with "Je hebt de
    // overname goedgekeurd".
    return () => (
      <div class="take-over-actions" aria-live="polite">
        {own.ShiftRequestStatusId === sentToManager ? (
          decision()
        ) : (
          <WB_IconMessage {...outcomes[own.ShiftRequestStatusId]} />
        )}
      </div>
    );
  },
});
