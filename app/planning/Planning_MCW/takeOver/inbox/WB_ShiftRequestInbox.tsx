/*
 * Shows the requests from colleagues in three tabs, with a count on each. The counts come from one
 * source of this block; the rows are fetched by the block of the tab itself. `RequestTabs`
 * receives the counts, the chosen tab id and the function `tab`, which makes the content for an
 * id.
 */
import { defineComponent } from 'vue';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { RequestTabs } from '../../lists/RequestTabs';
import { LongIntegerLongIntegerLongIntegerRecord } from '../../records';
import { ScreenViewType } from '../../staticLists';
import { Inbox_GetTotals } from '../serverActions';
import { WB_ShiftRequestInboxAvailable } from './WB_ShiftRequestInboxAvailable';
import { WB_ShiftRequestInboxInbox } from './WB_ShiftRequestInboxInbox';
import { WB_ShiftRequestInboxNotAvailable } from './WB_ShiftRequestInboxNotAvailable';

const { inbox, available, notAvailable } = ScreenViewType;
/**
 * The keys must cover the ids in the `tabs` list below: an id without an entry gives undefined,
 * and there would be no component to render.
 */
const blocks = {
  [inbox]: WB_ShiftRequestInboxInbox,
  [available]: WB_ShiftRequestInboxAvailable,
  [notAvailable]: WB_ShiftRequestInboxNotAvailable,
};

/** The requests that colleagues sent, by the user's answer. */
export const WB_ShiftRequestInbox = defineComponent({
  name: 'WB_ShiftRequestInbox',
  props: {
    ...inputs({ StoreId: longInteger, ScreenViewTypeId: integer }),
    ScreenViewTypeChange: event<[ScreenViewTypeId_New: number]>(),
    OnClickShiftRequest: event<[ShiftRequestId: number]>(),
  },
  setup(props) {
    const { own } = useBlock(props);
    const GetTotals = useSource(Inbox_GetTotals.outputs(), () => Inbox_GetTotals(own), { live: true });
    const tab = (id: number) => {
      // The capital letter is needed: JSX takes a lower-case name for an element tag and not for
      // this variable.
      const Block = blocks[id];
      return <Block StoreId={own.StoreId} OnClickShiftRequest={props.OnClickShiftRequest} />;
    };
    return () => {
      // The totals arrive as a list of which the first row counts. With an empty list the default
      // record steps in, so reading `sums.InboxSum` does not fail on undefined.
      const [sums = LongIntegerLongIntegerLongIntegerRecord()] = GetTotals.data.Totals;
      return (
        <RequestTabs
          ScreenViewTypeId={own.ScreenViewTypeId}
          tabs={[
            [inbox, sums.InboxSum],
            [available, sums.AvailableSum],
            [notAvailable, sums.NotAvailableSum],
          ]}
          totals={GetTotals}
          Change={props.ScreenViewTypeChange}
        >
          {tab}
        </RequestTabs>
      );
    };
  },
});
