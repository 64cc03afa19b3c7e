// One shift request as its applicant, a colleague who was asked and its manager may read it.
import type { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { User_IsUnderAge } from '#app/planning/Planning_MCW/formats';
import * as actions from '#app/planning/Planning_MCW/takeOver/serverActions';
import { type Caller, Refusal, serve, signedIn } from '../core/actions';
import { isManagerIn } from '../users/actor';
import { storeFor } from '../users/stores';
import { User } from '../users/tables';
import { featuresOf } from './features';
import { expireShiftRequests } from './shiftExpiry';
import { managersOf, personsByName, personsFor, staffOf } from './shiftPeople';
import {
  alreadySent,
  answersTo,
  askedFor,
  availableFor,
  mustBeWithColleagues,
  requestBy,
  thoseWho,
} from './shifts';

/**
 * Answers the read-only questions about one shift request, shaped for whoever asks. Handlers reach
 * a request through readAs, directly or by way of draftFor, managersFor or answerCounts. It
 * expires overdue requests first, then loads the request with the people who were asked, and
 * refuses a caller who has none of the parts the handler accepts. What is left for a handler is to
 * add people, labels or counts to that result. A new handler should take its request from readAs
 * too, since the check on the caller is made there.
 */
type Part = 'applicant' | 'colleague' | 'manager';

/** A request for somebody who has one of these parts in it. Others do not learn whether it exists. */
async function readAs(parts: Part[], caller: Caller, id: number) {
  // Expiry runs before the request is read. The other way round, a shift that has just started
  // would still be shown with its undecided status.
  const { userId } = caller;
  await expireShiftRequests();
  const [request, asked] = [await requestBy(id), await askedFor(id)];
  const own = asked.find(({ UserId }) => UserId === userId);
  // Without a request this is undefined, so the parts are read with care below. Having been asked
  // is not enough for a colleague: while the request is a draft, its row exists but the request
  // stays hidden from them.
  const has = request && {
    applicant: request.CreatedBy === userId,
    colleague: own && request.ShiftRequestStatusId !== ShiftRequestStatus.draft,
    manager: request.UserId_Manager === userId && (await isManagerIn(userId, request.StoreId)),
  };
  // A missing request and one meant for others give the same refusal, so the id of somebody else's
  // request tells nothing.
  if (!request || !parts.some((part) => has?.[part]))
    throw new Refusal('Dit verzoek is er niet meer, of is niet voor jou bedoeld.');
  // The result is not used. The call stands here for its check of the caller against the request's
  // own store.
  await storeFor(caller, request.StoreId);
  return { request, asked, own };
}

/**
 * Accepting all parts does not open drafts to colleagues, because readAs decides that by status.
 */
const anybody: Part[] = ['applicant', 'colleague', 'manager'];

/**
 * The order of the ids must match the order of the names they are unpacked into. personsFor is
 * awaited once, before the mapping, so three people cost one lookup; an id of 0 gives an empty
 * person.
 */
async function withPeople(request: ShiftRequestRec) {
  const ids = [request.CreatedBy, request.UserId_Manager, request.UserId_Selected];
  const [Applicant, Manager, Selected] = ids.map(await personsFor(request.StoreId, ids));
  return { ...request, Applicant, Manager, Selected };
}

// the applicant

/** A request that is still being made: Back leads to its steps also when it has been sent. */
async function draftFor(caller: Caller, id: number) {
  const found = await readAs(['applicant'], caller, id);
  // The status is tested after readAs, so only the applicant can learn that the request has been
  // sent.
  if (found.request.ShiftRequestStatusId !== ShiftRequestStatus.draft) throw alreadySent();
  return found;
}

// An id of 0 means that nothing has been saved yet: the list is then empty and no request is
// looked up.
serve(actions.Step1_GetShiftRequestById, signedIn, async ({ ShiftRequestId }, caller) => ({
  List: ShiftRequestId ? [{ ShiftRequest: (await draftFor(caller, ShiftRequestId)).request }] : [],
}));
serve(actions.CheckDetail_GetShiftRequestById, signedIn, async ({ ShiftRequestId }, caller) => ({
  ShiftRequest: (await draftFor(caller, ShiftRequestId)).request,
}));

// the request's own store counts, whichever the phone is in by now
serve(actions.AddCollega_GetCollegas, signedIn, async ({ ShiftRequestId }, caller) => {
  const { request, asked } = await draftFor(caller, ShiftRequestId);
  // The caller is the applicant here, as draftFor accepts nobody else, so this leaves out the
  // person whose shift it is.
  const others = (await staffOf(request.StoreId)).filter((id) => id !== caller.userId);
  const CollegasDisplayStrList = (await personsByName(request.StoreId, others)).map((person) => {
    // The id of the row that ties this person to the request, or 0. Somebody asked in row 31 gets
    // 31 and IsSelected true; somebody not asked gets 0 and false.
    const ShiftRequestUserId = asked.find(({ UserId }) => UserId === person.UserId)?.Id ?? 0;
    return {
      ...person,
      MimeType: person.Avatar.length ? 'image/jpeg' : '',
      FirstLetter: person.UserName.charAt(0).toUpperCase(),
      IsSelected: ShiftRequestUserId > 0,
      ShiftRequestUserId,
      Show: true,
    };
  });
  return { CollegasDisplayStrList };
});
serve(actions.ListCollegas_GetShiftRequestCollegas, signedIn, async ({ ShiftRequestId }, caller) => {
  // The names come from the rows of those who were asked, without a comparison with the present
  // staff.
  const { request, asked } = await draftFor(caller, ShiftRequestId);
  return {
    UserDisplayStrList: await personsByName(
      request.StoreId,
      asked.map(({ UserId }) => UserId),
    ),
  };
});

/**
 * Gives both manager steps the same list, so what one offers the other accepts. The applicant is
 * left out: a manager cannot decide about her own shift.
 */
async function managersFor(caller: Caller, id: number) {
  const { request } = await readAs(['applicant'], caller, id);
  mustBeWithColleagues(request);
  const managers = (await managersOf(request.StoreId)).filter((userId) => userId !== caller.userId);
  return { request, managers };
}

serve(actions.SelectManager_GetRows, signedIn, async ({ ShiftRequestId }, caller) => {
  const { request, managers } = await managersFor(caller, ShiftRequestId);
  const persons = await personsByName(request.StoreId, managers);
  // Both flags are fixed here; age is worked out only where a manager picks the colleague.
  return { Rows: persons.map((person) => ({ ...person, IsSelected: false, IsUnderAge: false })) };
});
serve(actions.LastCheck_GetLastCheck, signedIn, async ({ ShiftRequestId, UserId_Manager }, caller) => {
  const { request, managers } = await managersFor(caller, ShiftRequestId);
  // The id comes from the phone, so it is held against the list again before it is shown as the
  // choice.
  if (!managers.includes(UserId_Manager)) throw new Refusal('Kies een leidinggevende van deze winkel.');
  const [UserDisplayStr] = await personsByName(request.StoreId, [UserId_Manager]);
  return { ...request, UserDisplayStr };
});

// the applicant and the colleagues

serve(actions.Detail_GetShiftRequestById, signedIn, async ({ ShiftRequestId }, caller) => {
  const { request } = await readAs(anybody, caller, ShiftRequestId);
  const { IsShiftTakeOverAvailable } = await featuresOf(request.StoreId);
  // The applicant gets the whole request with its people; other readers get just the status, the
  // owner and the start.
  if (request.CreatedBy === caller.userId)
    return { ...(await withPeople(request)), IsShiftTakeOverAvailable };
  const { ShiftRequestStatusId, CreatedBy, StartDateTime } = request;
  return { ShiftRequestStatusId, CreatedBy, StartDateTime, IsShiftTakeOverAvailable };
});
serve(actions.Others_GetShiftRequestById, signedIn, async ({ ShiftRequestId }, caller) => {
  const { request, own } = await readAs(anybody, caller, ShiftRequestId);
  // personsByName gives one person for each id, so there is always a first one here.
  const [applicant] = await personsByName(request.StoreId, [request.CreatedBy]);
  const status = ShiftRequestStatus.row(request.ShiftRequestStatusId)!;
  const ShiftRequestDetailStr = {
    ...request,
    ShiftRequestId,
    Avatar_CreatedBy: applicant.Avatar,
    UserName_CreatedBy: applicant.UserName,
    Department_CreatedBy: applicant.Department,
    ShiftRequestUserStatusId: own?.ShiftRequestUserStatusId ?? 0,
    IsSelected: request.UserId_Selected === caller.userId,
    ShiftRequestStatusLabel: status.Label,
    ShiftRequestStatusCSS: status.CSSClass,
  };
  return { ShiftRequestDetailStr };
});
serve(actions.Availability_GetShiftRequestById, signedIn, async ({ ShiftRequestId }, caller) => {
  const { request, own } = await readAs(anybody, caller, ShiftRequestId);
  // Zeros tell the phone that the caller has no row of their own to answer with.
  const answer = {
    ShiftRequestUserId: own?.Id ?? 0,
    ShiftRequestUserStatusId: own?.ShiftRequestUserStatusId ?? 0,
  };
  return { ShiftTakeoverRequestStrDetailsStr: { ...request, ...answer } };
});

// the answers, which colleagues do not see of each other

const insiders: Part[] = ['applicant', 'manager'];

/** The answers that were given, in their order, each with how many gave it. */
async function answerCounts(id: number, caller: Caller) {
  const { request } = await readAs(insiders, caller, id);
  const answers = await answersTo(request);
  // Starting from the list of statuses gives each count its text and order. With three pending,
  // one accepted and none rejected, two rows remain.
  return ShiftRequestUserStatus.rows
    .map(({ Id, DisplayText, Order }) => ({
      ShiftRequestUserStatusId: Id,
      DisplayText,
      Order,
      Count: thoseWho(Id, answers).length,
    }))
    .filter(({ Count }) => Count > 0)
    .sort((a, b) => a.Order - b.Order);
}

serve(actions.Replies_GetNumberOfUsers, signedIn, async ({ ShiftRequestId }, caller) => ({
  ShiftRequestUserCounterByStatusList: (await answerCounts(ShiftRequestId, caller)).map(
    ({ ShiftRequestUserStatusId, Count }) => ({ ShiftRequestUserStatusId, NumberOfUsers: Count }),
  ),
}));
serve(actions.Answers_GetRows, signedIn, async ({ ShiftRequestId }, caller) => ({
  Rows: await answerCounts(ShiftRequestId, caller),
}));
serve(actions.AnswersByStatus_GetRows, signedIn, async (inputs, caller) => {
  const { request } = await readAs(insiders, caller, inputs.ShiftRequestId);
  // The same selection as in answerCounts, so the names agree with the number shown for that
  // status.
  const those = thoseWho(inputs.ShiftRequestUserStatusId, await answersTo(request));
  return { Rows: await personsByName(request.StoreId, those) };
});

// the manager

serve(actions.Manager_GetShiftRequestById, signedIn, async ({ ShiftRequestId }, caller) =>
  withPeople((await readAs(['manager'], caller, ShiftRequestId)).request),
);
serve(actions.ManagerUserSelect_GetRows, signedIn, async ({ ShiftRequestId }, caller) => {
  const { request } = await readAs(['manager'], caller, ShiftRequestId);
  // The ids serve twice: for the birth dates, and for the persons who are shown.
  const ids = await availableFor(request);
  // a birth date stays on the server; without one it is the null date, which is long ago
  const users = await User.rows((q) => q.where('Id', 'in', ids));
  // Only the outcome of the age test goes into the rows, as a flag for each person.
  const young = users.filter(({ BirthDate }) => User_IsUnderAge(BirthDate)).map(({ Id }) => Id);
  const Rows = (await personsByName(request.StoreId, ids)).map((person) => ({
    ...person,
    IsSelected: false,
    IsUnderAge: young.includes(person.UserId),
  }));
  return { Rows };
});
