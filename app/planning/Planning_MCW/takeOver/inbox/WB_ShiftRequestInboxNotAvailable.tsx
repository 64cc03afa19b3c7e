/*
 * Lists the requests the user has declined, in one growing group, each row marked with the circle
 * for "rejected".
 */
import { group } from '../../lists/RequestList';
import { useGrowingRows } from '../../lists/useRows';
import { NotAvailable_GetRows } from '../serverActions';
import { searchedTab } from '../shared/searchedTab';
import { answerCircle } from './answerCircle';

/**
 * Takes no request: the mark shows the user's answer, whatever became of the request since.
 */
const cross = () => answerCircle('rejected');

export const WB_ShiftRequestInboxNotAvailable = searchedTab(
  'WB_ShiftRequestInboxNotAvailable',
  {
    emptyTitle: 'Nog geen verzoeken',
    emptyText: 'Hier staan de diensten waarvoor je niet beschikbaar bent.',
  },
  (wish, row) => {
    const GetRows = useGrowingRows(
      async (MaxRecords) => (await NotAvailable_GetRows({ ...wish(), MaxRecords })).Rows,
    );
    return [group(GetRows, row(cross))];
  },
);
