// Who takes a shift over from one owner takes none from another at the same hours.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { Refusal } from '../core/actions';
import type { Within } from '../core/database';
import type { Actor } from '../users/actor';
import { UserStore } from '../users/tables';
import {
  areAtOnce,
  areNested,
  availableFor,
  type Hours,
  nameOf,
  returnToColleagues,
  showToOthers,
  stillAvailable,
  tellAboutShift,
  undecided,
} from './shifts';
import { hoursOf } from './span';
import { ShiftRequest, ShiftRequestUser } from './tables';

const { accepted: yes, rejected: no } = ShiftRequestUserStatus;

/** What somebody takes over from another owner at these hours, in whichever store, and has not handed on. */
export async function takenOver(userId: number, request: ShiftRequestRec, within: Within) {
  const stores = await UserStore.rows((q) => q.where('UserId', '=', userId), within);
  const storeIds = stores.map(({ StoreId }) => StoreId);
  const granted = await ShiftRequest.rows(
    (q) =>
      q
        .where('ShiftRequestStatusId', '=', ShiftRequestStatus.accepted)
        .where('StartDateTime', '<', request.EndDateTime)
        .where('EndDateTime', '>', request.StartDateTime)
        .where('StoreId', 'in', storeIds)
        .where((eb) => eb.or([eb('CreatedBy', '=', userId), eb('UserId_Selected', '=', userId)]))
        .orderBy('CreatedOn')
        .orderBy('Id'),
    within,
  );
  return granted.find((one, i) => {
    if (one.UserId_Selected !== userId || one.CreatedBy === request.CreatedBy) return false;
    const handedOn = granted.slice(i).filter((later) => later.CreatedBy === userId && areNested(one, later));
    const freed = handedOn.reduce((sum, later) => sum + shared(one, request, later), 0);
    return shared(one, request) - freed > halfAnHour;
  });
}

/** Shifts may touch, and hours can be mistyped. */
const halfAnHour = 30 * 60_000;
/** How long all of them last at once, in milliseconds. */
function shared(...spans: Hours[]): number {
  const start = Math.max(...spans.map(({ StartDateTime }) => Date.parse(StartDateTime)));
  const end = Math.min(...spans.map(({ EndDateTime }) => Date.parse(EndDateTime)));
  return Math.max(0, end - start);
}

export async function mustBeFree(userId: number, request: ShiftRequestRec, within: Within) {
  const taken = await takenOver(userId, request, within);
  if (!taken) return;
  const owner = await nameOf(taken.CreatedBy, within);
  throw new Refusal(
    `Je neemt dan al de dienst van ${owner} over (${hoursOf(taken)}). Wil je ruilen, overleg dan met je leidinggevende.`,
  );
}

/** With a shift granted to somebody, the yes to other owners for those hours becomes a no. Answers their requests. */
export async function endOtherYeses(UserId: number, granted: ShiftRequestRec, within: Within) {
  const given = await ShiftRequestUser.rows(
    (q) => q.where('UserId', '=', UserId).where('ShiftRequestUserStatusId', '=', yes),
    within,
  );
  const ids = given.map(({ ShiftRequestId }) => ShiftRequestId);
  const open = await ShiftRequest.rows(
    (q) => q.where('Id', 'in', ids).where('ShiftRequestStatusId', 'in', undecided),
    within,
  );
  const ended = open.filter((one) => shared(one, granted) > halfAnHour);
  for (const { Id: ShiftRequestId } of ended)
    await ShiftRequestUser.update({ ShiftRequestUserStatusId: no }, { UserId, ShiftRequestId }, within);
  return ended;
}

/** Each owner hears it once for a shift, however many requests asked for it, and can ask somebody else at once. */
export async function tellOfEndedYeses(colleague: Actor, requests: ShiftRequestRec[]) {
  const name = await nameOf(colleague.userId);
  for (const [i, request] of requests.entries()) {
    const { CreatedBy } = request;
    if (!(await availableFor(request)).length) await returnToColleagues(request);
    const isTold = requests.slice(0, i).some((one) => one.CreatedBy === CreatedBy && areAtOnce(one, request));
    const others = [...(await availableFor(request)), ...(await stillAvailable(request))];
    const advice = others.length ? '' : '. Vraag een andere collega';
    await tellAboutShift(
      colleague,
      request,
      NotificationType.shiftRequest,
      isTold ? [] : [CreatedBy],
      (day) => `${name} kan je dienst van ${day} toch niet overnemen${advice}`,
    );
    await showToOthers(request, [CreatedBy]);
  }
}
