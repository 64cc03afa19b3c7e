// Requests that can go no further because somebody has left.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { type DateTime, now } from '#app/platform';
import { managersOf, staffOf } from './shiftPeople';
import {
  availableFor,
  changeStatus,
  nameOf,
  returnToColleagues,
  showToOthers,
  tellAboutShift,
  tellWithdrawn,
  undecided,
} from './shifts';
import { ShiftRequest } from './tables';

const { sentToManager, cancelled } = ShiftRequestStatus;
const aDay = 24 * 3_600_000;

/** Since when each request lacks somebody. The people's data can miss them for some hours, and they come back. */
let lackingSince = new Map<string, DateTime>();

/** Runs every hour: sets free who said yes to a leaver, and gives back what no manager can decide any more. */
export async function settleForLeavers(at = now()) {
  const open = await ShiftRequest.rows((q) => q.where('ShiftRequestStatusId', 'in', undecided));
  const lacking = new Map<string, DateTime>();
  const withdrawn: ShiftRequestRec[] = [];
  for (const StoreId of new Set(open.map((one) => one.StoreId))) {
    const [staff, managers] = [await staffOf(StoreId), await managersOf(StoreId)];
    for (const request of open.filter((one) => one.StoreId === StoreId)) {
      const { Id, ShiftRequestStatusId, CreatedBy, UserId_Manager } = request;
      const isAtManager = ShiftRequestStatusId === sentToManager;
      const isLacking = {
        owner: !staff.includes(CreatedBy),
        manager: isAtManager && !managers.includes(UserId_Manager),
        colleague: isAtManager && !(await availableFor(request)).length,
      };
      const whom = (['owner', 'manager', 'colleague'] as const).find((one) => isLacking[one]);
      if (!whom) continue;
      const since = lackingSince.get(`${Id} ${whom}`) ?? at;
      lacking.set(`${Id} ${whom}`, since);
      if (Date.parse(at) - Date.parse(since) < aDay) continue;
      if (whom !== 'owner') await giveBack(request, whom, at);
      else if (await changeStatus(request, { ShiftRequestStatusId: cancelled })) withdrawn.push(request);
    }
  }
  lackingSince = lacking;
  // a manager would else take it that the owner comes
  await tellWithdrawn({ userId: 0, at }, withdrawn, [], 'werkt hier niet meer en ');
}

async function giveBack(request: ShiftRequestRec, whom: 'manager' | 'colleague', at: DateTime) {
  if (!(await returnToColleagues(request))) return;
  const { CreatedBy, UserId_Manager } = request;
  const manager = await nameOf(UserId_Manager);
  const textFor = {
    manager: (day: string) =>
      `${manager} beslist niet meer over je dienst van ${day}. Dien je verzoek in bij een andere leidinggevende`,
    colleague: (day: string) => `Niemand kan je dienst van ${day} nog overnemen. Vraag een andere collega`,
  }[whom];
  await tellAboutShift({ userId: 0, at }, request, NotificationType.shiftRequest, [CreatedBy], textFor);
  await showToOthers(request, [CreatedBy]);
}
