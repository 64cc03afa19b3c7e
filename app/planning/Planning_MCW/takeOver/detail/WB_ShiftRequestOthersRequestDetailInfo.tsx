/*
 * Fetches one request by its id and shows it to a colleague: who asks, when the shift is, and
 * where the request stands. `SourceView` gets the source and calls `view`, which reads the fetched
 * record and lets `statusOf` choose the sentence and whether a tag goes with it. The tag itself
 * comes from `tagForColleague`, so its wording matches that in the inbox lists.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { integer, longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { CONST_ShiftRequestSentToColleaguesStatus } from '../../constants';
import type { ShiftRequestDetailStrRec } from '../../records';
import { tagForColleague } from '../inbox/WB_ShiftRequestStatusTagByApplicant';
import { Others_GetShiftRequestById } from '../serverActions';
import { Applicant } from '../shared/Applicant';
import { WB_ShiftRequestDetailDate } from '../shared/WB_ShiftRequestDetailDate';

const { sentToColleagues, sentToManager, rejected, cancelled, automaticallyCancelled } = ShiftRequestStatus;

/** Where the request stands. The manager's decision is told only to those who offered to come. */
function statusOf(request: ShiftRequestDetailStrRec): { hasTag: boolean; line: string } {
  // The order of the tests matters: each return narrows what the later lines can still meet.
  const { ShiftRequestStatusId: status, UserName_CreatedBy: name } = request;
  // This is the reader's own answer, not the status of the request.
  const isAvailable = request.ShiftRequestUserStatusId === ShiftRequestUserStatus.accepted;
  if (status === sentToColleagues) return { hasTag: false, line: CONST_ShiftRequestSentToColleaguesStatus() };
  if (status === cancelled) return { hasTag: true, line: `Met dit verzoek zoekt ${name} niemand meer.` };
  if (status === automaticallyCancelled)
    return { hasTag: true, line: 'De dienst begon voordat er een besluit was.' };
  // Takes two cases together. With the request at the manager, an available reader gets the tag
  // and others just the line. Once it is decided, a reader who did not offer still gets this line:
  // status accepted with answer rejected gives `hasTag` false and the same sentence as before the
  // decision.
  if (status === sentToManager || !isAvailable)
    return { hasTag: isAvailable, line: `Verzoek ingediend bij leidinggevende door ${name}` };
  // From here on the reader has offered to come and the request is past the manager.
  if (request.IsSelected)
    return { hasTag: true, line: `Goedgekeurd: jij werkt deze dienst in plaats van ${name}.` };
  if (status === rejected) return { hasTag: true, line: 'Deze overname gaat niet door.' };
  // What remains is an approval in which somebody else was chosen.
  return {
    hasTag: true,
    line: 'Een andere collega neemt de dienst over. Je hoeft deze dienst niet te werken.',
  };
}

/** A colleague's view of somebody else's request. */
export const WB_ShiftRequestOthersRequestDetailInfo = defineComponent({
  name: 'WB_ShiftRequestOthersRequestDetailInfo',
  props: inputs({ ShiftRequestId: longInteger, Refresh: integer }),
  setup(props) {
    // The arrow function puts off the lookup of `GetShiftRequestById`, a const declared just
    // below. Naming its `refresh` directly here would throw, as the const has no value yet.
    const { own } = useBlock(props, { OnParametersChanged: (): unknown => GetShiftRequestById.refresh() });
    const GetShiftRequestById = useSource(
      Others_GetShiftRequestById.outputs(),
      () => Others_GetShiftRequestById(own),
      { live: true },
    );
    const view = () => {
      const request = GetShiftRequestById.data.ShiftRequestDetailStr;
      const { StartDateTime, EndDateTime, Description } = request;
      const { hasTag, line } = statusOf(request);
      return (
        <>
          <Applicant
            UserName={request.UserName_CreatedBy}
            Image={request.Avatar_CreatedBy}
            Department={request.Department_CreatedBy}
          />
          <WB_ShiftRequestDetailDate {...{ StartDateTime, EndDateTime, Description }} />
          <div class="section section-padded take-over-status">
            {hasTag && tagForColleague(request)}
            <p>{line}</p>
          </div>
        </>
      );
    };
    return () => <SourceView source={GetShiftRequestById}>{view}</SourceView>;
  },
});
