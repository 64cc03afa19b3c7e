/*
 * Makes a list component with two tabs out of a function that fetches totals and one that draws
 * the rows. The totals belong to the component and go to `RequestTabs`, which picks the tab and
 * calls back with it. That tab decides whether `block` is asked for the archive, and travels along
 * with the user's choice.
 */
import { defineComponent, type VNode } from 'vue';
import { integer, longInteger } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { ScreenViewType } from '../staticLists';
import { RequestTabs } from './RequestTabs';

type GetTotals = (inputs: {
  StoreId: number;
}) => Promise<{ Totals: { TotalRequested: number; TotalArchive: number } }>;
/**
 * The block knows nothing of tabs: it gets `IsArchive`, and its `Select` takes the choice alone.
 */
type Block<Chosen> = (given: {
  StoreId: number;
  IsArchive: boolean;
  Select: (chosen: Chosen) => unknown;
}) => VNode;

/** The user's own leave or availability: what is still to come, and the archive. A choice names its tab. */
export const ownList = <Chosen,>(name: string, fetchTotals: GetTotals, block: Block<Chosen>) =>
  defineComponent({
    name,
    props: {
      ...inputs({ StoreId: longInteger, ScreenViewTypeId: integer }),
      Select: event<[chosen: Chosen, ScreenViewTypeId: number]>(),
    },
    setup(props) {
      // The arrow puts off reading `GetTotals`, which is declared just below and does not exist
      // yet at this point.
      const { own, raise } = useBlock(props, { OnParametersChanged: (): unknown => GetTotals.refresh() });
      const GetTotals = useSource(
        { Totals: { TotalRequested: 0, TotalArchive: 0 } },
        () => fetchTotals({ StoreId: own.StoreId }),
        { live: true },
      );
      // The requested tab comes first below, which makes it the one shown when `ScreenViewTypeId`
      // names neither.
      const { requested, archive } = ScreenViewType;
      return () => {
        const { TotalRequested, TotalArchive } = GetTotals.data.Totals;
        return (
          <RequestTabs
            ScreenViewTypeId={own.ScreenViewTypeId}
            totals={GetTotals}
            tabs={[
              [requested, TotalRequested],
              [archive, TotalArchive],
            ]}
          >
            {(tab: number) =>
              block({
                StoreId: own.StoreId,
                IsArchive: tab === archive,
                Select: (chosen) => raise(props.Select, chosen, tab),
              })
            }
          </RequestTabs>
        );
      };
    },
  });
