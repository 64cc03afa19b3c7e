// What the applicant's, the colleagues' and the manager's steps of a shift request share.
import { ModuleType, NotificationType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ShiftRequestRec, ShiftRequestUserRec } from '#app/planning/Planning_MCS/records';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { Refusal } from '../core/actions';
import type { Within } from '../core/database';
import { takeBackNotifications } from '../core/notifications';
import { sendPush } from '../core/pushes';
import { type Actor, momentOf } from '../users/actor';
import { User } from '../users/tables';
import { tell } from './notifications';
import { staffOf } from './shiftPeople';
import { dayOf } from './span';
import { ShiftRequest, ShiftRequestUser } from './tables';

export const undecided = [ShiftRequestStatus.sentToColleagues, ShiftRequestStatus.sentToManager];

export const requestBy = (id: number, within?: Within) =>
  ShiftRequest.first((q) => q.where('Id', '=', id), within);

export const nameOf = async (userId: number, within?: Within): Promise<string> =>
  (await User.first((q) => q.where('Id', '=', userId), within))?.Name ?? 'Een collega';

export const askedFor = (ShiftRequestId: number, within?: Within): Promise<ShiftRequestUserRec[]> =>
  ShiftRequestUser.rows((q) => q.where('ShiftRequestId', '=', ShiftRequestId).orderBy('Id'), within);

export const thoseWho = (answer: number, asked: ShiftRequestUserRec[]): number[] =>
  asked.flatMap((one) => (one.ShiftRequestUserStatusId === answer ? one.UserId : []));

/** The colleagues with their answers. Who has left the store can be counted on no more while it is undecided. */
export async function answersTo({ Id, StoreId, ShiftRequestStatusId }: ShiftRequestRec) {
  const asked = await askedFor(Id);
  if (!undecided.includes(ShiftRequestStatusId)) return asked;
  const staff = await staffOf(StoreId);
  return asked.filter(({ UserId }) => staff.includes(UserId));
}

export const availableFor = async (request: ShiftRequestRec): Promise<number[]> =>
  thoseWho(ShiftRequestUserStatus.accepted, await answersTo(request));

export const alreadySent = () =>
  new Refusal('Je hebt dit verzoek al verstuurd. Je vindt het bij Mijn overnameverzoeken.');

/** For somebody who comes too late: what has become of the request. */
export function alreadyClosed({ ShiftRequestStatusId }: ShiftRequestRec, advice = ''): Refusal {
  const ends = {
    [ShiftRequestStatus.sentToColleagues]: 'Dit verzoek is weer bij de collega’s.',
    [ShiftRequestStatus.cancelled]: 'Dit verzoek is intussen ingetrokken.',
    [ShiftRequestStatus.automaticallyCancelled]: 'Dit verzoek is verlopen: de dienst is al begonnen.',
  };
  return new Refusal(`${ends[ShiftRequestStatusId] ?? 'Dit verzoek is al behandeld.'} ${advice}`.trim());
}

/** Every change of a status goes this way. It ends the question to the manager; with the request, those to colleagues. */
export async function changeStatus(
  { Id: EntityId, ShiftRequestStatusId }: ShiftRequestRec,
  change: Partial<ShiftRequestRec> & { ShiftRequestStatusId: number },
  within?: Within,
): Promise<boolean> {
  if (!(await ShiftRequest.update(change, { Id: EntityId, ShiftRequestStatusId }, within))) return false;
  const about = { ModuleTypeId: ModuleType.shiftRequest, EntityId };
  const questions = [NotificationType.shiftSentToManager];
  if (!undecided.includes(change.ShiftRequestStatusId))
    questions.push(NotificationType.shiftSentToColleagues);
  for (const NotificationTypeId of questions)
    await takeBackNotifications({ ...about, NotificationTypeId }, within);
  return true;
}

/**
 * Moves a request on from the status in which it was read; refused when another step was first. False when the
 * same step was: the phone asked again while its first call was still under way, and that one tells the others.
 */
export async function moveShiftRequest(...step: Parameters<typeof changeStatus>): Promise<boolean> {
  if (await changeStatus(...step)) return true;
  const [{ Id }, change, within] = step;
  const present = await requestBy(Id, within);
  if (present && ShiftRequest.rec.equal(present, { ...present, ...change })) return false;
  throw new Refusal('Dit verzoek is intussen veranderd.');
}

export type Hours = Pick<ShiftRequestRec, 'StartDateTime' | 'EndDateTime'>;

/** Of one owner in one store they are one shift: hours can be mistyped, but two halves stay two. */
export const areAtOnce = (a: Hours, b: Hours): boolean =>
  a.StartDateTime < b.EndDateTime && b.StartDateTime < a.EndDateTime;
export const isWithin = (a: Hours, b: Hours): boolean =>
  b.StartDateTime <= a.StartDateTime && a.EndDateTime <= b.EndDateTime;
export const areNested = (a: Hours, b: Hours): boolean => isWithin(a, b) || isWithin(b, a);

/** What its owner asks in other requests for the same shift, as long as nobody has decided; wider ones stand first. */
export async function besides(request: ShiftRequestRec, within?: Within): Promise<ShiftRequestRec[]> {
  const { Id, CreatedBy, StoreId } = request;
  const open = await ShiftRequest.rows(
    (q) =>
      q
        .where('CreatedBy', '=', CreatedBy)
        .where('StoreId', '=', StoreId)
        .where('ShiftRequestStatusId', 'in', undecided)
        .where('Id', '!=', Id)
        .orderBy('StartDateTime')
        .orderBy('EndDateTime', 'desc'),
    within,
  );
  return open.filter((one) => areAtOnce(one, request));
}

