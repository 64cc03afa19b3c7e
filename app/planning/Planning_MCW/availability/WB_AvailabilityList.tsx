/*
 * Hands ownList the totals action and a renderer for the rows; the inputs that the renderer is
 * given go on to the block unchanged.
 */
import { ownList } from '../lists/ownList';
import type { AvailabilityStrRec } from '../records';
import { GetAvailabilityTotals } from './serverActions';
import { WB_AvailabilityListBlock } from './WB_AvailabilityListBlock';

export const WB_AvailabilityList = ownList<AvailabilityStrRec>(
  'WB_AvailabilityList',
  GetAvailabilityTotals,
  (given) => <WB_AvailabilityListBlock {...given} />,
);
