import { group } from '../../lists/RequestList';
import { useGrowingRows, useWholeRows } from '../../lists/useRows';
import { Available_GetPendingShiftRequests, Available_GetShiftRequests } from '../serverActions';
import { searchedTab } from '../shared/searchedTab';
import { tagForColleague } from './WB_ShiftRequestStatusTagByApplicant';

export const WB_ShiftRequestInboxAvailable = searchedTab(
  'WB_ShiftRequestInboxAvailable',
  { emptyTitle: 'Nog geen verzoeken', emptyText: 'Hier staan de diensten waarvoor je beschikbaar bent.' },
  (wish, row) => {
    const GetPendingShiftRequests = useGrowingRows(
      async (MaxRecords) =>
        (await Available_GetPendingShiftRequests({ ...wish(), MaxRecords })).PendingShiftRequestStrList,
    );
    const GetShiftRequests = useWholeRows(
      async () => (await Available_GetShiftRequests(wish())).ShiftRequestStrList,
    );
    return [
      group(GetPendingShiftRequests, row(tagForColleague), 'Wacht op een besluit'),
      group(GetShiftRequests, row(tagForColleague), 'Afgerond'),
    ];
  },
);