/** For whom the search goes on: another request asks them for the same shift. */
export async function stillWanted(request: ShiftRequestRec): Promise<number[]> {
  const open = await besides(request);
  const asked = await Promise.all(open.map(({ Id }) => askedFor(Id)));
  const mayCome = asked
    .flat()
    .filter((one) => one.ShiftRequestUserStatusId !== ShiftRequestUserStatus.rejected);
  return [...mayCome.map(({ UserId }) => UserId), ...open.map(({ UserId_Manager }) => UserId_Manager)];
}

/** Who may still be given it: with a yes to another request for all of its hours. */
export async function stillAvailable(request: ShiftRequestRec): Promise<number[]> {
  const open = (await besides(request)).filter((one) => isWithin(request, one));
  const asked = await Promise.all(open.map(({ Id }) => askedFor(Id)));
  return thoseWho(ShiftRequestUserStatus.accepted, asked.flat());
}

/** For the way to a manager, which begins once a colleague can come and ends when it has been sent. */
export function mustBeWithColleagues({ ShiftRequestStatusId }: ShiftRequestRec) {
  if (ShiftRequestStatusId !== ShiftRequestStatus.sentToColleagues)
    throw new Refusal(
      'Dit verzoek kan niet meer naar een leidinggevende. Bij Mijn overnameverzoeken zie je hoe het ervoor staat.',
    );
}

export function mustBeAhead({ StartDateTime }: ShiftRequestRec, actor: Actor) {
  if (StartDateTime <= momentOf(actor)) throw new Refusal('Deze dienst is al begonnen.');
}

export async function tellAboutShift(
  actor: Actor,
  request: ShiftRequestRec,
  type: number,
  userIds: number[],
  textFor: (day: string) => string,
) {
  const about = `ShiftRequestId=${request.Id}`;
  const Message = (where: string) => textFor(dayOf(request) + where);
  const news = { Message, CreatedBy: actor.userId, CreatedOn: momentOf(actor) };
  const isManager = (id: number) => id === request.UserId_Manager;
  // a manager can also be one of the colleagues, and needs no word of the own decision
  const others = userIds.filter((id) => id !== actor.userId);
  const colleagues = others.filter((id) => !isManager(id));
  await tell(type, request, colleagues, { ...news, URL: `/Velaro/ShiftRequestDetail?${about}` });
  await tell(type, request, others.filter(isManager), {
    ...news,
    URL: `/Velaro/ShiftRequest_ManagerDetail?${about}`,
  });
}

/** Who was asked, or is to decide, and is not told of a step may still have the request open: there it is read again. */
export async function showToOthers({ Id, StoreId, UserId_Manager }: ShiftRequestRec, told: number[]) {
  const concerned = [...(await askedFor(Id)).map(({ UserId }) => UserId), UserId_Manager];
  const others = [...new Set(concerned)].filter((id) => id && !told.includes(id));
  const PushNotificationTypeId = PushNotificationType.shiftRequest_Change;
  const about = { ModuleTypeId: ModuleType.shiftRequest, StoreId, PushNotificationTypeId, Attribute1: Id };
  if (others.length) sendPush(others, { IsSilent: true }, about);
}

/** A manager cannot decide about it after all: the colleagues can answer again, and its owner goes on from there. */
export function returnToColleagues(request: ShiftRequestRec): Promise<boolean> {
  const { sentToColleagues, sentToManager } = ShiftRequestStatus;
  const atManager = { ...request, ShiftRequestStatusId: sentToManager };
  return changeStatus(atManager, { ShiftRequestStatusId: sentToColleagues });
}

export type Told = [userId: number, hours: Hours];

/**
 * Tells those who may still come, and the managers, each once for the same hours however many requests asked for
 * them; `informed` know more already. `reason` stands before what the owner no longer does.
 */
export async function tellWithdrawn(
  actor: Actor,
  withdrawn: ShiftRequestRec[],
  informed: Told[] = [],
  reason = '',
) {
  const told = [...informed];
  for (const request of withdrawn) {
    const { Id, CreatedBy, UserId_Manager, ShiftRequestStatusId } = request;
    const [name, asked] = [await nameOf(CreatedBy), await askedFor(Id)];
    const [wanted, counting] = [await stillWanted(request), await stillAvailable(request)];
    const unwanted = (userIds: number[]) => userIds.filter((id) => !wanted.includes(id));
    const tell = async (type: number, userIds: number[], textFor: (day: string) => string) => {
      const knows = (userId: number) => told.some(([id, hours]) => id === userId && isWithin(request, hours));
      const others = userIds.filter((id) => !knows(id));
      for (const id of others) told.push([id, request]);
      await tellAboutShift(actor, request, type, others, textFor);
    };
    const { shiftWithdrawnToManager, shiftWithdrawnToAsked, shiftWithdrawnToAvailable } = NotificationType;
    const isOver = (day: string) => `${name} ${reason}zoekt niemand meer voor de dienst van ${day}`;
    if (ShiftRequestStatusId === ShiftRequestStatus.sentToManager)
      await tell(shiftWithdrawnToManager, unwanted([UserId_Manager]), isOver);
    await tell(shiftWithdrawnToAsked, unwanted(thoseWho(ShiftRequestUserStatus.pending, asked)), isOver);
    const available = thoseWho(ShiftRequestUserStatus.accepted, asked);
    await tell(shiftWithdrawnToAvailable, unwanted(available), isOver);
    // who is asked in another request too would go on counting on this yes
    const misled = available.filter((id) => !counting.includes(id));
    const isWithdrawn = (day: string) => `Het verzoek van ${name} voor de dienst van ${day} is ingetrokken`;
    await tell(shiftWithdrawnToAvailable, misled, isWithdrawn);
    const informedUsers = told.map(([id]) => id);
    await showToOthers(request, informedUsers);
  }
}
