/*
 * Shows a manager two tabs, to handle and already handled, each with its count. Whenever the
 * totals have been fetched, `recount` also updates the counter on the phone and reports that
 * through `Counted`. A click on a row leaves this block together with the id of the tab it came
 * from.
 */
import { defineComponent } from 'vue';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Update_CounterManager } from '../../counters';
import { RequestTabs } from '../../lists/RequestTabs';
import { LongIntegerLongIntegerRecord } from '../../records';
import { ScreenViewType } from '../../staticLists';
import { Manager_GetTotals } from '../serverActions';
import { WB_IncomingShiftRequestAlreadyHandled } from './WB_IncomingShiftRequestAlreadyHandled';
import { WB_IncomingShiftRequestToHandleInbox } from './WB_IncomingShiftRequestToHandleInbox';

const { toHandle, alreadyHandled } = ScreenViewType;

/** The requests that were sent to the user as a manager. */
export const WB_IncomingShiftRequestToHandle = defineComponent({
  name: 'WB_IncomingShiftRequestToHandle',
  props: {
    ...inputs({ StoreId: longInteger, ScreenViewTypeId: integer }),
    SeeShiftRequestDetail: event<[Event_ShiftRequestId: number, Event_ScreenViewTypeId: number]>(),
    /** The counts on the phone are new. */
    Counted: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    // `recount` can be named before its place in the code because function declarations are
    // hoisted.
    const GetTotals = useSource(Manager_GetTotals.outputs(), () => Manager_GetTotals(own), {
      after: recount,
      live: true,
    });
    async function recount() {
      // The counter is updated before `Counted` is called, so the host reads the new numbers. A
      // failure goes to `unlessUnreachable`; if that throws, `Counted` is not called.
      await Update_CounterManager(own.StoreId).catch(unlessUnreachable);
      await props.Counted?.(); // also when the user has gone back by then
    }
    const tab = (id: number) => {
      // Any id other than `toHandle` gives the handled list, so a third tab would need a case of
      // its own here.
      const Block =
        id === toHandle ? WB_IncomingShiftRequestToHandleInbox : WB_IncomingShiftRequestAlreadyHandled;
      // The list reports just the request. The tab id is added here, since `SeeShiftRequestDetail`
      // carries both.
      return (
        <Block
          StoreId={own.StoreId}
          OnClickShiftRequest={(request) => raise(props.SeeShiftRequestDetail, request, id)}
        />
      );
    };
    return () => {
      // An empty list of totals falls back to the default record, so both tabs can still be drawn.
      const [sums = LongIntegerLongIntegerRecord()] = GetTotals.data.Totals;
      return (
        <RequestTabs
          ScreenViewTypeId={own.ScreenViewTypeId}
          tabs={[
            [toHandle, sums.InboxValueSum],
            [alreadyHandled, sums.AnsweredValueSum],
          ]}
          totals={GetTotals}
        >
          {tab}
        </RequestTabs>
      );
    };
  },
});
