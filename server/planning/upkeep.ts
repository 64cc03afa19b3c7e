// A request that nobody decided before its time came is over.
import { LeaveRequestStatus, RequestType } from '#app/planning/Planning_MCS/staticLists';
import { now } from '#app/platform';
import { queryOver } from '../core/database';
import { expireShiftRequests } from './shiftExpiry';
import { dayBefore } from './span';
import { LeaveRequest } from './tables';

export async function closePastRequests(at = now()) {
  await expireShiftRequests(at);
  await queryOver({ LeaveRequest })
    .updateTable('LeaveRequest')
    .set({ LeaveRequestStatusId: LeaveRequestStatus.automaticallyCancelled })
    // a whole day can be asked for until it ends
    .where((eb) =>
      eb.or([
        eb('StartDateTime', '<=', dayBefore(at)),
        eb.and([eb('StartDateTime', '<=', at), eb('RequestTypeId', '!=', RequestType.day)]),
      ]),
    )
    .where('LeaveRequestStatusId', '=', LeaveRequestStatus.submitted)
    .execute();
}
