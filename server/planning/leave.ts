// Leave: a draft until its employee sends it, decided by a manager, withdrawn while it is open.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { LeaveRequestRec, RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import {
  LeaveRequest_Withdraw,
  Wrapper_LeaveRequestCreateOrUpdate_Minimum,
  WrapperClient_UpdateMyLeaveRequest_New,
} from '#app/planning/Planning_MCS/requestActions';
import { LeaveRequestStatus, LeaveRequestStatusGroup } from '#app/planning/Planning_MCS/staticLists';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { logFault } from '../core/log';
import { everyHour, hoursAgo } from '../core/upkeep';
import { isStandIn } from '../directory/settings';
import { type Actor, momentOf, mustManage } from '../users/actor';
import { storeOffering } from './features';
import { expireLeaveRequests, tellAboutLeave } from './leaveExpiry';
import { managersOf } from './shiftPeople';
import { spanOf } from './span';
import { LeaveRequest, LeaveRequestReaction } from './tables';

const { draft, submitted, accepted, rejected, external, cancelled, automaticallyCancelled } =
  LeaveRequestStatus;

/**
 * A request of somebody else gives the same refusal as one that does not exist, so the answer does
 * not reveal which ids are in use.
 */
export async function ownRequest(id: number, userId: number) {
  const request = await LeaveRequest.first((q) => q.where('Id', '=', id).where('UserId', '=', userId));
  if (!request) throw new Refusal('Deze verlofaanvraag is er niet, of is niet van jou.');
  return request;
}

export const alreadySent = () =>
  new Refusal('Je hebt deze verlofaanvraag al verstuurd. Je vindt die bij Mijn verlof.');

/** Moves a request on from a status; refused when somebody else was first. */
async function move(Id: number, from: number, LeaveRequestStatusId: number, within?: Within) {
  // The old status is part of the condition, so checking and changing are one statement. No row
  // changed means that the status was no longer `from`; inside a transaction the refusal also
  // undoes what was written before it.
  if (!(await LeaveRequest.update({ LeaveRequestStatusId }, { Id, LeaveRequestStatusId: from }, within)))
    throw new Refusal('Deze verlofaanvraag is intussen veranderd.');
}

/** Somebody's request in this status for just this leave. */
async function findSame(userId: number, status: number, wish: Partial<LeaveRequestRec>, within: Within) {
  const own = await LeaveRequest.rows(
    (q) => q.where('UserId', '=', userId).where('LeaveRequestStatusId', '=', status),
    within,
  );
  // Lays the wish over each row and looks whether that changes anything. Fields that the wish
  // leaves out come from the row itself and cannot make a difference.
  return own.find((one) => LeaveRequest.rec.equal(one, { ...one, ...wish }));
}

/** Saves a draft and answers its id; 0 makes a new one. */
export async function saveLeaveRequest(
  actor: Actor,
  id: number,
  wantedStore: number,
  selection: RequestDateSelectionRec,
): Promise<number> {
  const { userId: UserId } = actor;
  const StoreId = await storeOffering('IsLeaveRequestAvailable', actor, wantedStore);
  // The span is worked out against the actor's moment, not the clock, which lets the demonstration
  // ask for leave that is past by now.
  const wish = { StoreId, ...spanOf(selection, momentOf(actor)) };
  if (id) {
    await ownRequest(id, UserId);
    // Ownership has been checked, so no row changed means that the request is no longer a draft.
    // With the status in the condition, a sending that comes in between is noticed too.
    if (!(await LeaveRequest.update(wish, { Id: id, LeaveRequestStatusId: draft }))) throw alreadySent();
    return id;
  }
  return transaction(async (within) => {
    // the phone asks again when it missed the answer
    const same = await findSame(UserId, draft, wish, within);
    if (same) return same.Id;
    const row = { ...wish, UserId, LeaveRequestStatusId: draft, CreatedOn: momentOf(actor) };
    return LeaveRequest.create(LeaveRequest.rec(row), within);
  });
}

export async function sendLeaveRequest(actor: Actor, id: number) {
  const request = await ownRequest(id, actor.userId);
  // Sending twice is no error: the second call finds the work done and stops quietly.
  if (request.LeaveRequestStatusId === submitted) return;
  if (request.LeaveRequestStatusId !== draft) throw new Refusal('Deze verlofaanvraag is al behandeld.');
  // Checked again, as the store may have stopped handling leave here since the draft was saved.
  await storeOffering('IsLeaveRequestAvailable', actor, request.StoreId);
  const wish = { StoreId: request.StoreId, ...spanOf(request, momentOf(actor)) };
  await transaction(async (within) => {
    const same = await findSame(actor.userId, submitted, wish, within);
    // The request itself has become submitted since it was read above, by another call for the
    // same sending.
    if (same?.Id === id) return;
    // the user missed the answer to the sending, and began anew
    if (same)
      throw new Refusal(
        'Je hebt dit verlof al aangevraagd. Wil je het opnieuw vragen, trek dan eerst je vorige aanvraag in.',
      );
    // it is asked for now, however long the draft has lain
    await move(id, draft, submitted, within);
    await LeaveRequest.update({ CreatedOn: momentOf(actor) }, { Id: id }, within);
  });
}

