/*
 * Ties the leave totals to the list block through ownList; what is selected is a number, not a
 * record.
 */
import { ownList } from '../lists/ownList';
import { GetLeaveTotals } from './serverActions';
import { WB_LeaveRequestListBlock } from './WB_LeaveRequestListBlock';

export const WB_LeaveRequestList = ownList<number>('WB_LeaveRequestList', GetLeaveTotals, (given) => (
  <WB_LeaveRequestListBlock {...given} />
));
