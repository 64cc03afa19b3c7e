/*
 * Lists the requests that wait for the manager's decision, in one growing group that takes its
 * wish from `searchedTab`.
 */
import { group } from '../../lists/RequestList';
import { useGrowingRows } from '../../lists/useRows';
import { ToHandle_GetRows } from '../serverActions';
import { searchedTab } from '../shared/searchedTab';

export const WB_IncomingShiftRequestToHandleInbox = searchedTab(
  'WB_IncomingShiftRequestToHandleInbox',
  {
    emptyTitle: 'Niets te behandelen',
    emptyText: 'Dient iemand een overname bij je in, dan zie je dat hier.',
  },
  (wish, row) => {
    const GetRows = useGrowingRows(
      async (MaxRecords) => (await ToHandle_GetRows({ ...wish(), MaxRecords })).Rows,
    );
    // `row()` gets no tag function here, unlike in the handled list.
    return [group(GetRows, row())];
  },
);
