// Several people with phones of their own plan together.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { RequestDateSelectionRec, ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import {
  LeaveRequestStatus,
  RequestType,
  ShiftRequestStatus,
  ShiftRequestUserStatus,
} from '#app/planning/Planning_MCS/staticLists';
import { addDays, joinDateTime, nullDateTime, today } from '#app/platform';
import { startTestServer } from '../core/testing';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import '../features';
import { makeDemoPlanning } from './demo';
import { decideLeaveRequest } from './leave';
import { publishRoster } from './rosters';
import { answerShiftRequest, approveShiftRequest, rejectShiftRequest } from './shiftAnswers';
import { sendToManager } from './shiftRequests';
import { askedFor } from './shifts';
import { LeaveRequest, ShiftRequest } from './tables';
import { closePastRequests } from './upkeep';

const server = startTestServer();
afterAll(server.close);
// All tests work on this one database. Counts are therefore compared with what they were before,
// and requests are put on different days so that one test does not run into the shifts of another.
beforeAll(async () => {
  await makeDemoUsers();
  await makeDemoPlanning();
});

const { utrecht, amersfoort, bilthoven, zeist } = demoStores;
const { sanne, jamila, daan, peter, emre, mila, lin } = demoUsers;

/**
 * The modules are imported within the callback, so that each person gets tables of their own, as
 * on separate phones. The stores are saved locally before anything else, with the given store as
 * the one in session. The counts that a phone shows belong to that store.
 */
async function phoneOf(userId: number, store = utrecht) {
  const person = await server.person(userId, async () => ({
    ...(await import('#app/planning/Planning_MCS/counters')),
    ...(await import('#app/planning/Planning_MCS/features')),
    ...(await import('#app/planning/Planning_MCS/requestActions')),
    ...(await import('#app/planning/Planning_MCS/tables')),
    ...(await import('#app/planning/Planning_MCW/counters')),
    ...(await import('#app/users/UserManagement_CS/serverActions')),
    ...(await import('#app/users/UserManagement_CS/tables')),
  }));
  const { LocalUserStores } = await person.app.SyncUserStores({ StoreId_InSession: store });
  await person.app.LocalUserStore.replaceAll(LocalUserStores);
  return person;
}
type Phone = Awaited<ReturnType<typeof phoneOf>>;

/**
 * This reads only what the phone has stored and asks the server nothing. There must be exactly one
 * row. The tests use the positions: 0 for the inbox, 1 for own requests, 2 for the manager, 3 for
 * leave and 4 for the schedule.
 */
const counts = async ({ app }: Phone) => {
  const [row, ...more] = await app.LocalPlanningCounters.rows();
  expect(more).toEqual([]);
  const { CountInbox, CountMyShiftRequests, CountManager, CountLeaveRequest, CountSchedule } = row;
  return [CountInbox, CountMyShiftRequests, CountManager, CountLeaveRequest, CountSchedule];
};
/**
 * Here the phone asks the server first, so this gives the true counts, where counts gives those
 * that the phone happens to have.
 */
const synced = async (phone: Phone) => {
  await phone.app.SyncPlanningCounters();
  return counts(phone);
};

/**
 * The days count from today, so the tests do not grow old. A negative number lies in the past.
 */
const on = (days: number, from = '09:00', until = '17:00') => ({
  StartDateTime: joinDateTime(addDays(today(), days), from),
  EndDateTime: joinDateTime(addDays(today(), days), until),
});
/**
 * What is passed as more comes last and so replaces the dates, or adds an id or a store.
 */
const shift = (days: number, more = {}) => ({ ShiftRequestRec: ShiftRequestRec({ ...on(days), ...more }) });
const choice = (...users: number[]) => users.map((UserId) => ({ UserId, IsUserInShiftRequest: true }));
const { accepted, rejected, pending } = ShiftRequestUserStatus;
/**
 * The row of this person is looked up in the database, as the call wants the id of the row and not
 * that of the request. Who was not asked sends 0.
 */
