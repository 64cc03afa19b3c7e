/*
 * Lists the requests that wait for the user's answer, in one group without a title. The rows come
 * from `Inbox_GetRows`, with the wish of `searchedTab` and a limit that `useGrowingRows` sets.
 */
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { group } from '../../lists/RequestList';
import { useGrowingRows } from '../../lists/useRows';
import type { ShiftRequestStrRec } from '../../records';
import { Inbox_GetRows } from '../serverActions';
import { searchedTab } from '../shared/searchedTab';
import { tagForColleague } from './WB_ShiftRequestStatusTagByApplicant';

/** A request that still waits for an answer needs no word about its status. */
const tagOnceTooLate = (request: ShiftRequestStrRec) =>
  request.ShiftRequestStatusId === ShiftRequestStatus.sentToColleagues ? undefined : tagForColleague(request);

export const WB_ShiftRequestInboxInbox = searchedTab(
  'WB_ShiftRequestInboxInbox',
  {
    emptyTitle: 'Geen nieuwe verzoeken',
    emptyText: 'Vraagt een collega je om een dienst over te nemen, dan zie je dat hier.',
  },
  (wish, row) => {
    const GetRows = useGrowingRows(
      async (MaxRecords) => (await Inbox_GetRows({ ...wish(), MaxRecords })).Rows,
    );
    // The tag function returns undefined while the request is with the colleagues, so those rows
    // carry no tag; a row in another status does.
    return [group(GetRows, row(tagOnceTooLate))];
  },
);
