// The applicant's side of a shift that somebody else may take over: saved, colleagues chosen, sent to them, sent
// to a manager, or withdrawn.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ShiftRequest_User_CreateRec, ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import {
  Wrapper_ShiftRequestSentToManager,
  Wrapper_ShiftRequestUserStep2,
  Wrapper_ShiftRequestWithDraw,
  WrapperClient_ShiftRequestSentToColleagues,
  WrapperClient_ShiftRequestStep1,
} from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { Refusal, serve, signedIn } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { type Actor, isManagerIn, momentOf } from '../users/actor';
import { storeFor } from '../users/stores';
import { storeOffering } from './features';
import { expireShiftRequests } from './shiftExpiry';
import { staffOf } from './shiftPeople';
import {
  alreadyClosed,
  alreadySent,
  areNested,
  askedFor,
  besides,
  moveShiftRequest,
  mustBeAhead,
  mustBeWithColleagues,
  nameOf,
  showToOthers,
  tellAboutShift,
  tellWithdrawn,
  thoseWho,
} from './shifts';
import { checkSpan, hoursOf, startOfDay } from './span';
import { ShiftRequest, ShiftRequestUser } from './tables';

/**
 * Carries a request through the applicant's steps: saving a draft, choosing colleagues, sending it
 * to them, sending it to a manager, and withdrawing it. Each step loads the request by id and
 * owner with ownRequest and tests its status. The status changes go through moveShiftRequest
 * inside a transaction, and messages follow after that, only when the move took place. Sending or
 * withdrawing again what is already there ends quietly, so a repeated call does not send its
 * messages twice.
 */
const { draft, sentToColleagues, sentToManager, accepted, cancelled } = ShiftRequestStatus;
/**
 * The statuses from which the applicant can still withdraw.
 */
const underWay: number[] = [draft, sentToColleagues, sentToManager];

/**
 * The owner is part of the query, so a request of somebody else looks the same as one that does
 * not exist. Pass `within` to read inside a running transaction.
 */
async function ownRequest(id: number, userId: number, within?: Within) {
  const request = await ShiftRequest.first(
    (q) => q.where('Id', '=', id).where('CreatedBy', '=', userId),
    within,
  );
  if (!request) throw new Refusal('Dit verzoek is er niet, of is niet van jou.');
  return request;
}

/**
 * What the applicant may fill in. The owner, the status and the moment of creation are set here on
 * the server.
 */
type Shift = Pick<ShiftRequestRec, 'Id' | 'StoreId' | 'StartDateTime' | 'EndDateTime' | 'Description'>;

/** Saves a draft and answers its id; without an `Id` it is a new one. */
export async function saveShiftRequest(actor: Actor, shift: Shift): Promise<number> {
  const { userId: CreatedBy } = actor;
  const { Id, StartDateTime, EndDateTime, Description } = shift;
  // a request stays in its store, where the chosen colleagues work
  const wantedStore = Id ? (await ownRequest(Id, CreatedBy)).StoreId : shift.StoreId;
  // Runs for changes too, so a draft cannot be saved in a store that does not offer take-overs.
  const StoreId = await storeOffering('IsShiftTakeOverAvailable', actor, wantedStore);
  const wish = { StoreId, StartDateTime, EndDateTime, Description };
  checkSpan(wish, momentOf(actor));
  if (Id) {
    // The status is part of the condition. If the draft was sent after it was read above, no row
    // matches, and the hours that colleagues have been asked about stay as they were.
    if (!(await ShiftRequest.update(wish, { Id, ShiftRequestStatusId: draft }))) throw alreadySent();
    return Id;
  }
  // Looking for an equal draft and creating a new one happen in one transaction, so the two belong
  // to the same state of the table.
  return transaction(async (within) => {
    // the phone asks again when it missed the answer
    const drafts = await ShiftRequest.rows(
      (q) => q.where('CreatedBy', '=', CreatedBy).where('ShiftRequestStatusId', '=', draft),
      within,
    );
    // Laying the wish over a draft changes nothing exactly when the store, hours and description
    // are already the same. A repeat of draft 12 therefore answers 12, while another description
    // makes a new draft.
    const same = drafts.find((one) => ShiftRequest.rec.equal(one, { ...one, ...wish }));
    if (same) return same.Id;
    const row = { ...wish, CreatedBy, ShiftRequestStatusId: draft, CreatedOn: momentOf(actor) };
    return ShiftRequest.create(ShiftRequest.rec(row), within);
  });
}

/** The others who work in the store, for somebody who still works there too. */
async function staffAround(userId: number, StoreId: number): Promise<number[]> {
  // Called for its check that the user belongs to this store; the answer is not needed.
  await storeFor({ userId, storeId: StoreId });
  return (await staffOf(StoreId)).filter((id) => id !== userId);
}