const answer = async (phone: Phone, request: number, ShiftRequestUserStatusId: number) => {
  const row = (await askedFor(request)).find(({ UserId }) => UserId === phone.userId);
  return phone.app.Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser({
    ShiftRequestUserid: row?.Id ?? 0,
    ShiftRequestUserStatusId,
    ApplicationId: 'Velaro',
  });
};
/**
 * The three calls have to come in this order: the first makes the draft and its id, the second
 * attaches colleagues to it, and the third sends it to them. After that the colleagues can no
 * longer be changed.
 */
async function sentRequest({ app }: Phone, days: number, ...colleagues: number[]) {
  const { ShiftRequestId } = await app.WrapperClient_ShiftRequestStep1(shift(days));
  const ShiftRequestUserCreateList = choice(...colleagues);
  await app.Wrapper_ShiftRequestUserStep2({ StoreId: utrecht, ShiftRequestId, ShiftRequestUserCreateList });
  await app.WrapperClient_ShiftRequestSentToColleagues({ ShiftRequestId_Input: ShiftRequestId });
  return ShiftRequestId;
}
/**
 * The name of the status is returned, which makes a failing test readable. An id that does not
 * exist throws here.
 */
const statusOf = async (id: number) =>
  ShiftRequestStatus.memberOf(
    (await ShiftRequest.first((q) => q.where('Id', '=', id)))!.ShiftRequestStatusId,
  );

test('the demonstration fills the badges of the planning', async () => {
  expect(await synced(await phoneOf(sanne))).toEqual([3, 0, 0, 1, 1]);
  // The same person sees other counts in another store: of the five only the schedule has
  // something in Amersfoort.
  expect(await synced(await phoneOf(sanne, amersfoort))).toEqual([0, 0, 0, 0, 1]);
  expect((await synced(await phoneOf(jamila)))[2]).toBe(1);
});

test('each store offers what its settings say', async () => {
  const { app } = await phoneOf(sanne);
  // A row for a store that is not hers is planted first. The list below has to match in length
  // too, so the synchronization must also remove what the server no longer gives.
  await app.LocalUserStorePlanningFeatures_CreateOrUpdate([{ ...(await features())[0], StoreId: 99 }]);
  await app.SyncUserStorePlanningFeatures();
  expect(await features()).toMatchObject([
    { StoreId: utrecht, IsLeaveRequestAvailable: true, LeaveRequestAppNameId: 0, IsJobAppAvailable: true },
    { StoreId: amersfoort, IsLeaveRequestAvailable: false, LeaveRequestAppNameId: 2 },
    { StoreId: bilthoven, IsLeaveRequestAvailable: false, IsShiftTakeOverAvailable: false },
    { StoreId: zeist, IsExtraAvailabilityAvailable: true, ShiftTakeoverAppNameId: 0 },
  ]);
  function features() {
    return app.LocalUserStorePlanningFeatures.rows((q) => q.orderBy('StoreId'));
  }
});

