// Leave that starts while nobody has decided about it was not granted.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { LeaveRequestRec } from '#app/planning/Planning_MCS/records';
import { LeaveRequestStatus, RequestType } from '#app/planning/Planning_MCS/staticLists';
import { now } from '#app/platform';
import { type Actor, momentOf } from '../users/actor';
import { tell } from './notifications';
import { daysOf, startOfDay } from './span';
import { LeaveRequest } from './tables';

export const tellAboutLeave = (
  actor: Actor,
  request: LeaveRequestRec,
  type: number,
  textFor: (days: string) => string,
) =>
  tell(type, request, [request.UserId], {
    Message: (where) => textFor(daysOf(request) + where),
    URL: `/Velaro/LeaveRequestDetail?LeaveRequestId=${request.Id}`,
    CreatedBy: actor.userId,
    CreatedOn: momentOf(actor),
  });

/** Runs every hour, and before a status is read or changed: none is ever an hour behind. */
export async function expireLeaveRequests(at = now()) {
  const { submitted, automaticallyCancelled } = LeaveRequestStatus;
  const started = await LeaveRequest.rows((q) =>
    q
      .where('LeaveRequestStatusId', '=', submitted)
      .where('StartDateTime', '<=', at)
      // a whole day can be asked for until it ends
      .where((eb) =>
        eb.or([eb('RequestTypeId', '!=', RequestType.day), eb('StartDateTime', '<', startOfDay(at))]),
      ),
  );
  for (const request of started) {
    const undecided = { Id: request.Id, LeaveRequestStatusId: submitted };
    if (await LeaveRequest.update({ LeaveRequestStatusId: automaticallyCancelled }, undecided))
      await tellAboutLeave(
        { userId: 0, at },
        request,
        NotificationType.leaveRequest,
        (days) => `Je aanvraag voor verlof ${days} is verlopen`,
      );
  }
}
