/*
 * Fetches the leave requests of a store, current or archived, up to a growing MaxRecords, and
 * shows each with its span, its status and whether it has unread notifications. New parameters
 * refresh the source, and a click raises Select with the id of the request.
 */
import { defineComponent } from 'vue';
import { boolean, longInteger } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { WB_FormatRequestDateShort } from '../dates/WB_FormatRequestDateShort';
import { group, RequestList } from '../lists/RequestList';
import { RequestRow } from '../lists/RequestRow';
import { useGrowingRows } from '../lists/useRows';
import type { BooleanLeaveRequestLeaveRequestStatusRecord as Row } from '../records';
import { WB_LeaveRequestStatusTag } from '../shared/WB_LeaveRequestStatusTag';
import { GetLeaveRows } from './serverActions';

export const WB_LeaveRequestListBlock = defineComponent({
  name: 'WB_LeaveRequestListBlock',
  props: {
    ...inputs({ StoreId: longInteger, IsArchive: boolean }),
    Select: event<[LeaveRequestId: number]>(),
  },
  setup(props) {
    // Runs only on a later change of parameters, when GetRows below has been assigned.
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetRows.source.refresh() });
    // Takes StoreId and IsArchive from own at the time of the call, so a refresh never asks with
    // old values.
    const GetRows = useGrowingRows(async (MaxRecords) => (await GetLeaveRows({ ...own, MaxRecords })).Rows);
    // The request is unpacked from its record, and what stands beside it, the unread flag and the
    // status, is gathered in state.
    const row = ({ LeaveRequest: { Id, RequestTypeId, StartDateTime, EndDateTime }, ...state }: Row) => (
      <RequestRow
        icon="wb_sunny"
        iconClass="icon-circle-color-tertiary-light"
        HasUnreadNotifications={state.HasUnreadNotifications}
        Click={() => raise(props.Select, Id)}
      >
        {{
          // Passes just the three values that the span component declares as inputs.
          title: () => <WB_FormatRequestDateShort {...{ RequestTypeId, StartDateTime, EndDateTime }} />,
          // IsArchived comes from the list and not from the row, so the tags within one list agree
          // on it.
          status: () => (
            <WB_LeaveRequestStatusTag
              LeaveRequestStatus={state.LeaveRequestStatus}
              IsArchived={own.IsArchive}
            />
          ),
        }}
      </RequestRow>
    );
    // Reads own.IsArchive inside the render function, so the texts for an empty list change along
    // with the input.
    return () => (
      <RequestList
        groups={[group(GetRows, row)]}
        emptyTitle={own.IsArchive ? 'Je archief is leeg' : 'Geen verlof aangevraagd'}
        emptyText={
          own.IsArchive
            ? 'Verlof dat voorbij is, vind je hier terug.'
            : 'Vraag je verlof aan, dan zie je hier hoe het ervoor staat.'
        }
      />
    );
  },
});
