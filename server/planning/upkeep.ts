// A request that nobody decided before its time came is over.
import { now } from '#app/platform';
import { expireLeaveRequests } from './leaveExpiry';
import { expireShiftRequests } from './shiftExpiry';

export async function closePastRequests(at = now()) {
  await expireShiftRequests(at);
  await expireLeaveRequests(at);
}
