/*
 * Renders the applicant's own request from its inputs: a status tag with a sentence, the facts of
 * the shift, the number of replies, and the colleague and manager involved. Nothing is fetched
 * here; the host passes the records in, and the render function reads the props again on each
 * pass. The blocks are built by small functions, two of which go to `DetailSection` as slots.
 */
import { defineComponent } from 'vue';
import { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { inputs } from '#app/platform/blocks/blocks';
import {
  CONST_ShiftRequestManagerLabel,
  CONST_ShiftRequestSentToColleaguesStatus,
  CONST_ShiftRequestSentToManagerStatus,
} from '../../constants';
import { Format_Description } from '../../formats';
import { UserDisplayStrRec } from '../../records';
import { DetailRow } from '../../shared/DetailRow';
import { DetailSection } from '../../shared/DetailSection';
import { WB_ShiftRequestStatusTag } from '../../shared/WB_ShiftRequestStatusTag';
import { askedOnRow, whenRow } from '../shared/detailRows';
import { repliesOf, replyProps } from '../shared/replies';
import { WB_ShiftRequestShowNumberOfReplies } from '../shared/WB_ShiftRequestShowNumberOfReplies';
import { WB_UserDisplayWithorWithOutEditSectionandTitle } from '../shared/WB_UserDisplayWithorWithOutEditSectionandTitle';

/**
 * These ids become the computed keys of `meanings`, so the sentence is found by
 * `ShiftRequestStatusId` alone. A status without a key gives undefined, which renders as an empty
 * paragraph.
 */
const { sentToColleagues, sentToManager, accepted, rejected, cancelled, automaticallyCancelled } =
  ShiftRequestStatus;

/** What the status means for the applicant. Another request can be about the same shift, and end otherwise. */
const meanings = {
  [sentToColleagues]: CONST_ShiftRequestSentToColleaguesStatus(),
  [sentToManager]: `${CONST_ShiftRequestSentToManagerStatus()}. Tot het besluit blijft de dienst van jou.`,
  [accepted]: 'Je hoeft deze dienst niet te werken.',
  [rejected]: 'Deze overname gaat niet door.',
  [cancelled]: 'Met dit verzoek zoek je niemand meer.',
  [automaticallyCancelled]: 'De dienst begon voordat er een besluit was.',
};

/** The applicant's view of a request. */
export const WB_ShiftRequestMyRequestDetailInfo = defineComponent({
  name: 'WB_ShiftRequestMyRequestDetailInfo',
  props: {
    ...inputs({
      ShiftRequest: ShiftRequestRec,
      Manager: UserDisplayStrRec,
      Selected: UserDisplayStrRec,
    }),
    ...replyProps,
  },
  setup(props) {
    // Tag and sentence read the same status id, so they change together.
    const status = () => (
      <div class="section-padded take-over-status">
        <WB_ShiftRequestStatusTag ShiftRequestStatusId={props.ShiftRequest.ShiftRequestStatusId} />
        <p>{meanings[props.ShiftRequest.ShiftRequestStatusId]}</p>
      </div>
    );
    const facts = () => (
      <>
        {whenRow(props.ShiftRequest)}
        <DetailRow label="Toelichting">{() => Format_Description(props.ShiftRequest.Description)}</DetailRow>
        {askedOnRow(props.ShiftRequest)}
      </>
    );
    // A `UserId` of 0 stands for nobody: `0 > 0` is false, and Vue renders false as nothing, title
    // included. With 17 the person appears under the given title.
    const person = (Title: string, UserDisplayStr: UserDisplayStrRec) =>
      UserDisplayStr.UserId > 0 && (
        <WB_UserDisplayWithorWithOutEditSectionandTitle Title={Title} UserDisplayStr={UserDisplayStr} />
      );
    // The manager needs two things to show: a status other than `sentToColleagues` and a `UserId`
    // above 0. The selected colleague depends on the `UserId` alone.
    return () => (
      <>
        <DetailSection>{status}</DetailSection>
        {person('Overgenomen door', props.Selected)}
        <DetailSection title="Dienst">{facts}</DetailSection>
        <WB_ShiftRequestShowNumberOfReplies {...repliesOf(props)} />
        {/* with the colleagues again, another one may decide */}
        {props.ShiftRequest.ShiftRequestStatusId !== sentToColleagues &&
          person(CONST_ShiftRequestManagerLabel(), props.Manager)}
      </>
    );
  },
});
