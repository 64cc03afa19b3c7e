// A request that nobody decided before its time came is over.
import { LeaveRequestStatus, ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { now } from '#app/platform';
import { queryOver } from '../core/database';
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
    .where('StartDateTime', '<=', at)
    .where('LeaveRequestStatusId', '=', LeaveRequestStatus.submitted)
    .execute();
}