test('a shift goes from its owner over colleagues and a manager to somebody else', async () => {
  const [owner, taker, other] = [await phoneOf(daan), await phoneOf(emre), await phoneOf(mila)];
  const manager = await phoneOf(jamila);
  // The demonstration has filled the badges already, so the steps below are measured against these
  // counts.
  const before = {
    owner: await synced(owner),
    taker: await synced(taker),
    other: await synced(other),
    manager: await synced(manager),
  };
  const id = await sentRequest(owner, 30, emre, mila);
  expect(taker.pushes.at(-1)).toMatchObject({ Deeplink: `/Velaro/ShiftRequestDetail?ShiftRequestId=${id}` });
  // The extra data travels as a list of keys with values, all of them text, so the ids are
  // compared as strings.
  expect(Object.fromEntries(taker.pushes.at(-1)!.ExtraData.map(({ Key, Value }) => [Key, Value]))).toEqual({
    ModuleTypeId: '4',
    PushNotificationTypeId: '401',
    Attribute1: String(id),
    StoreId: String(utrecht),
  });

  // only the counts of this kind change
  await taker.app.LocalPlanningCounters.update({ CountSchedule: 7 }, { UserId: emre });
  // Handling the push fetches the inbox count anew and adds one. The 7 that was planted for the
  // schedule survives, which shows that the other counts are left alone.
  expect((await taker.app.ProcessNotification_ShiftRequest(id)).StoreId).toBe(utrecht);
  expect((await counts(taker))[0]).toBe(before.taker[0] + 1);
  expect((await counts(taker))[4]).toBe(7);

  // Nobody has said yes yet, so there is nobody for the manager to choose from. The request stays
  // with the colleagues, and the answers below are still accepted.
  expect((await owner.app.Wrapper_ShiftRequestSentToManager(toManager(id, jamila))).ErrorMessage).toBe(
    'Er is nog geen collega beschikbaar.',
  );
  expect(await answer(taker, id, accepted)).toMatchObject({ Result: true });
  expect(await answer(other, id, rejected)).toMatchObject({ Result: true });
  await owner.app.ProcessNotification_ShiftRequest(id);
  // Two answers came in, but the count rises by one, because it counts requests and not answers.
  expect((await counts(owner))[1]).toBe(before.owner[1] + 1);

  expect(await owner.app.Wrapper_ShiftRequestSentToManager(toManager(id, jamila))).toMatchObject({
    Result: true,
    ShiftRequestId: id,
  });
  // Mila was asked and may not change her no any more, since the manager now chooses from the
  // answers as they stood when the request was sent on.
  expect((await answer(other, id, accepted)).ErrorMessage).toBe(
    'Je kunt geen antwoord meer geven op dit verzoek.',
  );
  await manager.app.ProcessNotification_ShiftRequest(id);
  expect((await counts(manager))[2]).toBe(before.manager[2] + 1);
  const read = { ShiftRequestId: id, StoreId: utrecht };
  // Reading the request gives the new count in the same answer, so the badge of the manager is
  // back where it was without another call.
  expect(await manager.app.Wrapper_ShiftRequestReadNotificationAndCount(read)).toMatchObject({
    CountManager: before.manager[2],
  });

  // Two refusals come before the approval: Mila said no, and Peter is not the manager to whom it
  // was sent. Neither may change the request, or the approval by Jamila would fail.
  await expect(approveShiftRequest({ userId: jamila }, id, mila)).rejects.toThrow('die beschikbaar is');
  await expect(approveShiftRequest({ userId: peter }, id, emre)).rejects.toThrow('niet aan jou gericht');
  await approveShiftRequest({ userId: jamila }, id, emre);
  expect(await statusOf(id)).toBe('accepted');
  expect(taker.pushes.at(-1)!.Text).toMatch(/^Je neemt de dienst van Daan Visser op /);
  expect(owner.pushes.at(-1)!.Text).toMatch(/^Emre Yildiz neemt je dienst van /);
  // A decision is final: the manager cannot turn it into a refusal, and the owner cannot withdraw
  // the request any more.
  await expect(rejectShiftRequest({ userId: jamila }, id)).rejects.toThrow('al behandeld');
  expect((await owner.app.Wrapper_ShiftRequestWithDraw({ ShiftRequestId: id })).Result).toBe(false);
});
/**
 * This constant stands below the test that uses it. That works because the tests run only after
 * the whole module has been evaluated.
 */
const toManager = (ShiftRequestId_Input: number, UserId_Manager: number) => ({
  ShiftRequestId_Input,
  UserId_Manager,
  ApplicationId: 'Velaro',
});

