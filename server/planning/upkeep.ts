// A request that nobody decided before its time came is over.
import { LeaveRequestStatus, RequestType, ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { now } from '#app/platform';
import { queryOver } from '../core/database';
import { dayBefore } from './span';
import { LeaveRequest, ShiftRequest } from './tables';

export async function closePastRequests(at = now()) {
  const { sentToColleagues, sentToManager } = ShiftRequestStatus;
  await queryOver({ ShiftRequest })
    .updateTable('ShiftRequest')
    .set({ ShiftRequestStatusId: ShiftRequestStatus.automaticallyCancelled })
    .where('StartDateTime', '<=', at)
    .where('ShiftRequestStatusId', 'in', [sentToColleagues, sentToManager])
    .execute();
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
