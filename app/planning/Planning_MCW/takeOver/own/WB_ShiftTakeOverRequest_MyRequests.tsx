/*
 * Puts two tabs over the user's own requests and shows a total with each. The totals come from one
 * read for the store, while the list block in a tab reads its own rows. The tab's id decides which
 * rows the list asks for, and goes along when a request is clicked, so that the host knows where
 * the user came from.
 */
import { defineComponent } from 'vue';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { RequestTabs } from '../../lists/RequestTabs';
import { LongIntegerLongInteger1Record } from '../../records';
import { ScreenViewType } from '../../staticLists';
import { MyRequests_GetTotals } from '../serverActions';
import { WB_ShiftTakeOverRequest_MyRequests_ListBlock } from './WB_ShiftTakeOverRequest_MyRequests_ListBlock';

const { relevant, archive } = ScreenViewType;

/** The user's own requests: those that run, and those whose shift is over. */
export const WB_ShiftTakeOverRequest_MyRequests = defineComponent({
  name: 'WB_ShiftTakeOverRequest_MyRequests',
  props: {
    ...inputs({ StoreId: longInteger, ScreenViewTypeId: integer }),
    Event_OnClickShiftRequest: event<[ShiftRequestId: number, Event_ScreenViewTypeId: number]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    const GetTotals = useSource(MyRequests_GetTotals.outputs(), () => MyRequests_GetTotals(own), {
      live: true,
    });
    // Called with a tab's id. The list raises just the ShiftRequestId; the id of the tab is added
    // here.
    const tab = (id: number) => (
      <WB_ShiftTakeOverRequest_MyRequests_ListBlock
        StoreId={own.StoreId}
        IsArchive={id === archive}
        OnClick_ShiftRequest={(ShiftRequestId) => raise(props.Event_OnClickShiftRequest, ShiftRequestId, id)}
      />
    );
    return () => {
      // Totals is a list of which the first row counts. While it is empty, a fresh record takes
      // its place, so that reading the sums below does not fail.
      const [sums = LongIntegerLongInteger1Record()] = GetTotals.data.Totals;
      return (
        <RequestTabs
          ScreenViewTypeId={own.ScreenViewTypeId}
          tabs={[
            [relevant, sums.RelevantSum],
            [archive, sums.ArchiveSum],
          ]}
          totals={GetTotals}
        >
          {tab}
        </RequestTabs>
      );
    };
  },
});
