// The colleagues' answers to a shift request, and the manager's decision.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser } from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import {
  Wrapper_ShiftRequestManagerApprove,
  Wrapper_ShiftRequestManagerReject,
} from '#app/planning/Planning_MCW/takeOver/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { type Actor, momentOf, mustManage } from '../users/actor';
import { storeFor } from '../users/stores';
import { endOtherYeses, mustBeFree, takenOver, tellOfEndedYeses } from './oneShiftAtOnce';
import { expireShiftRequests } from './shiftExpiry';
import {
  alreadyClosed,
  availableFor,
  besides,
  isWithin,
  moveShiftRequest,
  mustBeAhead,
  nameOf,
  requestBy,
  showToOthers,
  stillAvailable,
  type Told,
  tellAboutShift,
  tellWithdrawn,
} from './shifts';
import { ShiftRequestUser } from './tables';

/** `Id` names the colleague's own row of the request; an answer can be changed until a manager has the request. */
export async function answerShiftRequest(actor: Actor, Id: number, answer: number) {
  const { accepted, rejected } = ShiftRequestUserStatus;
  // Other statuses exist for a row, but only these two may come in as an answer; the rest is
  // refused before anything is read.
  if (![accepted, rejected].includes(answer)) throw new Refusal('Kies of je beschikbaar bent.');
  // The store is that of the request, and the result of `storeFor` isn't used: the call is there
  // for its check on the colleague and that store.
  await storeFor({ userId: actor.userId, storeId: 0 }, (await askedOf(actor, Id)).request.StoreId);
  const request = await transaction((within) => storeAnswer(actor, Id, answer, within));
  // Nothing comes back when the answer was already stored, so sending the same answer twice gives
  // the requester one message.
  if (!request) return;
  const isNot = answer === accepted ? '' : 'niet ';
  const name = await nameOf(actor.userId);
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftRequest,
    [request.CreatedBy],
    (day) => `${name} kan je dienst van ${day} ${isNot}overnemen`,
  );
}

/**
 * Searching on both Id and user makes a colleague's row look the same as a missing one. A row
 * whose request is gone ends in the same refusal.
 */
async function askedOf(actor: Actor, Id: number, within?: Within) {
  const row = await ShiftRequestUser.first(
    (q) => q.where('Id', '=', Id).where('UserId', '=', actor.userId),
    within,
  );
  const request = row && (await requestBy(row.ShiftRequestId, within));
  if (!request) throw new Refusal('Dit verzoek is er niet meer, of is niet aan jou gericht.');
  return { row, request };
}

/** Answers the request, or nothing when the answer was the same before. */
async function storeAnswer(actor: Actor, Id: number, answer: number, within: Within) {
  // Reads the row and request again inside the transaction, so the checks below don't lean on what
  // `answerShiftRequest` read earlier.
  const { row, request } = await askedOf(actor, Id, within);
  // Comes before the status check on purpose of order: repeating the present answer returns
  // quietly even when the request can no longer be answered, while a different answer is refused.
  if (row.ShiftRequestUserStatusId === answer) return;
  if (request.ShiftRequestStatusId !== ShiftRequestStatus.sentToColleagues)
    throw new Refusal('Je kunt geen antwoord meer geven op dit verzoek.');
  mustBeAhead(request, actor);
  // Only a yes can clash with other shifts, so a no skips this check.
  if (answer === ShiftRequestUserStatus.accepted) await mustBeFree(actor.userId, request, within);
  await ShiftRequestUser.update({ ShiftRequestUserStatusId: answer }, { Id }, within);
  return request;
}

/**
 * Shared entry for approving and rejecting. The caller has to be the manager named on the request
 * and also pass `mustManage` for its store. An unknown id gives an undefined request, which fails
 * the same comparison and gets the same refusal.
 */
async function forManager(actor: Actor, id: number): Promise<ShiftRequestRec> {
  const { userId } = actor;
  // Runs before the read, so that the status seen below already takes expiry into account.
  await expireShiftRequests(momentOf(actor));
  const request = await requestBy(id);
  if (request?.UserId_Manager !== userId) throw new Refusal('Dit verzoek is niet aan jou gericht.');
  await mustManage(userId, request.StoreId);
  return request;
}

