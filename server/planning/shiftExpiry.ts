// A shift that starts while nobody has decided about it stays with its owner.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { now } from '#app/platform';
import { staffOf } from './shiftPeople';
import { showToOthers, takeBackQuestions, tellAboutShift, tellWithdrawn, undecided } from './shifts';
import { ShiftRequest } from './tables';

/** Runs every hour, and before anybody is told a status: none is ever an hour behind. */
export async function expireShiftRequests(at = now()) {
  const started = await ShiftRequest.rows((q) =>
    q
      .where('ShiftRequestStatusId', 'in', undecided)
      .where('StartDateTime', '<=', at)
      .orderBy('EndDateTime', 'desc'),
  );
  const told = new Set<string>();
  for (const request of started) {
    const { Id, ShiftRequestStatusId, CreatedBy, StartDateTime } = request;
    const expired = { ShiftRequestStatusId: ShiftRequestStatus.automaticallyCancelled };
    if (!(await ShiftRequest.update(expired, { Id, ShiftRequestStatusId }))) continue;
    await takeBackQuestions(request);
    await showToOthers(request, [CreatedBy]);
    // several requests can be about one shift: told are the longest hours
    const shift = `${CreatedBy} ${StartDateTime}`;
    if (told.has(shift)) continue;
    told.add(shift);
    await tellAboutShift(
      { userId: 0, at },
      request,
      NotificationType.shiftExpired,
      [CreatedBy],
      (day) => `Je verzoek voor de dienst van ${day} is verlopen: de dienst blijft van jou`,
    );
  }
}

/** Who has left the store asks nobody any more, and can no longer withdraw it: those who said yes are set free. */
export async function withdrawForLeavers(at = now()) {
  const open = await ShiftRequest.rows((q) => q.where('ShiftRequestStatusId', 'in', undecided));
  const withdrawn: ShiftRequestRec[] = [];
  for (const StoreId of new Set(open.map((one) => one.StoreId))) {
    const staff = await staffOf(StoreId);
    for (const request of open.filter((one) => one.StoreId === StoreId && !staff.includes(one.CreatedBy))) {
      const { Id, ShiftRequestStatusId } = request;
      const change = { ShiftRequestStatusId: ShiftRequestStatus.cancelled };
      if (await ShiftRequest.update(change, { Id, ShiftRequestStatusId })) withdrawn.push(request);
    }
  }
  // a manager would else take it that the owner comes
  await tellWithdrawn({ userId: 0, at }, withdrawn, [], 'werkt hier niet meer en ');
}