test('a call whose answer got lost can be made again', async () => {
  const owner = await phoneOf(daan);
  const colleague = await phoneOf(emre);
  const id = await sentRequest(owner, 31, emre);
  const pushes = colleague.pushes.length;
  // Sending again is no error, but the colleague must not get a second push for the same request.
  await owner.app.WrapperClient_ShiftRequestSentToColleagues({ ShiftRequestId_Input: id });
  expect(colleague.pushes.length).toBe(pushes);
  for (let i = 0; i < 2; i++) expect((await answer(colleague, id, accepted)).Result).toBe(true);
  // The phone of the owner was made in this test, so its list starts empty. Of the two equal
  // answers only the first is told.
  expect(owner.pushes.length).toBe(1);

  const ask = () => owner.app.WrapperClient_ShiftRequestStep1(shift(32));
  // Both calls give the same answer, id included, so the repeated one found the draft of the first
  // and made no second.
  expect(await ask()).toEqual(await ask());
  const leave = () => owner.app.Wrapper_LeaveRequestCreateOrUpdate_Minimum(leaveFor(40));
  expect(await leave()).toEqual(await leave());
  // or the user has given up meanwhile, and begins anew; leave that was granted and given back can be asked again
  const send = async () => owner.app.WrapperClient_UpdateMyLeaveRequest_New(await leave());
  // The id is taken while the leave is still a draft. Once it has been sent, leave() makes a new
  // one with another id.
  const { LeaveRequestId } = await leave();
  expect((await send()).Result).toBe(true);
  // The first request for this day is still waiting for an answer, so a second one is refused.
  // After the approval by the manager the same day can be sent again.
  expect((await send()).ErrorMessage).toContain('trek dan eerst je vorige aanvraag in');
  await decideLeaveRequest({ userId: jamila }, LeaveRequestId, LeaveRequestStatus.accepted);
  expect((await send()).Result).toBe(true);
  const { AvailabilityId_Updated: AvailabilityId } = await offer();
  // The wish goes out with id 0 both times and still gets the id of the first back. Deleting may
  // be repeated too: what is already gone counts as deleted.
  expect((await offer()).AvailabilityId_Updated).toBe(AvailabilityId);
  for (let i = 0; i < 2; i++)
    expect((await owner.app.Availability_Delete({ AvailabilityId })).Result).toBe(true);
  function offer() {
    const wish = { AvailabilityId: 0, StoreId: 0, RequestTypeId: RequestType.partOfDay, ...on(41) };
    return owner.app.Wrapper_CreateOrUpdateAvailability({
      ...wish,
      Description: '',
      AvailabilityStatusId: 9,
    });
  }
});
/**
 * The times of on are passed along although the type is a whole day. The server saves midnight and
 * no end, as the test of saving leave checks.
 */
const leaveFor = (days: number, more = {}) => ({
  LeaveRequestId_Input: 0,
  StoreId: utrecht,
  RequestDateSelectionRec: RequestDateSelectionRec({ RequestTypeId: RequestType.day, ...on(days), ...more }),
});

test('the colleagues of a request can be chosen anew until it is sent', async () => {
  const { app } = await phoneOf(daan);
  const { ShiftRequestId } = await app.WrapperClient_ShiftRequestStep1(shift(33));
  const choose = (ShiftRequestUserCreateList: ReturnType<typeof choice>) =>
    app.Wrapper_ShiftRequestUserStep2({ StoreId: utrecht, ShiftRequestId, ShiftRequestUserCreateList });
  await choose(choice(emre, mila));
  const [first] = await askedFor(ShiftRequestId);
  // The new choice replaces the former one. Emre keeps the row he had, Sanne gets a new one, user
  // 0 is passed over, and Mila, who is no longer ticked, loses hers.
  await choose([...choice(emre, sanne, 0), { UserId: mila, IsUserInShiftRequest: false }]);
  expect(await askedFor(ShiftRequestId)).toMatchObject([
    first,
    { UserId: sanne, ShiftRequestUserStatusId: pending },
  ]);
  // Lin does not work in Utrecht and Daan is the owner himself, so neither choice is accepted.
  expect((await choose(choice(lin))).ErrorMessage).toBe('Je kunt alleen collega’s uit deze winkel vragen.');
  expect((await choose(choice(daan))).Result).toBe(false);

  // a withdrawn draft never reaches those who would have been asked
  await app.Wrapper_ShiftRequestWithDraw({ ShiftRequestId });
  // Withdrawing takes away the rows of the colleagues as well. After that the draft refuses a new
  // choice, with the same message as a request that was sent.
  expect(await askedFor(ShiftRequestId)).toEqual([]);
  expect((await choose(choice(emre))).ErrorMessage).toContain('Je hebt dit verzoek al verstuurd.');
});

