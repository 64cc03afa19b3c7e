/*
 * Reads one leave request and shows its span, its status and the reactions to it. Changed
 * parameters refresh the source, and each fetch is followed by a hook that either reports the
 * request as not supported or hands the read notification and the status report to markRead. The
 * view and the hook both work from request.data, so they speak of the same fetched request.
 */
import { defineComponent } from 'vue';
import { Message_v2 } from '#app/libraries/DOvuri_Pat/Message_v2';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { Avatar } from '#app/look/Avatar';
import { SourceView } from '#app/look/SourceView';
import { Wrapper_LeaveRequestReadNotification } from '#app/planning/Planning_MCS/requestActions';
import { LeaveRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { WB_FormaRequestDateTimeRequested } from '../dates/WB_FormaRequestDateTimeRequested';
import { markRead } from '../outcomes';
import { DetailRow } from '../shared/DetailRow';
import { SpanSection } from '../shared/SpanSection';
import { WB_LeaveRequestStatusTag } from '../shared/WB_LeaveRequestStatusTag';
import './leave.css';
import { GetLeaveRequestById, type ReactionStrRec } from './serverActions';

/** What a status means for the employee, where its word does not say enough. */
const explanations: Record<number, string | undefined> = {
  [LeaveRequestStatus.draft]: 'Je aanvraag is nog niet verstuurd.',
  [LeaveRequestStatus.submitted]: 'Je krijgt een melding zodra je leidinggevende heeft besloten.',
  [LeaveRequestStatus.external]:
    'De uitkomst staat in een ander systeem. Vraag ernaar bij je leidinggevende.',
  [LeaveRequestStatus.automaticallyCancelled]: 'Er is niet op tijd besloten. Je hebt hiervoor geen verlof.',
};

/**
 * Keyed by Id, so that Vue matches each reaction to its own elements when the request is read
 * again.
 */
const reaction = ({ Id, UserName, UserAvatar, Comment, CreatedOn }: ReactionStrRec) => (
  <div class="leave-reaction" key={Id}>
    <Avatar Name={UserName} Image={UserAvatar} />
    <Message_v2 UserName={UserName} CreatedOn={CreatedOn} HasDayInTime>
      {{ content: () => Comment }}
    </Message_v2>
  </div>
);

/** One leave request, sent or still to be checked. A host that changes `Refresh` has it read again. */
export const WB_LeaveRequestDetail = defineComponent({
  name: 'WB_LeaveRequestDetail',
  props: {
    ...inputs({ LeaveRequestId: longInteger, Refresh: integer }),
    LeaveRequestStatus: event<[LeaveRequestStatusId: number]>(),
    NotSupported: event(),
    Edit: event(),
  },
  setup(props) {
    // request is assigned below, so this may run only after setup has got there. The value of
    // Refresh is not used anywhere: that it changes is enough to come here.
    const { own, raise, later } = useBlock(props, { OnParametersChanged: (): unknown => request.refresh() });
    // The id is taken from own at each fetch, so a refresh after a change of parameters asks for
    // the new request.
    const request = useSource(
      GetLeaveRequestById.outputs(),
      () => GetLeaveRequestById({ LeaveRequestId: own.LeaveRequestId }),
      {
        after: OnAfterFetch_GetLeaveRequestById,
        live: true,
      },
    );
    // A function declaration is hoisted, which lets the source above name it as its hook. It reads
    // request.data and so needs a finished fetch.
    function OnAfterFetch_GetLeaveRequestById(): Promise<void> {
      // Ends here only if the host listens to NotSupported; the request is then neither marked as
      // read nor is its status reported. Without that listener it goes on like any other request.
      if (request.data.IsNotSupported && props.NotSupported) return raise(props.NotSupported);
      // Both steps are passed as functions, so neither has run yet at this point. The status is
      // read when the last one is called, and a host without a LeaveRequestStatus listener is
      // skipped.
      return markRead(
        'WB_LeaveRequestDetail.OnAfterFetch_GetLeaveRequestById',
        later,
        () => Wrapper_LeaveRequestReadNotification({ LeaveRequestId: own.LeaveRequestId }),
        () => props.LeaveRequestStatus?.(request.data.LeaveRequestStatusRec.Id),
      );
    }

    function detail() {
      const { CreatedOn, LeaveRequestStatusRec: status, RequestDateSelectionRec, Reactions } = request.data;
      // Undefined for a status without an entry, in which case no message is shown.
      const explanation = explanations[status.Id];
      // For a draft the section's content is false, which Vue renders as nothing: there is no
      // request date or status to show yet, and the explanation says so instead. The heading for
      // reactions appears only if there is at least one.
      return (
        <>
          <SpanSection title="Je aanvraag" span={RequestDateSelectionRec} Edit={props.Edit}>
            {() =>
              status.Id !== LeaveRequestStatus.draft && [
                <DetailRow key="asked" label="Aanvraagdatum">
                  {() => <WB_FormaRequestDateTimeRequested DateTime={CreatedOn} />}
                </DetailRow>,
                <DetailRow key="status" label="Status">
                  {() => <WB_LeaveRequestStatusTag LeaveRequestStatus={status} />}
                </DetailRow>,
              ]
            }
          </SpanSection>
          {explanation && <WB_IconMessage MaterialIconNameId="info_outline" Message={explanation} />}
          {Reactions.length > 0 && <h2 class="label">Reactie</h2>}
          {Reactions.map(reaction)}
        </>
      );
    }
    // Passes detail itself and not its result, so that request.data is read when SourceView calls
    // it.
    return () => <SourceView source={request}>{detail}</SourceView>;
  },
});
