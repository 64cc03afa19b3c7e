// A request that nobody decided before its time came is over, and so is one of somebody who has left.
import { now } from '#app/platform';
import { expireLeaveRequests } from './leaveExpiry';
import { expireShiftRequests } from './shiftExpiry';
import { settleForLeavers } from './shiftLeavers';

export async function closePastRequests(at = now()) {
  await expireShiftRequests(at);
  await settleForLeavers(at);
  await expireLeaveRequests(at);
}
