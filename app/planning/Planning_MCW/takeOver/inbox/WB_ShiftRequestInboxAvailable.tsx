/*
 * Lists the requests for which the user is available, in two groups: those waiting for a decision
 * and those that are finished. `searchedTab` supplies `wish` for the query and `row` for drawing a
 * request; each group has its own source and its own tag.
 */
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { group } from '../../lists/RequestList';
import { useGrowingRows, useWholeRows } from '../../lists/useRows';
import type { ShiftRequestStrRec } from '../../records';
import { Available_GetPendingShiftRequests, Available_GetShiftRequests } from '../serverActions';
import { searchedTab } from '../shared/searchedTab';
import { answerCircle } from './answerCircle';
import { tagForColleague } from './WB_ShiftRequestStatusTagByApplicant';

/** The answer, until there is more to say: the request has gone to a manager. */
const answerOrTag = (request: ShiftRequestStrRec) =>
  request.ShiftRequestStatusId === ShiftRequestStatus.sentToColleagues
    ? answerCircle('accepted')
    : tagForColleague(request);

export const WB_ShiftRequestInboxAvailable = searchedTab(
  'WB_ShiftRequestInboxAvailable',
  { emptyTitle: 'Nog geen verzoeken', emptyText: 'Hier staan de diensten waarvoor je beschikbaar bent.' },
  (wish, row) => {
    // `wish()` is called inside the fetch, so each fetch takes the wish of that moment.
    // `MaxRecords` comes from `useGrowingRows`.
    const GetPendingShiftRequests = useGrowingRows(
      async (MaxRecords) =>
        (await Available_GetPendingShiftRequests({ ...wish(), MaxRecords })).PendingShiftRequestStrList,
    );
    // No `MaxRecords` here: the finished requests are asked for without a limit from this side.
    const GetShiftRequests = useWholeRows(
      async () => (await Available_GetShiftRequests(wish())).ShiftRequestStrList,
    );
    return [
      group(GetPendingShiftRequests, row(answerOrTag), 'Wacht op een besluit'),
      group(GetShiftRequests, row(tagForColleague), 'Afgerond'),
    ];
  },
);