test('a request stays in its store, where the chosen colleagues work', async () => {
  const { app } = await phoneOf(sanne);
  const { ShiftRequestId: Id } = await app.WrapperClient_ShiftRequestStep1(shift(38));
  const elsewhere = shift(39, { Id, StoreId: amersfoort });
  // The given id makes this a change of the saved draft. The date moves from day 38 to day 39, but
  // the other store is ignored.
  expect((await app.WrapperClient_ShiftRequestStep1(elsewhere)).ShiftRequestId).toBe(Id);
  expect(await ShiftRequest.first((q) => q.where('Id', '=', Id))).toMatchObject({
    StoreId: utrecht,
    StartDateTime: on(39).StartDateTime,
  });
});

test('no manager gets a request whose last available colleague says no at that moment', async () => {
  const owner = await phoneOf(daan);
  // Each round lets the sending get a little further before the no arrives, so that the two calls
  // meet at different points. One fixed moment would test only one order of events.
  for (let steps = 0; steps < 8; steps++) {
    const id = await sentRequest(owner, 50 + steps, emre);
    const [{ Id }] = await askedFor(id);
    await answerShiftRequest({ userId: emre }, Id, accepted);
    // This is not awaited, so that it runs alongside the no below. Both outcomes become a boolean
    // at once, which also keeps a refusal from being an unhandled rejection.
    const isSent = sendToManager({ userId: daan }, id, jamila).then(
      () => true,
      () => false,
    );
    for (let i = 0; i < steps; i++) await ShiftRequest.count();
    // Once the request is with the manager the no is refused, and that is a good outcome too, so
    // the error is dropped.
    await answerShiftRequest({ userId: emre }, Id, rejected).catch(() => {});
    const [{ ShiftRequestUserStatusId }] = await askedFor(id);
    // Either order is fine, as long as the two agree: sent with the yes still standing, or not
    // sent with the no recorded.
    expect(await isSent).toBe(ShiftRequestUserStatusId === accepted);
  }
});

test('who withdraws a request tells those who may still come, and the manager once', async () => {
  const owner = await phoneOf(daan);
  // The three differ in their part: Emre says yes, Mila says no, and Jamila is asked as a
  // colleague but is also the manager who gets the request.
  const others = [await phoneOf(emre), await phoneOf(mila), await phoneOf(jamila)];
  const id = await sentRequest(owner, 34, emre, mila, jamila);
  await answer(others[0], id, accepted);
  await answer(others[1], id, rejected);
  await owner.app.Wrapper_ShiftRequestSentToManager(toManager(id, jamila));
  await owner.app.Wrapper_ShiftRequestWithDraw({ ShiftRequestId: id });
  // The last two pushes are those of sending to the manager and of withdrawing. Emre hears only
  // the second, Mila neither, and Jamila both. A silent push still comes, so that an open screen
  // is brought up to date.
  const areSilent = others.map(({ pushes }) => pushes.slice(-2).map(({ IsSilent }) => IsSilent));
  // whom a step does not concern may have it open
  expect(areSilent).toEqual([
    [true, false],
    [true, true],
    [false, false],
  ]);
});