export async function withdrawLeaveRequest(actor: Actor, id: number) {
  // Goes first, so that leave which has already started is refused as expired instead of being
  // withdrawn.
  await expireLeaveRequests(momentOf(actor));
  const { LeaveRequestStatusId } = await ownRequest(id, actor.userId);
  if (LeaveRequestStatusId === cancelled) return;
  if (LeaveRequestStatusId === automaticallyCancelled)
    throw new Refusal('Deze verlofaanvraag is al verlopen.');
  const status = LeaveRequestStatus.row(LeaveRequestStatusId);
  if (status?.LeaveRequestStatusGroupId !== LeaveRequestStatusGroup.open)
    throw new Refusal('Deze verlofaanvraag is al behandeld. Overleg met je leidinggevende.');
  // Starts from the status just read. If a manager decides between that reading and this line, the
  // withdrawal is refused and the decision stands.
  await move(id, LeaveRequestStatusId, cancelled);
}

/**
 * Serves as the list of allowed decisions as well as the text for them. The words end the sentence
 * to the employee, after the days of the leave.
 */
const decisions: Record<number, { type: number; words: string }> = {
  [accepted]: { type: NotificationType.leaveApproved, words: 'is goedgekeurd' },
  [rejected]: { type: NotificationType.leaveDeclined, words: 'is afgewezen' },
  [external]: { type: NotificationType.leaveHandledExternally, words: 'is in een ander systeem afgehandeld' },
};

/** A manager's decision: accepted, rejected, or handled in another system; the comment is for the employee. */
export async function decideLeaveRequest(actor: Actor, id: number, decision: number, Comment = '') {
  const { userId: CreatedBy } = actor;
  await expireLeaveRequests(momentOf(actor));
  const request = await LeaveRequest.first((q) => q.where('Id', '=', id));
  if (!request) throw new Refusal('Deze verlofaanvraag is er niet meer.');
  // Managing has to be checked against the store of the request, which is why the request is read
  // first.
  await mustManage(CreatedBy, request.StoreId);
  if (!decisions[decision]) throw new Refusal('Keur de aanvraag goed of wijs hem af.');
  const CreatedOn = momentOf(actor);
  const written = { CreatedBy, CreatedOn, UpdatedBy: CreatedBy, UpdatedOn: CreatedOn };
  const reaction = LeaveRequestReaction.rec({ LeaveRequestId: id, Comment, ...written });
  await transaction(async (within) => {
    // Only a submitted request can be decided: a draft, or one withdrawn or expired, is refused
    // here. A comment is saved in the same transaction, so it cannot remain behind without its
    // decision.
    await move(id, submitted, decision, within);
    if (Comment) await LeaveRequestReaction.create(reaction, within);
  });
  const { type, words } = decisions[decision];
  // Told after the transaction, so nobody hears of a decision that was rolled back. `request` was
  // read earlier and still has the old status, but the text needs just its days.
  await tellAboutLeave(actor, request, type, (days) => `Je verlof ${days} ${words}`);
}

/**
 * In milliseconds: one minute unless set otherwise. '0' is a non-empty text and so does count,
 * giving no delay.
 */
const standInDecidesAfter = Number(process.env.LEAVE_DECISION_MS || 60_000);

/** Managers decide outside the app. Where the people are stand-ins, one of them agrees after a while. */
async function agreeAsStandIn(id: number) {
  await expireLeaveRequests();
  const request = await LeaveRequest.first((q) => q.where('Id', '=', id));
  // The request may have been withdrawn or decided while the timer ran. This also makes a second
  // timer for the same request harmless.
  if (request?.LeaveRequestStatusId !== submitted) return;
  // Nobody agrees to their own leave; when the store has no other manager, the request stays open.
  const userId = (await managersOf(request.StoreId)).find((manager) => manager !== request.UserId);
  if (userId) await decideLeaveRequest({ userId }, id, accepted);
}

/**
 * `unref` keeps a waiting timer from holding the process open. The error is caught here because
 * nobody awaits the promise.
 */
const agreeLater = (id: number) =>
  setTimeout(
    () => agreeAsStandIn(id).catch((error) => logFault('leave', error)),
    standInDecidesAfter,
  ).unref();

// a restart forgets who was about to agree; the demonstration's own open requests are older, and stay open
if (isStandIn)
  everyHour(async () => {
    // Looks back one hour. A request sent in that time may have a timer already; the later of the
    // two then finds nothing to decide.
    const waiting = await LeaveRequest.rows((q) =>
      q.where('LeaveRequestStatusId', '=', submitted).where('CreatedOn', '>', hoursAgo(1)),
    );
    for (const { Id } of waiting) agreeLater(Id);
  });

serve(Wrapper_LeaveRequestCreateOrUpdate_Minimum, signedIn, async (inputs, caller) => ({
  LeaveRequestId: await saveLeaveRequest(
    caller,
    inputs.LeaveRequestId_Input,
    inputs.StoreId,
    inputs.RequestDateSelectionRec,
  ),
}));
// The timer is set after the sending has succeeded, so a refused request gets none.
serve(WrapperClient_UpdateMyLeaveRequest_New, signedIn, async ({ LeaveRequestId }, caller) => {
  await sendLeaveRequest(caller, LeaveRequestId);
  if (isStandIn) agreeLater(LeaveRequestId);
  return {};
});
serve(LeaveRequest_Withdraw, signedIn, async ({ LeaveRequestId }, caller) => {
  await withdrawLeaveRequest(caller, LeaveRequestId);
  return {};
});
