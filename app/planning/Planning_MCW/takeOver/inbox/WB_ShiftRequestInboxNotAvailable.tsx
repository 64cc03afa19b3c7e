import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { Icon } from '#app/platform/blocks/Icon';
import { group } from '../../lists/RequestList';
import { useGrowingRows } from '../../lists/useRows';
import { NotAvailable_GetRows } from '../serverActions';
import { answerIcons } from '../shared/answerIcons';
import { searchedTab } from '../shared/searchedTab';

const cross = () => (
  <WB_IconCircle ExtendedClass="icon-circle--shift-request-rejected">
    {{ icon: () => <Icon name={answerIcons.rejected} /> }}
  </WB_IconCircle>
);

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
