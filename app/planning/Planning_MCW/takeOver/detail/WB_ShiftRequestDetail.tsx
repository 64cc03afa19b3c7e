/*
 * Fetches one request and shows it in one of two ways, depending on whether the current user
 * created it. Each fetch also has a follow-up: a request that is not handled here is reported to
 * the host, and any other is marked as read, after which the host hears its status.
 */
import { defineComponent } from 'vue';
import { SourceView } from '#app/look/SourceView';
import { Wrapper_ShiftRequestReadNotification } from '#app/planning/Planning_MCS/requestActions';
import { currentUserId } from '#app/platform';
import { event, useBlock, useSource } from '#app/platform/blocks/blocks';
import { markRead } from '../../outcomes';
import { Detail_GetShiftRequestById } from '../serverActions';
import { repliesOf, replyProps } from '../shared/replies';
import { WB_ShiftRequestMyRequestDetailInfo } from './WB_ShiftRequestMyRequestDetailInfo';
import { WB_ShiftRequestOthersRequestDetailInfo } from './WB_ShiftRequestOthersRequestDetailInfo';

/** One request, as its applicant or as a colleague sees it. Another `Refresh` reads it again. */
export const WB_ShiftRequestDetail = defineComponent({
  name: 'WB_ShiftRequestDetail',
  props: {
    ...replyProps,
    Event_ShiftRequestStatus:
      event<[ShiftRequestStatusId: number, IsMyShiftRequest: boolean, StartDateTime: string]>(),
    /** The request's store no longer handles this in the app. */
    Event_NotSupported: event(),
  },
  setup(props) {
    // GetShiftRequestById is declared below, so it may be used only inside this function and not
    // while useBlock runs.
    const { own, raise, later } = useBlock(props, {
      OnParametersChanged: (): unknown => GetShiftRequestById.refresh(),
    });
    const GetShiftRequestById = useSource(
      Detail_GetShiftRequestById.outputs(),
      () => Detail_GetShiftRequestById(own),
      {
        after: OnAfterFetch_GetShiftRequestById,
        live: true,
      },
    );
    const isMine = (): boolean => GetShiftRequestById.data.CreatedBy === currentUserId();

    function OnAfterFetch_GetShiftRequestById(): Promise<void> {
      // Returns before the marking, so a request that cannot be shown here is not marked as read.
      if (!GetShiftRequestById.data.IsShiftTakeOverAvailable) return raise(props.Event_NotSupported);
      // The status is told after a successful marking and also when the line dropped; when the
      // server declines it, its message is shown and the host hears nothing.
      return markRead(
        'WB_ShiftRequestDetail.OnAfterFetch_GetShiftRequestById',
        later,
        () => Wrapper_ShiftRequestReadNotification(own),
        tellStatus,
      );
    }
    // Calls the host's handler directly instead of through raise, since the marking may finish
    // when this block has already ended.
    function tellStatus() {
      const { ShiftRequestStatusId, StartDateTime } = GetShiftRequestById.data;
      return props.Event_ShiftRequestStatus?.(ShiftRequestStatusId, isMine(), StartDateTime);
    }

    const view = () => {
      // The manager and the selected colleague are passed on separately, and the remaining fields
      // form the request itself.
      const { Manager, Selected, IsShiftTakeOverAvailable, ...request } = GetShiftRequestById.data;
      // Draws nothing, as the host has been told and decides what to show instead.
      if (!IsShiftTakeOverAvailable) return;
      return isMine() ? (
        <WB_ShiftRequestMyRequestDetailInfo
          ShiftRequest={request}
          Manager={Manager}
          Selected={Selected}
          {...repliesOf(props)}
        />
      ) : (
        <WB_ShiftRequestOthersRequestDetailInfo ShiftRequestId={own.ShiftRequestId} Refresh={own.Refresh} />
      );
    };
    return () => <SourceView source={GetShiftRequestById}>{view}</SourceView>;
  },
});
