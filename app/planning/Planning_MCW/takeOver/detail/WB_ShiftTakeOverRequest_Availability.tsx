/*
 * Shows a colleague's own answer to a request and, while it can still be changed, the buttons to
 * do so. The source delivers both the answer and the status of the request; `area` turns these
 * into a message, buttons or both. After a button has sent its answer, `Answered` refreshes the
 * source and tells the host, so the message and the buttons follow from what the server returns
 * and not from a local copy.
 */
import { defineComponent } from 'vue';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { FailedRow } from '#app/look/SourceView';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { dateTime, integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isAhead } from '#app/platform/blocks/day';
import { Availability_GetShiftRequestById } from '../serverActions';
import { WB_ShiftTakeOverRequest_SetAvailable } from './WB_ShiftTakeOverRequest_SetAvailable';
import { WB_ShiftTakeOverRequest_SetReject } from './WB_ShiftTakeOverRequest_SetReject';
import '../takeOver.css';

const { accepted, rejected, pending } = ShiftRequestUserStatus;

/**
 * `pending` has no entry here, and `area` relies on that for its fallback to `tooLate`.
 */
const outcomes = {
  [accepted]: {
    Message: 'Beschikbaar voor overname',
    MaterialIconNameId: 'check',
    ExtendedClass: 'availability availability--accepted',
  },
  [rejected]: {
    Message: 'Niet beschikbaar voor overname',
    MaterialIconNameId: 'clear',
    ExtendedClass: 'availability availability--rejected',
  },
};
const tooLate = {
  Message: 'Je kunt geen antwoord meer geven op dit verzoek. ',
  MaterialIconNameId: 'info_outline',
  ExtendedClass: 'decision--text-rejected',
};

/** A colleague's answer, and while the request is with the colleagues the way to give or change it. */
export const WB_ShiftTakeOverRequest_Availability = defineComponent({
  name: 'WB_ShiftTakeOverRequest_Availability',
  props: {
    ...inputs({ ShiftRequestId: longInteger, ShiftRequestStartDateTime: dateTime, Refresh: integer }),
    Answered: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnParametersChanged: (): unknown => GetShiftRequestById.refresh(),
    });
    const GetShiftRequestById = useSource(
      Availability_GetShiftRequestById.outputs(),
      () => Availability_GetShiftRequestById(own),
      { live: true },
    );
    // the button turns until the new answer shows
    const Answered = () => Promise.all([GetShiftRequestById.refresh(), raise(props.Answered)]);

    const area = () => {
      const {
        ShiftRequestUserId,
        ShiftRequestUserStatusId: answer,
        ShiftRequestStatusId,
      } = GetShiftRequestById.data.ShiftTakeoverRequestStrDetailsStr;
      // Made before it is known whether the request is open. For a pending answer it holds the
      // `tooLate` text, which is right just when the request is closed; the open branch below
      // leaves it out for that answer.
      const outcome = <WB_IconMessage {...(outcomes[answer] ?? tooLate)} />;
      // Both conditions must hold: the request is still with the colleagues, and the start of the
      // shift passes `isAhead`. Otherwise the message stands alone, without buttons.
      const isOpen =
        ShiftRequestStatusId === ShiftRequestStatus.sentToColleagues &&
        isAhead(own.ShiftRequestStartDateTime);
      if (!isOpen) return outcome;
      const common = { ShiftRequestUserId, Answered };
      // The labels say "Toch" once there is an answer to go back on. After accepted, the message
      // shows with one button, "Toch niet beschikbaar"; while pending, there are two buttons and
      // no message.
      const [yes, no] =
        answer === pending
          ? ['Beschikbaar', 'Niet beschikbaar']
          : ['Toch beschikbaar', 'Toch niet beschikbaar'];
      return (
        <>
          {answer !== pending && outcome}
          <div class="buttons">
            {answer !== rejected && <WB_ShiftTakeOverRequest_SetReject Label={no} {...common} />}
            {answer !== accepted && <WB_ShiftTakeOverRequest_SetAvailable Label={yes} {...common} />}
          </div>
        </>
      );
    };
    // Nothing shows until the first fetch has succeeded or failed. Once `isFetched` is true it
    // wins over `error`, so a later failure leaves the last known answer in view instead of the
    // retry row.
    return () => {
      const { error, isFetched, refresh } = GetShiftRequestById;
      return (
        (error || isFetched) && (
          <div class="take-over-actions" aria-live="polite">
            {isFetched ? area() : <FailedRow retry={refresh} error={error} />}
          </div>
        )
      );
    };
  },
});