test('leave is saved, sent, decided and read', async () => {
  const employee = await phoneOf(emre);
  const { app } = employee;
  await app.Wrapper_LeaveRequestReadNotification({ LeaveRequestId: 0 });
  const before = (await synced(employee))[3];
  const { LeaveRequestId } = await app.Wrapper_LeaveRequestCreateOrUpdate_Minimum(leaveFor(50));
  const changed = { ...leaveFor(51), LeaveRequestId_Input: LeaveRequestId };
  // Saving with the id changes the same draft, from day 50 to day 51, and makes no second one.
  expect((await app.Wrapper_LeaveRequestCreateOrUpdate_Minimum(changed)).LeaveRequestId).toBe(LeaveRequestId);
  const saved = () => LeaveRequest.first((q) => q.where('Id', '=', LeaveRequestId));
  expect(await saved()).toMatchObject({
    StartDateTime: on(51, '00:00').StartDateTime,
    EndDateTime: nullDateTime,
  });

  const decide = (userId: number) =>
    decideLeaveRequest({ userId }, LeaveRequestId, LeaveRequestStatus.accepted);
  // The manager cannot decide on a draft. The attempt leaves it as it was, so it can still be sent
  // on the next line.
  await expect(decide(jamila)).rejects.toThrow('intussen veranderd');
  expect((await app.WrapperClient_UpdateMyLeaveRequest_New({ LeaveRequestId })).Result).toBe(true);
  expect((await app.Wrapper_LeaveRequestCreateOrUpdate_Minimum(changed)).ErrorMessage).toContain(
    'Je hebt deze verlofaanvraag al verstuurd.',
  );
  // Daan is a colleague in the same store, so working there is not enough to decide. The refusal
  // leaves the request open for Jamila.
  await expect(decide(daan)).rejects.toThrow('Alleen een leidinggevende');
  await decide(jamila);
  expect((await app.LeaveRequest_Withdraw({ LeaveRequestId })).ErrorMessage).toMatch('al behandeld');

  // The decision is news for the employee, which adds one to the count of leave.
  expect(await app.ProcessNotification_LeaveRequest(LeaveRequestId)).toEqual({
    CountLeaveRequest: before + 1,
    StoreId: utrecht,
  });
  await app.Wrapper_LeaveRequestReadNotification({ LeaveRequestId });
  // the overview, for who left the detail before that was answered
  await app.Update_CounterManager(utrecht);
  expect((await counts(employee))[3]).toBe(before);
  // the detail screen asks without an item
  expect((await app.ProcessNotification_LeaveRequest(0)).CountLeaveRequest).toBe(before);
  expect((await counts(employee))[3]).toBe(before);
});

test('a roster is told to those whose shifts are new or other', async () => {
  const [reader, other] = [await phoneOf(emre), await phoneOf(mila)];
  const before = (await synced(reader))[4];
  const week = { StoreId: utrecht, Year: 2031, WeekNumber: 7 };
  const line = { DepartmentId: 2, ...on(60), BreakMinutes: 30, Description: '' };
  const lines = [emre, mila].map((UserId) => ({ ...line, UserId }));
  const id = await publishRoster({ userId: 0 }, week, lines);
  // Publishing the same week of the same store again changes the existing roster, so its id stays.
  // Only the shift of Emre moves, from day 60 to day 61, so he gets a second push and Mila does
  // not.
  expect(await publishRoster({ userId: 0 }, week, [{ ...lines[0], ...on(61) }, lines[1]])).toBe(id);
  expect(reader.pushes.map(({ Text }) => Text)).toEqual([
    'Je rooster voor week 7 staat klaar',
    'Je rooster voor week 7 is gewijzigd',
  ]);
  expect(other.pushes.length).toBe(1);
  // Emre was told twice, but about one roster, so the count goes up by one. The key is spelled as
  // the phone’s code returns it.
  expect(await reader.app.ProcessNotification_Schedule(id)).toEqual({
    CountShedule: before + 1,
    StoreId: utrecht,
  });
  expect((await counts(reader))[4]).toBe(before + 1);
});

