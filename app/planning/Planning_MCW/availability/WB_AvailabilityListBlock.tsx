/*
 * Fetches the extra availabilities of a store, current or archived, up to the MaxRecords that
 * useGrowingRows supplies, and shows them as one group of rows. A changed parameter refreshes that
 * source. A click on a row raises Select with its whole record, not just its id.
 */
import { defineComponent } from 'vue';
import { boolean, longInteger } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { WB_FormatRequestDateShort } from '../dates/WB_FormatRequestDateShort';
import { group, RequestList } from '../lists/RequestList';
import { RequestRow } from '../lists/RequestRow';
import { useGrowingRows } from '../lists/useRows';
import type { AvailabilityStrRec } from '../records';
import { GetAvailabilityRows } from './serverActions';

export const WB_AvailabilityListBlock = defineComponent({
  name: 'WB_AvailabilityListBlock',
  props: { ...inputs({ StoreId: longInteger, IsArchive: boolean }), Select: event<[AvailabilityStrRec]>() },
  setup(props) {
    // GetRows is declared below, so this arrow may run only after setup has assigned it. The
    // explicit return type keeps the types of the two from depending on each other.
    const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetRows.source.refresh() });
    // Spreads own at each call, so a refresh asks with the StoreId and IsArchive of that moment.
    const GetRows = useGrowingRows(
      async (MaxRecords) => (await GetAvailabilityRows({ ...own, MaxRecords })).Rows,
    );
    const row = (one: AvailabilityStrRec) => (
      <RequestRow key={one.AvailabilityId} icon="event_available" Click={() => raise(props.Select, one)}>
        {{
          title: () => (
            <WB_FormatRequestDateShort
              RequestTypeId={one.RequestType_Id}
              StartDateTime={one.StartDateTime}
              EndDateTime={one.EndDateTime}
            />
          ),
        }}
      </RequestRow>
    );
    return () => (
      <RequestList
        groups={[group(GetRows, row)]}
        emptyTitle={own.IsArchive ? 'Je archief is leeg' : 'Nog niets doorgegeven'}
        emptyText={
          own.IsArchive
            ? 'Wat voorbij is, vind je hier terug.'
            : 'Kun je extra werken? Geef het door met de plus bovenaan.'
        }
      />
    );
  },
});
