// A shift that starts while nobody has decided about it stays with its owner.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { now } from '#app/platform';
import { changeStatus, showToOthers, tellAboutShift, undecided } from './shifts';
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
    const { CreatedBy, StartDateTime } = request;
    const expired = { ShiftRequestStatusId: ShiftRequestStatus.automaticallyCancelled };
    if (!(await changeStatus(request, expired))) continue;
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