/** One of the colleagues who are available gets the shift. */
export async function approveShiftRequest(actor: Actor, id: number, UserId_Selected: number) {
  const request = await forManager(actor, id);
  const { accepted, cancelled, sentToManager } = ShiftRequestStatus;
  // Approving the same colleague again does nothing and sends nothing. Approval of a different
  // colleague falls through to the next line and is refused as closed.
  if (request.ShiftRequestStatusId === accepted && request.UserId_Selected === UserId_Selected) return;
  if (request.ShiftRequestStatusId !== sentToManager) throw alreadyClosed(request);
  const available = await availableFor(request);
  if (!available.includes(UserId_Selected)) throw new Refusal('Kies een collega die beschikbaar is.');
  // Gives undefined when the request couldn't be moved, and otherwise the requests and yeses that
  // ended along with it, which the messages below need. Messages wait until the transaction is
  // through.
  const ended = await transaction(async (within) => {
    const granted = { ShiftRequestStatusId: accepted, UserId_Selected };
    // The status was checked outside the transaction, so the result of the move decides here. The
    // `takenOver` refusal comes after it and relies on the transaction to undo the move.
    if (!(await moveShiftRequest(request, granted, within))) return;
    // another manager can have been first
    if (await takenOver(UserId_Selected, request, within))
      throw new Refusal(
        'Deze collega neemt dan al een andere dienst over. Kies iemand anders, of wijs het verzoek af.',
      );
    // with these hours go the owner's other requests for them; one that asked for more has to be made anew
    const others = await besides(request, within);
    for (const one of others) await moveShiftRequest(one, { ShiftRequestStatusId: cancelled }, within);
    // The chosen colleague's other yeses end in the same transaction as the grant, so the two
    // can't come apart.
    return { needless: others, yeses: await endOtherYeses(UserId_Selected, request, within) };
  });
  if (!ended) return;
  const { needless, yeses } = ended;

  // Asks whether a cancelled request reached outside the approved hours. If 12:00 to 16:00 is
  // approved and another request asked for 10:00 to 16:00, the applicant is told that the
  // remaining hours stay theirs.
  const beyond = needless.some((one) => !isWithin(one, request));
  const rest = beyond ? '. De rest blijft van jou: daarvoor kun je opnieuw een overname vragen' : '';
  const [applicant, selected] = [await nameOf(request.CreatedBy), await nameOf(UserId_Selected)];
  // Everyone who was available but not chosen; they get their own text below.
  const others = available.filter((userId) => userId !== UserId_Selected);
  const unavailable = yeses.length ? '. Wie je dan ook wilde helpen, hoort dat je niet kunt' : '';
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftApprovedToApplicant,
    [request.CreatedBy],
    (day) => `${selected} neemt je dienst van ${day} over${rest}`,
  );
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftApprovedToChosen,
    [UserId_Selected],
    (day) => `Je neemt de dienst van ${applicant} op ${day} over${unavailable}`,
  );
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftApprovedToOthers,
    others,
    (day) => `Iemand anders neemt de dienst van ${applicant} op ${day} over`,
  );
  // Pairs people with requests: those not chosen with the approved request, the chosen one with
  // each cancelled request. All of them have had a message about this shift by now, so keep this
  // call after the three above.
  await tellWithdrawn(actor, needless, [
    ...others.map((id): Told => [id, request]),
    ...needless.map((one): Told => [UserId_Selected, one]),
  ]);
  // Takes the full list, including the chosen colleague, unlike the message to `others`.
  await showToOthers(request, available);
  // The ended yeses belonged to the chosen colleague, so that person takes the manager's place as
  // actor; the other actor fields stay as they were.
  await tellOfEndedYeses({ ...actor, userId: UserId_Selected }, yeses);
}

export async function rejectShiftRequest(actor: Actor, id: number) {
  const request = await forManager(actor, id);
  const { rejected, sentToManager } = ShiftRequestStatus;
  // A second rejection ends here without new messages; other closed states are refused on the next
  // line.
  if (request.ShiftRequestStatusId === rejected) return;
  if (request.ShiftRequestStatusId !== sentToManager) throw alreadyClosed(request);
  // Another decision can land between the read and this move. When the move fails, nobody is told
  // anything.
  if (!(await moveShiftRequest(request, { ShiftRequestStatusId: rejected }))) return;
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftRejectedToApplicant,
    [request.CreatedBy],
    (day) => `De overname van je dienst van ${day} is afgewezen`,
  );
  const applicant = await nameOf(request.CreatedBy);
  // with a yes to another request for the shift one may still be given it
  const counting = await stillAvailable(request);
  // Example: colleagues 4, 7 and 9 were available and 7 still counts for another request for the
  // shift, so only 4 and 9 hear of the rejection. The same shortened list goes to `showToOthers`
  // below.
  const others = (await availableFor(request)).filter((userId) => !counting.includes(userId));
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftRejectedToAvailable,
    others,
    (day) => `Het verzoek van ${applicant} voor de dienst van ${day} is afgewezen`,
  );
  await showToOthers(request, others);
}

// The input is the Id of the colleague's own answer row, not that of the request. The reply is
// empty whether or not the answer changed.
serve(Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser, signedIn, async (inputs, caller) => {
  await answerShiftRequest(caller, inputs.ShiftRequestUserid, inputs.ShiftRequestUserStatusId);
  return {};
});
// `UserId` is the colleague who gets the shift; the manager is the caller.
serve(Wrapper_ShiftRequestManagerApprove, signedIn, async ({ ShiftRequestId, UserId }, caller) => {
  await approveShiftRequest(caller, ShiftRequestId, UserId);
  return {};
});
// Also replies with an empty object when the request had been rejected before; refusals are thrown
// instead.
serve(Wrapper_ShiftRequestManagerReject, signedIn, async ({ ShiftRequestId }, caller) => {
  await rejectShiftRequest(caller, ShiftRequestId);
  return {};
});