// Each case spoils one thing in a shift on day 20 that is otherwise valid. In the third the end
// moves to day 1 and so lies before the start.
test.each([
  ['in the past', { ...on(-1) }, 'Kies een moment in de toekomst.'],
  ['without a date', { StartDateTime: nullDateTime }, 'Kies een datum.'],
  [
    'that ends before it starts',
    { EndDateTime: on(1).EndDateTime },
    'Kies een eindtijd die na de begintijd ligt.',
  ],
  ['in a store where one does not work', { StoreId: zeist }, 'Je werkt niet in deze winkel.'],
])('nobody can ask for a shift %s', async (_, more, text) => {
  const { app } = await phoneOf(daan);
  expect(await app.WrapperClient_ShiftRequestStep1(shift(20, more))).toMatchObject({
    Result: false,
    ErrorMessage: text,
  });
});

test('a store refuses what it handles elsewhere', async () => {
  const { app } = await phoneOf(sanne);
  const inStore = (StoreId: number) =>
    app.Wrapper_LeaveRequestCreateOrUpdate_Minimum({ ...leaveFor(5), StoreId });
  expect((await inStore(amersfoort)).ErrorMessage).toBe('Deze winkel regelt verlof niet in Velaro.');
  expect((await inStore(zeist)).Result).toBe(true);
});

test('nobody touches what belongs to somebody else', async () => {
  const id = await sentRequest(await phoneOf(daan), 35, emre);
  const owner = await phoneOf(emre);
  const { LeaveRequestId } = await owner.app.Wrapper_LeaveRequestCreateOrUpdate_Minimum(leaveFor(52));
  const stranger = await phoneOf(mila);
  const { app } = stranger;
  const [asked] = await askedFor(id);
  // Mila works in the same store but was not asked for this shift, so it is not the store that
  // stops her. The calls go out together, and each has to answer with a refusal and not throw, or
  // Promise.all would reject.
  const outcomes = await Promise.all([
    app.Wrapper_ShiftRequestWithDraw({ ShiftRequestId: id }),
    app.WrapperClient_ShiftRequestStep1(shift(36, { Id: id })),
    app.Wrapper_ShiftRequestSentToManager(toManager(id, jamila)),
    app.Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser({
      ShiftRequestUserid: asked.Id,
      ShiftRequestUserStatusId: accepted,
      ApplicationId: '',
    }),
    app.LeaveRequest_Withdraw({ LeaveRequestId }),
    app.WrapperClient_UpdateMyLeaveRequest_New({ LeaveRequestId }),
    app.Wrapper_LeaveRequestCreateOrUpdate_Minimum({ ...leaveFor(53), LeaveRequestId_Input: LeaveRequestId }),
  ]);
  // Filtering on success shows in a failing test which call got through. The row of the colleague
  // and the status are compared as well, since a refusal must not leave a change behind.
  expect(outcomes.filter(({ Result }) => Result)).toEqual([]);
  expect(await askedFor(id)).toEqual([asked]);
  expect(await statusOf(id)).toBe('sentToColleagues');
});

