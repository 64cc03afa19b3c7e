/*
 * Shows a manager one request and keeps the host informed of what can be decided. After each fetch
 * it passes on the current choice with the fresh status, then marks the request as read. The block
 * for choosing a colleague reports to `tellSelection`, which stores the choice and raises
 * `SelectionChanged`; the next fetch repeats that stored choice. The decision itself is not taken
 * here.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { Wrapper_ShiftRequestReadNotificationAndCount } from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { markRead } from '../../outcomes';
import { DetailSection } from '../../shared/DetailSection';
import { WB_MoreDetails } from '../../shared/WB_MoreDetails';
import { Manager_GetShiftRequestById } from '../serverActions';
import { Applicant } from '../shared/Applicant';
import { askedOnRow, statusRow, whenRow } from '../shared/detailRows';
import { WB_ShiftRequestShowNumberOfReplies } from '../shared/WB_ShiftRequestShowNumberOfReplies';
import { WB_ShiftRequestDetailManagerUserSelect } from './WB_ShiftRequestDetailManagerUserSelect';
import { WB_ShiftRequestDetailManagerUserView } from './WB_ShiftRequestDetailManagerUserView';

/**
 * The order must match the arguments of `raise` in `tellSelection`. The status and the start time
 * come from the fetched request, the other three from the choice.
 */
export type Selection = [
  IsApproveButtonEnabled: boolean,
  UserId: number,
  ShiftRequestStatusId: number,
  ShiftRequestStartDateTime: string,
  IsUserUnderAge: boolean,
];

/** A request as its manager sees it. Another `Refresh` reads it again and keeps a choice that can still be made. */
export const WB_ShiftRequestDetailManager = defineComponent({
  name: 'WB_ShiftRequestDetailManager',
  props: {
    ...inputs({ ShiftRequestId: longInteger, StoreId: longInteger, Refresh: integer }),
    /** Also after every fetch, which may have brought another status. */
    SelectionChanged: event<Selection>(),
    SeeAllUserAnswer: event<[Event_ShiftRequestId: number]>(),
    ShiftRequestRead: event(),
  },
  setup(props) {
    // `GetShiftRequestById` is declared further down, so it is looked up inside the arrow
    // function, at the time of the call.
    const { own, raise, later } = useBlock(props, {
      OnParametersChanged: (): unknown => GetShiftRequestById.refresh(),
    });
    // Starts as "cannot approve, nobody chosen", so the first fetch reports approval as not
    // possible. A plain variable is enough, because the rendering does not read it. The type
    // follows the parameters of `tellSelection`, so the two cannot drift apart.
    let choice: Parameters<typeof tellSelection> = [false, 0, false];
    const GetShiftRequestById = useSource(
      Manager_GetShiftRequestById.outputs(),
      () => Manager_GetShiftRequestById(own),
      {
        after: OnAfterFetch_GetShiftRequestById,
        live: true,
      },
    );

    async function OnAfterFetch_GetShiftRequestById() {
      // Comes before the read mark, so the host has the new status without waiting for that call.
      await tellSelection(...choice);
      await markRead(
        'WB_ShiftRequestDetailManager.OnAfterFetch_GetShiftRequestById',
        later,
        () => Wrapper_ShiftRequestReadNotificationAndCount(own),
        () => props.ShiftRequestRead?.(),
      );
    }
    // Called from two sides: by the select block with a new choice, and after a fetch with the
    // stored one. If colleague 42, an adult, is chosen, `choice` becomes `[true, 42, false]`; a
    // live refresh then raises the same three values with the status and start time just fetched.
    function tellSelection(canApprove: boolean, UserId: number, IsUnderAge: boolean): Promise<void> {
      choice = [canApprove, UserId, IsUnderAge];
      const { ShiftRequestStatusId, StartDateTime } = GetShiftRequestById.data;
      return raise(
        props.SelectionChanged,
        canApprove,
        UserId,
        ShiftRequestStatusId,
        StartDateTime,
        IsUnderAge,
      );
    }

    const facts = () => (
      <>
        {whenRow(GetShiftRequestById.data)}
        {statusRow(GetShiftRequestById.data)}
        <WB_MoreDetails>{{ content: () => askedOnRow(GetShiftRequestById.data) }}</WB_MoreDetails>
      </>
    );
    const view = () => {
      // `Applicant` is renamed because the component of that name is used below. Without the new
      // name the record would shadow it, and `<Applicant>` would point at data.
      const { Applicant: asker, Selected, Description, ShiftRequestStatusId } = GetShiftRequestById.data;
      // Choosing is offered just while the request is at the manager, so the select block goes
      // away once the status changes. The chosen colleague is shown by `UserId` above 0, whatever
      // the status.
      return (
        <>
          <Applicant
            UserName={asker.UserName}
            Image={asker.Avatar}
            Department={asker.Department}
            says={Description}
          />
          <DetailSection>{facts}</DetailSection>
          {ShiftRequestStatusId === ShiftRequestStatus.sentToManager && (
            <WB_ShiftRequestDetailManagerUserSelect
              class="comes-first"
              ShiftRequestId={own.ShiftRequestId}
              Refresh={own.Refresh}
              SelectionChanged={tellSelection}
            />
          )}
          {Selected.UserId > 0 && <WB_ShiftRequestDetailManagerUserView UserDisplayStr={Selected} />}
          <WB_ShiftRequestShowNumberOfReplies
            ShiftRequestId={own.ShiftRequestId}
            Refresh={own.Refresh}
            Event_SeeAllUserAnswers={props.SeeAllUserAnswer}
          />
        </>
      );
    };
    return () => <SourceView source={GetShiftRequestById}>{view}</SourceView>;
  },
});