/** The request is for exactly these colleagues; who was asked before and is not named any more is taken out. */
export async function chooseColleagues(
  { userId }: Actor,
  ShiftRequestId: number,
  choice: ShiftRequest_User_CreateRec[],
) {
  const { StoreId } = await ownRequest(ShiftRequestId, userId);
  // An entry counts when it is ticked and has a user id; others become an empty array and vanish.
  // Ticked 7, unticked 8 and ticked 7 again give just 7.
  const chosen = new Set(choice.flatMap((one) => (one.IsUserInShiftRequest && one.UserId) || []));
  const staff = await staffAround(userId, StoreId);
  // One outsider refuses the whole choice, before anything has been written.
  if ([...chosen].some((id) => !staff.includes(id)))
    throw new Refusal('Je kunt alleen collega’s uit deze winkel vragen.');
  await transaction(async (within) => {
    // Read again inside the transaction: the request may have been sent since the first read,
    // which served to find the store.
    const { ShiftRequestStatusId } = await ownRequest(ShiftRequestId, userId, within);
    if (ShiftRequestStatusId !== draft) throw alreadySent();
    const asked = await askedFor(ShiftRequestId, within);
    // Set.delete also tells whether the id was there. With 7 and 8 asked and 8 and 9 chosen, the
    // row of 7 is removed, 8 keeps its row and leaves the set, and 9 remains to be added.
    for (const { Id, UserId } of asked)
      if (!chosen.delete(UserId)) await ShiftRequestUser.delete({ Id }, within);
    // Only newcomers are left by now, so nobody gets a second row. An empty choice takes everybody
    // out, which is allowed until the request is sent.
    for (const UserId of chosen) {
      const row = { ShiftRequestId, UserId, ShiftRequestUserStatusId: ShiftRequestUserStatus.pending };
      await ShiftRequestUser.create(ShiftRequestUser.rec(row), within);
    }
  });
}

/**
 * The roster does not follow a take-over: the requests that were granted for the shift tell what of it went and came.
 * One that only overlaps is another shift, as after a swap, and a colleague who has left the store works none.
 */
async function mustStillHave(request: ShiftRequestRec, staff: number[], within: Within) {
  const { CreatedBy, StoreId, StartDateTime } = request;
  // Finds what the applicant gave away as well as what they took over, from the start of the
  // shift's day. The order matters: the filter below takes a later row for a later event.
  const granted = await ShiftRequest.rows(
    (q) =>
      q
        .where('StoreId', '=', StoreId)
        .where('ShiftRequestStatusId', '=', accepted)
        .where('StartDateTime', '>=', startOfDay(StartDateTime))
        .where('UserId_Selected', 'in', staff)
        .where((eb) => eb.or([eb('CreatedBy', '=', CreatedBy), eb('UserId_Selected', '=', CreatedBy)]))
        .orderBy('CreatedOn')
        .orderBy('Id'),
    within,
  );
  const about = granted.filter((one) => areNested(one, request));
  // Keeps what was given away and did not come back afterwards. If Anna's shift went to Ben and a
  // later request of Ben brought it back, the first one no longer counts; if she then gives it
  // away again, that last one does. The slice includes the row itself, which is harmless because
  // its owner is the applicant.
  const gone = about.filter(
    (one, i) =>
      one.CreatedBy === CreatedBy &&
      // a half that came back leaves the other one where it is
      !about.slice(i).some((later) => later.CreatedBy !== CreatedBy && areNested(one, later)),
  );
  if (!gone.length) return;
  // Sorting makes the text the same whatever order the requests were made in; several spans are
  // joined into one sentence.
  const hours = gone.map(hoursOf).sort().join(' en van ');
  throw new Refusal(
    `De uren van ${hours} zijn al van je overgenomen. Kies uren die nog van jou zijn, of overleg met je leidinggevende.`,
  );
}

/** The user missed the answer to the sending, and begins anew: nobody is asked the same twice. */
async function mustBeNew(request: ShiftRequestRec, colleagues: number[], within: Within) {
  const { StartDateTime, EndDateTime, Description } = request;
  for (const one of await besides(request, within)) {
    const asked = (await askedFor(one.Id, within)).map(({ UserId }) => UserId);
    // Equal length and every id present mean the same group, whatever the order, since a colleague
    // has one row per request. Asked 7 and 8 equals 8 and 7, but not 7, 8 and 9.
    const isSame = asked.length === colleagues.length && asked.every((id) => colleagues.includes(id));
    // The same colleagues may be asked again when the hours or the description differ.
    if (isSame && ShiftRequest.rec.equal(one, { ...one, StartDateTime, EndDateTime, Description }))
      throw new Refusal(
        'Je hebt deze collega’s al gevraagd voor deze dienst. Kies anderen, of trek eerst je vorige verzoek in.',
      );
  }
}