test('the phone keeps its counts when the server says nothing of use', async () => {
  const phone = await phoneOf(sanne);
  const { app } = phone;
  const before = await synced(phone);
  // An id that does not exist gives zeros for both the count and the store. The phone must not
  // save that as its new count.
  expect(await app.ProcessNotification_ShiftRequest(99_999)).toEqual({
    TotalShiftRequestCount: 0,
    StoreId: 0,
  });
  // a roster of another store than the one whose counts are shown
  const elsewhere = await publishRoster({ userId: 0 }, { StoreId: zeist, Year: 2031, WeekNumber: 8 }, [
    { UserId: sanne, DepartmentId: 1, ...on(60), BreakMinutes: 0, Description: '' },
  ]);
  // The answer names Zeist while the phone shows Utrecht, so the row in the phone stays as it is.
  // Asking for the counts of Zeist does find the new roster.
  expect((await app.ProcessNotification_Schedule(elsewhere)).StoreId).toBe(zeist);
  expect(await counts(phone)).toEqual(before);
  expect(await app.countsOf(zeist)).toMatchObject({ StoreId: zeist, CountSchedule: 1 });
  phone.offline(true);
  // Without a connection the calls fail openly, and the last known counts stay on the phone.
  await expect(app.SyncPlanningCounters()).rejects.toThrow();
  await expect(app.ProcessNotification_LeaveRequest(0)).rejects.toThrow();
  expect(await counts(phone)).toEqual(before);
  phone.offline(false);

  // without a row for the store in session all its counts come at once
  await app.LocalPlanningCounters.deleteAll();
  await app.ProcessNotification_LeaveRequest(0);
  expect(await counts(phone)).toEqual(before);
  await app.LocalPlanningCounters.update({ StoreId: 0 }, { UserId: sanne });
  // The row without a store gets the one that is passed, and keeps its counts.
  await app.LocalPlanningCountersFIXUpdateStoreId(utrecht);
  expect(await app.LocalPlanningCounters.rows()).toMatchObject([{ StoreId: utrecht, CountInbox: before[0] }]);
});

test('an older count that comes late does not replace a newer one', async () => {
  const phone = await phoneOf(emre);
  const [before] = await synced(phone);
  let travels = 0;
  // The hook runs each time something travels for this phone. The second time is held up for 200
  // milliseconds, so the first synchronization is still under way while the new request is sent
  // and counted.
  phone.unsteady(async () => {
    if (++travels === 2) await new Promise((resolve) => setTimeout(resolve, 200));
    return true;
  });
  const older = phone.app.SyncPlanningCounters();
  // Without this wait the other calls could travel first, and the delay would fall on the wrong
  // one.
  await vi.waitFor(() => expect(travels).toBe(2));
  const id = await sentRequest(await phoneOf(daan), 43, emre);
  // Both have to finish before the count is read, because the danger is in the late answer being
  // written last. Only the newer count, one higher, may remain.
  await Promise.all([older, phone.app.ProcessNotification_ShiftRequest(id)]);
  expect((await counts(phone))[0]).toBe(before + 1);
});

test('requests end with the time that they are about', async () => {
  const id = await sentRequest(await phoneOf(daan), 37, emre);
  // The moment is passed in, so the test need not change the clock. The end of day 36 lies before
  // the shift, so nothing happens. The exact start of the shift on day 37 already closes the
  // request.
  await closePastRequests(on(36).EndDateTime);
  expect(await statusOf(id)).toBe('sentToColleagues');
  await closePastRequests(on(37).StartDateTime);
  expect(await statusOf(id)).toBe('automaticallyCancelled');

  // leave for today can still be asked for, and then waits for an answer until the day is over
  const { app } = await phoneOf(emre);
  // The day began at midnight, so its start is already past. Judged by that start, as a shift is,
  // the leave would be closed at once.
  const wholeDay = leaveFor(0, { StartDateTime: joinDateTime(today(), '00:00') });
  const { LeaveRequestId } = await app.Wrapper_LeaveRequestCreateOrUpdate_Minimum(wholeDay);
  await app.WrapperClient_UpdateMyLeaveRequest_New({ LeaveRequestId });
  const leaveStatus = async () =>
    (await LeaveRequest.first((q) => q.where('Id', '=', LeaveRequestId)))?.LeaveRequestStatusId;
  await closePastRequests();
  expect(await leaveStatus()).toBe(LeaveRequestStatus.submitted);
  // Midnight at the start of tomorrow is the first moment at which the whole day is over, and
  // there the request that is still unanswered gets cancelled.
  await closePastRequests(joinDateTime(addDays(today(), 1), '00:00'));
  expect(await leaveStatus()).toBe(LeaveRequestStatus.automaticallyCancelled);
});
