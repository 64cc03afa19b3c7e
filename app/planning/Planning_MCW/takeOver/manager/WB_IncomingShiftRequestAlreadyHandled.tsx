/*
 * Lists the requests on which the manager has already decided, in one growing group. Each row ends
 * with the status tag, as the outcomes differ within the list.
 */
import { group } from '../../lists/RequestList';
import { useGrowingRows } from '../../lists/useRows';
import type { ShiftRequestStrRec } from '../../records';
import { WB_ShiftRequestStatusTag } from '../../shared/WB_ShiftRequestStatusTag';
import { Handled_GetShiftRequests } from '../serverActions';
import { searchedTab } from '../shared/searchedTab';

/**
 * This is the general tag, not `tagForColleague`: whether the reader was selected plays no part
 * for a manager.
 */
const tag = ({ ShiftRequestStatusId }: ShiftRequestStrRec) => (
  <WB_ShiftRequestStatusTag ShiftRequestStatusId={ShiftRequestStatusId} />
);

export const WB_IncomingShiftRequestAlreadyHandled = searchedTab(
  'WB_IncomingShiftRequestAlreadyHandled',
  {
    emptyTitle: 'Nog niets behandeld',
    emptyText: 'Hier vind je de overnames terug waarover je hebt beslist.',
  },
  (wish, row) => {
    const GetShiftRequestsByUserIdManager = useGrowingRows(
      async (MaxRecords) =>
        (await Handled_GetShiftRequests({ ...wish(), MaxRecords })).ManagerShiftRequestStrList,
    );
    return [group(GetShiftRequestsByUserIdManager, row(tag))];
  },
);