export async function sendToColleagues(actor: Actor, id: number) {
  const request = await ownRequest(id, actor.userId);
  // A repeated call ends here, before the colleagues would be told again.
  if (request.ShiftRequestStatusId === sentToColleagues) return;
  if (request.ShiftRequestStatusId !== draft) throw alreadySent();
  // Tested again at sending, because the store's features may have changed while the draft lay
  // there.
  await storeOffering('IsShiftTakeOverAvailable', actor, request.StoreId);
  mustBeAhead(request, actor);
  const staff = await staffOf(request.StoreId);
  // Answers the colleagues to tell, or nothing when the move did not take place. The checks share
  // the transaction with the move, so a refusal leaves the request a draft.
  const colleagues = await transaction(async (within) => {
    const asked = (await askedFor(id, within)).map(({ UserId }) => UserId);
    if (asked.length === 0) throw new Refusal('Kies minstens één collega.');
    await mustStillHave(request, staff, within);
    await mustBeNew(request, asked, within);
    if (!(await moveShiftRequest(request, { ShiftRequestStatusId: sentToColleagues }, within))) return;
    // it is asked for now, however long the draft has lain
    await ShiftRequest.update({ CreatedOn: momentOf(actor) }, { Id: id }, within);
    return asked;
  });
  // Without a move there is no news to tell.
  if (!colleagues) return;
  const name = await nameOf(actor.userId);
  await tellAboutShift(
    actor,
    request,
    NotificationType.shiftSentToColleagues,
    colleagues,
    (day) => `${name} vraagt of je de dienst van ${day} wilt overnemen`,
  );
}

export async function sendToManager(actor: Actor, id: number, UserId_Manager: number) {
  const request = await ownRequest(id, actor.userId);
  const { ShiftRequestStatusId, StoreId } = request;
  // Only the same manager counts as a repeat. Naming another one while the request is with a
  // manager goes on to the status check below.
  if (ShiftRequestStatusId === sentToManager && request.UserId_Manager === UserId_Manager) return;
  mustBeWithColleagues(request);
  mustBeAhead(request, actor);
  const staff = await staffAround(actor.userId, StoreId);
  // The list lacks the applicant, so a manager cannot send a request to herself.
  if (!staff.includes(UserId_Manager) || !(await isManagerIn(UserId_Manager, StoreId)))
    throw new Refusal('Kies een leidinggevende van deze winkel.');
  const isMoved = await transaction(async (within) => {
    // At least one colleague who said yes must still work in the store. If 7 accepted but has left
    // and 8 has not answered, the request is refused.
    const available = thoseWho(ShiftRequestUserStatus.accepted, await askedFor(id, within));
    if (!available.some((userId) => staff.includes(userId)))
      throw new Refusal('Er is nog geen collega beschikbaar.');
    // Status and manager are written in one move, so the request is never at a manager without
    // naming her.
    return moveShiftRequest(request, { ShiftRequestStatusId: sentToManager, UserId_Manager }, within);
  });
  if (!isMoved) return;
  const name = await nameOf(actor.userId);
  // The request was read before the move and does not hold the new manager; the message is given a
  // copy that does.
  const sent = { ...request, UserId_Manager };
  await tellAboutShift(
    actor,
    sent,
    NotificationType.shiftSentToManager,
    [UserId_Manager],
    (day) => `${name} vraagt je de overname van de dienst van ${day} goed te keuren`,
  );
  await showToOthers(request, [UserId_Manager]);
}

export async function withdrawShiftRequest(actor: Actor, id: number) {
  // Comes before the read, so a shift that has already started is found expired and is not
  // cancelled by its owner.
  await expireShiftRequests(momentOf(actor));
  const request = await ownRequest(id, actor.userId);
  const { ShiftRequestStatusId: status } = request;
  // Withdrawing twice is no error, and nobody is told a second time.
  if (status === cancelled) return;
  if (!underWay.includes(status)) throw alreadyClosed(request, 'Overleg met je leidinggevende.');
  const isMoved = await transaction(async (within) => {
    // colleagues never hear of a request that was not sent
    if (status === draft) await ShiftRequestUser.delete({ ShiftRequestId: id }, within);
    return moveShiftRequest(request, { ShiftRequestStatusId: cancelled }, within);
  });
  // Told after the transaction has ended, so no message goes out for a withdrawal that was rolled
  // back.
  if (isMoved) await tellWithdrawn(actor, [request]);
}

serve(WrapperClient_ShiftRequestStep1, signedIn, async ({ ShiftRequestRec }, caller) => ({
  ShiftRequestId: await saveShiftRequest(caller, ShiftRequestRec),
}));
serve(Wrapper_ShiftRequestUserStep2, signedIn, async (inputs, caller) => {
  await chooseColleagues(caller, inputs.ShiftRequestId, inputs.ShiftRequestUserCreateList);
  return {};
});
// The id goes back also when the request had been sent before, so a phone that repeats the call
// gets the same answer.
serve(WrapperClient_ShiftRequestSentToColleagues, signedIn, async ({ ShiftRequestId_Input: id }, caller) => {
  await sendToColleagues(caller, id);
  return { ShiftRequestId: id };
});
serve(Wrapper_ShiftRequestSentToManager, signedIn, async (inputs, caller) => {
  await sendToManager(caller, inputs.ShiftRequestId_Input, inputs.UserId_Manager);
  return { ShiftRequestId: inputs.ShiftRequestId_Input };
});
serve(Wrapper_ShiftRequestWithDraw, signedIn, async ({ ShiftRequestId }, caller) => {
  await withdrawShiftRequest(caller, ShiftRequestId);
  return {};
});
