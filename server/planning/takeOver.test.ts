// Who reads what of a shift request, and in which tab it stands for each of them.
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { addDays, joinDateTime, today } from '#app/platform';
import { startTestServer } from '../core/testing';
import '../features';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { User, UserStore } from '../users/tables';
import { makeDemoPlanning } from './demo';
import { answerShiftRequest, approveShiftRequest, rejectShiftRequest } from './shiftAnswers';
import { settleForLeavers } from './shiftLeavers';
import {
  chooseColleagues,
  saveShiftRequest,
  sendToColleagues,
  sendToManager,
  withdrawShiftRequest,
} from './shiftRequests';
import { askedFor, requestBy } from './shifts';
import { dayOf } from './span';

/**
 * One server and one set of demo data serve the whole file, and nothing is reset between tests.
 * What a test leaves behind is there for the next, so whoever is moved out of a store or made
 * inactive has to be put back.
 */
const server = startTestServer();
afterAll(server.close);
// The last test moves the clock. Restoring it here also works when that test fails halfway.
afterEach(() => vi.useRealTimers());
beforeAll(async () => {
  await makeDemoUsers();
  await makeDemoPlanning();
});

const { utrecht: StoreId, amersfoort } = demoStores;
const { sanne, jamila, daan, peter, emre, lotte, mila } = demoUsers;
const { accepted: yes, rejected: no } = ShiftRequestUserStatus;

/**
 * Somebody's app as the server sees it: the actions to call and the pushes received. The pushes
 * count from the moment the phone is made, so a test makes it just before the step it measures.
 * Where both modules export the same name, the second one wins.
 */
const phoneOf = (userId: number) =>
  server.person(userId, async () => ({
    ...(await import('#app/planning/Planning_MCW/takeOver/serverActions')),
    ...(await import('#app/planning/Planning_MCS/requestActions')),
  }));
type Phone = Awaited<ReturnType<typeof phoneOf>>;
/** A silent push only has the phone read again. */
const textsFor = ({ pushes }: Phone) => pushes.flatMap(({ Text, IsSilent }) => (IsSilent ? [] : Text));

/**
 * Hours are written as two-digit whole hours: '09-17' becomes 09:00 to 17:00 on the day that lies
 * `daysAhead` from today. Both ends get the same date, so a shift past midnight cannot be made
 * this way.
 */
function shiftOn(daysAhead: number, hours: string) {
  const date = addDays(today(), daysAhead);
  const [StartDateTime, EndDateTime] = hours.split('-').map((hour) => joinDateTime(date, `${hour}:00`));
  return { StartDateTime, EndDateTime };
}
const nineToFive = (daysAhead: number) => shiftOn(daysAhead, '09-17');
/**
 * Raised before each use, so the first shift lies 21 days ahead and each later one has a day to
 * itself. Requests of one owner that overlap are treated as being about the same shift, so two
 * tests sharing a day would influence each other.
 */
let days = 20;
const draft = (userId: number, ...colleagues: number[]) => draftOf(nineToFive(++days), userId, colleagues);
/**
 * Goes through the same two steps as the app: Id 0 asks for a new request, then the colleagues are
 * ticked. Nobody has been asked anything yet; that takes sendToColleagues. The hours come back
 * with the number, for tests that need them later.
 */
async function draftOf(shift: ReturnType<typeof nineToFive>, userId: number, colleagues: number[]) {
  const id = await saveShiftRequest({ userId }, { Id: 0, StoreId, Description: '', ...shift });
  await chooseColleagues(
    { userId },
    id,
    colleagues.map((UserId) => ({ UserId, IsUserInShiftRequest: true })),
  );
  return { id, ...shift };
}
/** A request for a shift, Daan's unless said otherwise, with these colleagues. */
async function sent(shift: ReturnType<typeof nineToFive>, colleagues: number[], at?: string, userId = daan) {
  // Only the sending takes place at `at`; the draft before it is saved at the present moment.
  const { id } = await draftOf(shift, userId, colleagues);
  await sendToColleagues({ userId, at }, id);
  return id;
}
/**
 * An answer is given on the colleague's own row, not on the request, so that row is looked up
 * first. Somebody who was not asked has none, and the helper then fails on reading its Id.
 */
async function answer(userId: number, id: number, given: number) {
  const row = (await askedFor(id)).find(({ UserId }) => UserId === userId)!;
  await answerShiftRequest({ userId }, row.Id, given);
}
/** Daan's request, for which Emre and Mila are available, Sanne is not, and Lotte has not answered. */
async function atJamila() {
  // Lotte is asked but left out of the answers below, so that one row stays pending.
  const request = await draft(daan, emre, mila, sanne, lotte);
  await sendToColleagues({ userId: daan }, request.id);
  for (const [userId, given] of [
    [emre, yes],
    [mila, yes],
    [sanne, no],
  ])
    await answer(userId, request.id, given);
  // This has to come after the answers: without an available colleague the request is refused on
  // its way to a manager.
  await sendToManager({ userId: daan }, request.id, jamila);
  return request;
}

/** Every tab of somebody, after making sure that its count is the number of its rows. */
async function tabsOf({ app, userId }: Phone) {
  // MaxRecords 0 has to mean no limit: with fewer rows the lengths would not match the totals
  // compared below.
  const wish = { StoreId, SearchKeyword: '', MaxRecords: 0 };
  // The order matters: the first seven tabs are everybody's and the last two the manager's, and
  // the test of the demonstration cuts the list at seven.
  const tabs = {
    inbox: (await app.Inbox_GetRows(wish)).Rows,
    waiting: (await app.Available_GetPendingShiftRequests(wish)).PendingShiftRequestStrList,
    closed: (await app.Available_GetShiftRequests(wish)).ShiftRequestStrList,
    notAvailable: (await app.NotAvailable_GetRows(wish)).Rows,
    withColleagues: (await app.MyRequests_GetSentToColleagues({ ...wish, IsArchive: false }))
      .MyShiftRequestTotalsList,
    relevant: (await app.MyRequests_GetMyShiftRequests({ ...wish, IsArchive: false })).MyShiftRequestStrList,
    archive: (await app.MyRequests_GetMyShiftRequests({ ...wish, IsArchive: true })).MyShiftRequestStrList,
    toHandle: userId === jamila ? (await app.ToHandle_GetRows(wish)).Rows : [],
    handled: userId === jamila ? (await app.Handled_GetShiftRequests(wish)).ManagerShiftRequestStrList : [],
  };
  // The manager's totals are refused to a colleague, so anybody but Jamila gets zeros, which fit
  // the two empty lists above. Peter can decide too, but his manager tabs would show as empty
  // here.
  const [managing] =
    userId === jamila
      ? (await app.Manager_GetTotals(wish)).Totals
      : [{ InboxValueSum: 0, AnsweredValueSum: 0 }];
  // Two totals cover two lists each: AvailableSum counts waiting and closed requests, RelevantSum
  // those with colleagues and those further on. The objects are compared as a whole, so a total
  // that is missing or not named here fails as well. As this runs on every call, each test that
  // asks for places checks the counters too.
  expect({
    ...(await app.Inbox_GetTotals(wish)).Totals[0],
    ...(await app.MyRequests_GetTotals(wish)).Totals[0],
    ...managing,
  }).toEqual({
    InboxSum: tabs.inbox.length,
    AvailableSum: tabs.waiting.length + tabs.closed.length,
    NotAvailableSum: tabs.notAvailable.length,
    RelevantSum: tabs.withColleagues.length + tabs.relevant.length,
    ArchiveSum: tabs.archive.length,
    InboxValueSum: tabs.toHandle.length,
    AnsweredValueSum: tabs.handled.length,
  });
  return Object.entries(tabs);
}

/** Where a request stands for each of these people; "-" is nowhere. */
async function places(id: number, ...userIds: number[]) {
  const found: string[] = [];
  for (const userId of userIds) {
    const tabs = (await tabsOf(await phoneOf(userId))).filter(([, rows]) =>
      rows.some((row) => row.ShiftRequestId === id),
    );
    // Somebody with the request in two tabs would give "inbox+waiting", so an expected single name
    // also proves that it stands in no other tab of that person.
    found.push(tabs.map(([name]) => name).join('+') || '-');
  }
  return found.join(' ');
}

test('the demonstration has rows in every tab', async () => {
  // Sanne stands for the seven tabs of a colleague, Jamila for the two of a manager.
  const tabs = [
    ...(await tabsOf(await phoneOf(sanne))).slice(0, 7),
    ...(await tabsOf(await phoneOf(jamila))).slice(7),
  ];
  // Comparing the empty tabs with an empty list, instead of counting them, makes a failure name
  // the tab.
  expect(tabs.filter(([, rows]) => rows.length === 0)).toEqual([]);
});

test('a request stands in one tab at a time, and a draft in none', async () => {
  const { id } = await draft(daan, emre, lotte);
  // The names in each expectation below follow this order: owner, the two colleagues, manager.
  const where = () => places(id, daan, emre, lotte, jamila);
  expect(await where()).toBe('- - - -');
  await sendToColleagues({ userId: daan }, id);
  expect(await where()).toBe('withColleagues inbox inbox -');
  await answer(emre, id, no);
  expect(await where()).toBe('withColleagues notAvailable inbox -');
  // Emre said no a moment ago: as long as the request is with the colleagues, an answer can be
  // changed.
  await answer(emre, id, yes);
  await sendToManager({ userId: daan }, id, jamila);
  expect(await where()).toBe('relevant waiting inbox toHandle');
  await approveShiftRequest({ userId: jamila }, id, emre);
  // nor does it still ask who has not answered
  expect(await where()).toBe('relevant closed - handled');
  const { app } = await phoneOf(lotte);
  // This is the count of her whole inbox in the store, not of this request. It holds only while
  // nothing else asks Lotte, so a test placed earlier that leaves her with an open question would
  // break it.
  expect((await app.Counter_GetTotalShiftRequest({ StoreId })).CountInbox).toBe(0);
});

test('a search finds a part of a name whatever its capitals and accents, nearest shift first', async () => {
  // The new name stays for the rest of the file; later tests know Emre by his number and not by
  // this text.
  await User.update({ Name: 'Émre Yıldız' }, { Id: emre });
  const { app } = await phoneOf(sanne);
  const names = async (SearchKeyword: string, MaxRecords = 20) =>
    (await app.Inbox_GetRows({ StoreId, SearchKeyword, MaxRecords })).Rows.map(({ UserName }) => UserName);
  expect(await names('', 2)).toEqual(['Daan Visser', 'Mila Bos']);
  // Capitals, the accent and the space after the word must all be ignored for this to find him.
  expect(await names('EMRE ', 1)).toEqual(['Émre Yıldız']);
  // The sign is looked for as text. Taken as a wildcard in the query it would match everybody.
  expect(await names('%')).toEqual([]);
});

test('only those who have a part in a request read it, each their own side', async () => {
  // One wish carries the fields of all the actions below, so that they can be called in a loop
  // with the same argument.
  const wish = {
    ShiftRequestId: (await atJamila()).id,
    StoreId,
    UserId_Manager: jamila,
    ShiftRequestUserStatusId: yes,
  };
  // For each action, who gets an answer; the others must get the refusal. Peter stands in no list:
  // he works in the store but has no part in this request.
  const readers = {
    Detail_GetShiftRequestById: [daan, emre, jamila],
    Others_GetShiftRequestById: [daan, emre, jamila],
    Availability_GetShiftRequestById: [daan, emre, jamila],
    Replies_GetNumberOfUsers: [daan, jamila],
    Answers_GetRows: [daan, jamila],
    AnswersByStatus_GetRows: [daan, jamila],
    Manager_GetShiftRequestById: [jamila],
    ManagerUserSelect_GetRows: [jamila],
  };
  // Back still leads to the steps that are over
  const isSent = 'Je hebt dit verzoek al verstuurd.';
  // The request is already at the manager, so each step of making it is over. Its owner hears why,
  // while the others get the general refusal and so do not learn how far it is.
  const steps = {
    Step1_GetShiftRequestById: isSent,
    AddCollega_GetCollegas: isSent,
    CheckDetail_GetShiftRequestById: isSent,
    ListCollegas_GetShiftRequestCollegas: isSent,
    SelectManager_GetRows: 'Dit verzoek kan niet meer naar een leidinggevende.',
    LastCheck_GetLastCheck: 'Dit verzoek kan niet meer naar een leidinggevende.',
  };
  const refusal = 'Dit verzoek is er niet meer, of is niet voor jou bedoeld.';
  // Turns success into an empty text and a refusal into its message, so that one comparison in the
  // loops covers both outcomes.
  const textOf = (answer: Promise<unknown>) =>
    answer.then(
      () => '',
      (error: Error) => error.message,
    );
  for (const userId of [daan, emre, jamila, peter]) {
    const { app } = await phoneOf(userId);
    for (const name of Object.keys(readers) as (keyof typeof readers)[])
      expect(await textOf(app[name](wish)), `${name} for ${userId}`).toBe(
        readers[name].includes(userId) ? '' : refusal,
      );
    for (const name of Object.keys(steps) as (keyof typeof steps)[])
      expect(await textOf(app[name](wish)), `${name} for ${userId}`).toContain(
        userId === daan ? steps[name] : refusal,
      );
  }
  // Emre has been chosen in this draft, but it has not been sent to him, so he cannot read it yet.
  const { app } = await phoneOf(emre);
  await expect(
    app.Detail_GetShiftRequestById({ ShiftRequestId: (await draft(daan, emre)).id }),
  ).rejects.toThrow('niet voor jou');
  await expect(app.Manager_GetTotals({ StoreId })).rejects.toThrow('Alleen een leidinggevende');
  await expect(app.Inbox_GetTotals({ StoreId: amersfoort })).rejects.toThrow('Je werkt niet in deze winkel.');
});

test('the manager learns who is under age, and may approve that colleague', async () => {
  const { id: ShiftRequestId } = await atJamila();
  const { app } = await phoneOf(jamila);
  // The list must have exactly these two rows, so it also shows that Sanne, who said no, and
  // Lotte, who has not answered, are not offered to the manager.
  expect((await app.ManagerUserSelect_GetRows({ ShiftRequestId })).Rows).toMatchObject([
    { UserId: emre, IsUnderAge: false },
    { UserId: mila, IsUnderAge: true },
  ]);
  const approve = () =>
    app.Wrapper_ShiftRequestManagerApprove({ ShiftRequestId, UserId: mila, ApplicationId: '' });
  const taker = await phoneOf(mila);
  // The parts are worked out from left to right, so the pushes are counted after both approvals.
  // The second one finds the request already as it would make it: that counts as success, but Mila
  // is not told again.
  expect([(await approve()).Result, (await approve()).Result, taker.pushes.length]).toEqual([true, true, 1]);
  // IsSelected depends on who reads: true for the one who got the shift, false for somebody else
  // who was available.
  const seenBy = async ({ app }: Phone) =>
    (await app.Others_GetShiftRequestById({ ShiftRequestId })).ShiftRequestDetailStr.IsSelected;
  expect([await seenBy(taker), await seenBy(await phoneOf(emre))]).toEqual([true, false]);
});

test('of a withdrawal and a decision at the same moment only one holds', async () => {
  const { id } = await atJamila();
  // All three start from a request at the manager. A status changes only if the row still has the
  // one that was read, so the first to write wins and the others find another outcome in place and
  // are refused. Which of them wins is left open.
  const outcomes = await Promise.allSettled([
    withdrawShiftRequest({ userId: daan }, id),
    approveShiftRequest({ userId: jamila }, id, emre),
    rejectShiftRequest({ userId: jamila }, id),
  ]);
  expect(outcomes.filter(({ status }) => status === 'fulfilled')).toHaveLength(1);
});

// Each case has its way back beside it, because the data is shared: without it Emre would be
// missing from all later tests.
test.each([
  [
    'the store',
    () => UserStore.update({ StoreId: amersfoort }, { UserId: emre }),
    () => UserStore.update({ StoreId }, { UserId: emre }),
  ],
  [
    'the company',
    () => User.update({ Is_Active: false }, { Id: emre }),
    () => User.update({ Is_Active: true }, { Id: emre }),
  ],
])(
  'somebody who has left %s is not asked, not counted on and not given a shift, and asks nobody',
  async (_, leave, comeBack) => {
    // Made before he leaves, as he can no longer be chosen afterwards. Each has its own day: one
    // at the manager with Emre and Mila available, one that will rest on Emre alone, and one that
    // stays a draft.
    const [{ id }, { id: alone }, { id: unsent }] = [
      await atJamila(),
      await draft(daan, emre),
      await draft(daan, emre),
    ];
    await sendToColleagues({ userId: daan }, alone);
    await answer(emre, alone, yes);
    const [{ Id }] = await askedFor(alone);
    // The other side: a request of Emre's own, to which Lotte has said yes. She is the one who
    // must hear that he seeks nobody any more.
    const his = await sent(nineToFive(++days), [lotte], undefined, emre);
    await answer(lotte, his, yes);
    const { app } = await phoneOf(daan);
    // Lotte's phone is made after her yes, so what it receives comes from the settling alone.
    // Emre's is made while he still works here, for the calls he tries after leaving.
    const [leaver, asked] = [await phoneOf(emre), await phoneOf(lotte)];
    await leave();
    try {
      // data that lacks him for an hour costs nobody anything
      await settleForLeavers();
      // The same day, however late, still has no effect.
      await settleForLeavers(joinDateTime(today(), '23:59'));
      expect(textsFor(asked)).toEqual([]);
      // Two days on it does. The test fixes only these two ends, not the moment in between from
      // which an absence counts.
      await settleForLeavers(joinDateTime(addDays(today(), 2), '00:00'));
      expect(textsFor(asked)).toEqual([
        expect.stringContaining('werkt hier niet meer en zoekt niemand meer'),
      ]);
      const { CollegasDisplayStrList } = await app.AddCollega_GetCollegas({
        ShiftRequestId: unsent,
        StoreId,
      });
      // Neither Daan, who asks, nor Emre, who left, is in the list. Its order is checked too.
      expect(CollegasDisplayStrList.map(({ UserId }) => UserId)).toEqual([
        jamila,
        lotte,
        mila,
        demoUsers.naomi,
        peter,
        sanne,
      ]);
      await expect(draft(daan, emre)).rejects.toThrow('alleen collega’s uit deze winkel');
      // Emre's yes is still stored, but answers of people outside the store are left out as long
      // as the request is undecided. He was the only one asked, so nothing remains to count.
      expect(
        (await app.Replies_GetNumberOfUsers({ ShiftRequestId: alone })).ShiftRequestUserCounterByStatusList,
      ).toEqual([]);
      const { MyShiftRequestTotalsList } = await app.MyRequests_GetSentToColleagues({
        StoreId,
        IsArchive: false,
      });
      expect(
        MyShiftRequestTotalsList.find(({ ShiftRequestId }) => ShiftRequestId === alone)?.CountUsersAccepted,
      ).toBe(0);
      await expect(sendToManager({ userId: daan }, alone, jamila)).rejects.toThrow(
        'nog geen collega beschikbaar',
      );
      await expect(approveShiftRequest({ userId: jamila }, id, emre)).rejects.toThrow('die beschikbaar is');
      await expect(leaver.app.Detail_GetShiftRequestById({ ShiftRequestId: id })).rejects.toThrow();
      const changed = { ShiftRequestUserid: Id, ShiftRequestUserStatusId: no, ApplicationId: '' };
      // Whether the call is refused or quietly does nothing is all the same here; what matters is
      // the stored answer, read in the next line.
      await leaver.app.Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser(changed).catch(() => {});
      expect(await askedFor(alone)).toMatchObject([{ ShiftRequestUserStatusId: yes }]);
    } finally {
      await comeBack();
    }
  },
);

test('a request at a manager who has left goes back to its owner, who sends it to another one', async () => {
  const { id } = await atJamila();
  const owner = await phoneOf(daan);
  // The store in the condition limits this to her row for this store, and the way back names the
  // other store for the same reason.
  await UserStore.update({ StoreId: amersfoort }, { UserId: jamila, StoreId });
  try {
    // Settled today and again two days later, as an absence that has only just begun is not acted
    // upon.
    for (const day of [0, 2]) await settleForLeavers(joinDateTime(addDays(today(), day), '00:00'));
  } finally {
    await UserStore.update({ StoreId }, { UserId: jamila, StoreId: amersfoort });
  }
  expect(textsFor(owner)).toContainEqual(expect.stringMatching(/^Jamila .* bij een andere leidinggevende$/));
  // That this is not refused is the check itself: a request can be sent to a manager only from the
  // status in which it is with the colleagues, so it must have gone back to that.
  await sendToManager({ userId: daan }, id, peter);
});

// Start and end are in UTC, the expected text in Dutch time. On 29 March 00:30 is still one hour
// behind the Dutch clock and 01:30 already two, so a shift of one hour reads 01:30 to 03:30. In
// October 22:30 on the 25th is 00:30 on the 26th, and four hours read as three. The last case ends
// in the next year, but is named after the day on which it starts.
test.each([
  ['the start of summer time', '2037-03-29T00:30', '2037-03-29T01:30', 'zondag 29 maart (01:30 tot 03:30)'],
  ['the end of summer time', '2036-10-25T22:30', '2036-10-26T02:30', 'zondag 26 oktober (00:30 tot 03:30)'],
  ['the turn of the year', '2037-12-31T21:00', '2038-01-01T01:00', 'donderdag 31 december (22:00 tot 02:00)'],
])('a shift over %s is kept as given, and told by its Dutch day and hours', async (_, start, end, day) => {
  const shift = { StartDateTime: `${start}:00.000Z`, EndDateTime: `${end}:00.000Z` };
  const [{ app, pushes }, owner] = [await phoneOf(lotte), await phoneOf(daan)];
  const { id } = await draftOf(shift, daan, [lotte]);
  await sendToColleagues({ userId: daan }, id);
  expect(pushes.at(-1)?.Text).toBe(`Daan Visser vraagt of je de dienst van ${day} wilt overnemen`);
  const { Rows } = await app.Inbox_GetRows({ StoreId, SearchKeyword: '', MaxRecords: 0 });
  // The moments come back exactly as they were given: only the text of a notification is put in
  // Dutch time.
  expect(Rows.find(({ ShiftRequestId }) => ShiftRequestId === id)).toMatchObject({
    ...shift,
    CreatedBy: daan,
  });
  await answer(lotte, id, no);
  expect(owner.pushes.at(-1)?.Text).toBe(`Lotte Kuiper kan je dienst van ${day} niet overnemen`);
});

test('every step asked twice at once is done once, tells once, and succeeds both times', async () => {
  // Both calls start before either is done, as with a phone that asks again. Promise.all fails if
  // one of them does, so both have to succeed.
  const twice = <T>(step: () => Promise<T>) => Promise.all([step(), step()]);
  // Made before the first step, so that the counts at the end cover the whole course of the
  // request.
  const [taker, manager, owner] = [await phoneOf(emre), await phoneOf(jamila), await phoneOf(daan)];
  // Saving the same draft twice gives one request, with two colleagues and not four. Day 90 lies
  // well past those the counter reaches in this file.
  const [{ id }, again] = await twice(() => draftOf(nineToFive(90), daan, [emre, jamila]));
  expect([again.id, (await askedFor(id)).length]).toEqual([id, 2]);
  await twice(() => sendToColleagues({ userId: daan }, id));
  await twice(() => answer(emre, id, yes));
  await answer(jamila, id, yes);
  await twice(() => sendToManager({ userId: daan }, id, jamila));
  // Emre gets the question and the news that the shift is his. Daan hears two answers and the
  // decision.
  await twice(() => approveShiftRequest({ userId: jamila }, id, emre));
  // the manager hears the question as a colleague and as a manager, and nothing of her own decision
  expect([taker, manager, owner].map((phone) => textsFor(phone).length)).toEqual([2, 2, 3]);
});

test('who hears only no asks others for the same shift, until one of the requests is granted', async () => {
  const shift = nineToFive(++days);
  // Sent tomorrow at noon rather than now, which shows that CreatedOn is the moment of sending and
  // not that of the draft.
  const sentOn = joinDateTime(addDays(today(), 1), '12:00');
  const ask = (...colleagues: number[]) => sent(shift, colleagues, sentOn);
  const first = await ask(emre, lotte);
  expect(await requestBy(first)).toMatchObject({ CreatedOn: sentOn });
  for (const userId of [emre, lotte]) await answer(userId, first, no);
  // Emre is asked once more after his no, which is allowed because Sanne and Jamila are new.
  const second = await ask(sanne, jamila, emre);
  // the answer to the sending got lost, and he begins anew
  await expect(ask(lotte, emre)).rejects.toThrow('Kies anderen, of trek eerst je vorige verzoek in.');
  // Lotte and Emre had both been asked for these hours in the first request. With that one gone
  // Lotte is new again, and the same choice is accepted, though the second request still asks
  // Emre.
  await withdrawShiftRequest({ userId: daan }, first);
  const third = await ask(lotte, emre);

  await answer(sanne, second, yes);
  await answer(emre, third, yes);
  const manager = await phoneOf(jamila);
  const toDecide = async () => (await manager.app.Counter_GetTotalShiftRequest({ StoreId })).CountManager;
  // Counted before the two requests reach her. Granting one ends the other too, so the number must
  // fall back to this and not to one more.
  const before = await toDecide();
  for (const id of [second, third]) await sendToManager({ userId: daan }, id, jamila);
  // Drafted before the decision, so the refusal further on comes from sending it and not from
  // making it.
  const unsent = await draftOf(shift, daan, [mila]);
  const [owner, asked] = [await phoneOf(daan), await phoneOf(lotte)];
  await approveShiftRequest({ userId: jamila }, second, sanne);
  expect(await toDecide()).toBe(before);
  expect(asked.pushes.map(({ Text }) => Text)).toEqual([
    expect.stringContaining('Daan Visser zoekt niemand meer'),
  ]);
  await expect(approveShiftRequest({ userId: jamila }, third, emre)).rejects.toThrow('ingetrokken');
  expect(owner.pushes).toHaveLength(1);
  await expect(sendToColleagues({ userId: daan }, unsent.id)).rejects.toThrow(
    'overleg met je leidinggevende',
  );
  // with the colleague who took it over gone, it is the owner's again
  await UserStore.update({ StoreId: amersfoort }, { UserId: sanne });
  // Sanne goes back to the store whether or not the sending succeeds.
  await sendToColleagues({ userId: daan }, unsent.id).finally(() =>
    UserStore.update({ StoreId }, { UserId: sanne }),
  );
});

// Each text lists "owner hours taker". The moves are asked, answered and granted in turn; after
// them the wishes of `may` must go through and those of `mayNot` be refused. In the first case
// Sanne's 09-15 goes to Daan, who may then ask for 09-17: one lies within the other, so they are
// one shift with mistyped hours. In the swap, 08-16 and 12-20 overlap but neither holds the other,
// so they stay two shifts.
test.each([
  ['was taken over, with mistyped hours', 'sanne 09-15 daan', 'daan 09-17', 'sanne 09-17, sanne 09-15'],
  ['was handed on', 'sanne 09-17 daan, daan 09-15 mila', 'mila 09-17', 'sanne 09-17, daan 09-17'],
  [
    'came back by way of another',
    'sanne 09-17 daan, daan 09-15 mila, mila 09-15 sanne',
    'sanne 09-17',
    'daan 09-17, mila 09-15',
  ],
  [
    'went in halves, of which one came back',
    'sanne 09-13 daan, sanne 13-17 mila, daan 09-13 sanne',
    'sanne 09-13',
    'sanne 13-17, sanne 09-17',
  ],
  [
    'was swapped, an early one for a late one',
    'sanne 08-16 daan, daan 12-20 sanne',
    'sanne 12-20, daan 08-16',
    'sanne 08-16, daan 12-20',
  ],
  ['was one of two that overlap', 'sanne 09-13 daan', 'sanne 12-17', 'sanne 09-13'],
])('a shift that %s is asked for only by who works it now', async (_, moves, may, mayNot) => {
  // Taken once for each case, so that all its moves and wishes fall on the same day.
  const day = ++days;
  const read = (texts: string) =>
    texts.split(', ').map((text) => {
      // A wish needs no taker, as it is only sent; Emre is then the one who is asked.
      const [owner, hours, taker = 'emre'] = text.split(' ');
      const [userId, colleague] = [owner, taker].map((name) => demoUsers[name as keyof typeof demoUsers]);
      return { text, userId, hours, colleague };
    });
  async function ask({ userId, hours, colleague }: ReturnType<typeof read>[number]) {
    const { id } = await draftOf(shiftOn(day, hours), userId, [colleague]);
    await sendToColleagues({ userId }, id);
    return id;
  }
  for (const move of read(moves)) {
    const id = await ask(move);
    await answer(move.colleague, id, yes);
    await sendToManager(move, id, jamila);
    await approveShiftRequest({ userId: jamila }, id, move.colleague);
  }
  // The refusals are tried first, so that no open request of an allowed wish can play a part in
  // them.
  for (const wish of read(mayNot)) await expect(ask(wish), wish.text).rejects.toThrow('van je overgenomen');
  for (const wish of read(may)) await ask(wish);
});

test('that a request is over is told once, and to who is still asked for the shift in another only after a yes', async () => {
  // Four requests for one shift follow, all of which ask Lotte, each together with somebody new.
  // Mila is only in the first.
  const shift = nineToFive(++days);
  // its hours are mistyped
  const first = await sent(shiftOn(days, '09-15'), [lotte, mila]);
  const second = await sent(shift, [lotte, emre]);
  for (const colleague of [sanne, peter]) await sent(shift, [lotte, colleague]);
  await answer(emre, second, yes);
  await sendToManager({ userId: daan }, second, jamila);
  const phones = [await phoneOf(lotte), await phoneOf(mila)];
  const told = () => phones.map((phone) => textsFor(phone).length);
  await withdrawShiftRequest({ userId: daan }, first);
  // Mila is asked nowhere else and hears that it is over. Lotte is still asked in three other
  // requests, so nothing is said to her.
  expect(told()).toEqual([0, 1]);
  const third = await sent(shift, [lotte, mila]);
  for (const userId of [lotte, mila]) await answer(userId, third, yes);
  await sendToManager({ userId: daan }, third, jamila);
  // One more for each: the question of the third request. Their own answers and the sending to the
  // manager bring them nothing.
  expect(told()).toEqual([1, 2]);
  await rejectShiftRequest({ userId: jamila }, third);
  // Both had said yes to the third request, so both hear of its end, although Lotte is still asked
  // in others.
  expect(told()).toEqual([2, 3]);
  await approveShiftRequest({ userId: jamila }, second, emre);
  // Lotte had not answered in any of the three requests that end now, yet hears it once, because
  // they are about the same hours. Mila has no part in them.
  expect(told()).toEqual([3, 3]);
});

test('who said yes hears that the request was withdrawn, also when another asks for the same shift', async () => {
  const shift = nineToFive(++days);
  const [first] = [await sent(shift, [lotte]), await sent(shift, [lotte, emre])];
  await answer(lotte, first, yes);
  const { pushes } = await phoneOf(lotte);
  await withdrawShiftRequest({ userId: daan }, first);
  // Silent pushes are not filtered out here: whoever gets the message needs no second push to read
  // the request again. The words are about this request alone, as Daan is still looking for
  // somebody in the other one.
  expect(pushes.map(({ Text }) => Text)).toEqual([expect.stringMatching(/^Het verzoek .* is ingetrokken$/)]);
});

test('a granted half of a shift ends the requests for the whole, whatever their hours, but not for the other half', async () => {
  const day = ++days;
  const ask = (hours: string, colleague: number) => sent(shiftOn(day, hours), [colleague]);
  const ids = [await ask('09-16', lotte), await ask('09-17', lotte), await ask('13-17', lotte)];
  const morning = await ask('09-13', emre);
  await answer(emre, morning, yes);
  await sendToManager({ userId: daan }, morning, jamila);
  const [asked, owner] = [await phoneOf(lotte), await phoneOf(daan)];
  await approveShiftRequest({ userId: jamila }, morning, emre);
  const { cancelled, sentToColleagues } = ShiftRequestStatus;
  const requests = await Promise.all(ids.map((id) => requestBy(id)));
  // 09-16 and 09-17 both contain the granted 09-13, so they end. 13-17 only touches it at 13:00,
  // which is no overlap, and goes on.
  expect(requests.map((one) => one?.ShiftRequestStatusId)).toEqual([cancelled, cancelled, sentToColleagues]);
  // she can still come in the afternoon
  expect(textsFor(asked)).toEqual([]);
  expect(owner.pushes.at(-1)?.Text).toContain('(09:00 tot 13:00) over. De rest blijft van jou');
  await expect(ask('09-17', mila)).rejects.toThrow('De uren van 09:00 tot 13:00 zijn al van je overgenomen.');
  await ask('13-17', mila);
});

test('who said yes to two owners gets one shift, also of two managers at once, and the other owner asks on', async () => {
  const day = ++days;
  const ask = (userId: number, hours: string, ...colleagues: number[]) =>
    sent(shiftOn(day, hours), colleagues, undefined, userId);
  // Daan's 09-17 and Emre's 12-20 overlap between 12:00 and 17:00, so Lotte can work only one of
  // them. Sanne's 17-20 begins just as Daan's ends and can be combined with it.
  const [his, other] = [await ask(daan, '09-17', lotte), await ask(emre, '12-20', lotte)];
  const after = await ask(sanne, '17-20', lotte);
  for (const id of [his, other, after]) await answer(lotte, id, yes);
  await sendToManager({ userId: daan }, his, jamila);
  await sendToManager({ userId: emre }, other, peter);
  const [owner, manager] = [await phoneOf(emre), await phoneOf(peter)];
  const granted = await Promise.allSettled([
    approveShiftRequest({ userId: jamila }, his, lotte),
    approveShiftRequest({ userId: peter }, other, lotte),
  ]);
  // Unlike the test of a withdrawal against a decision, this one fixes the winner: the approval
  // that was started first holds.
  expect(granted.map(({ status }) => status)).toEqual(['fulfilled', 'rejected']);
  expect(textsFor(owner)).toEqual([expect.stringMatching(/^Lotte .* toch niet overnemen. Vraag een andere/)]);
  // his screen no longer offers her
  expect(manager.pushes).toMatchObject([{ IsSilent: true }]);
  // Her yes to Sanne stands, because 17-20 does not overlap the shift she has been given.
  expect((await askedFor(after))[0].ShiftRequestUserStatusId).toBe(yes);
  // nor has he anything left to decide: others can answer again
  expect((await requestBy(other))?.ShiftRequestStatusId).toBe(ShiftRequestStatus.sentToColleagues);

  const again = await ask(emre, '12-20', lotte, mila);
  // Lotte hands Daan's shift on in two halves. Before each of them she is still refused for 12-20:
  // after the morning has gone, 13-17 is still hers and still in the way. Only once both are with
  // Mila can she say yes.
  for (const half of ['09-13', '13-17']) {
    await expect(answer(lotte, again, yes)).rejects.toThrow('de dienst van Daan Visser over (09:00 tot');
    const handedOn = await ask(lotte, half, mila);
    await answer(mila, handedOn, yes);
    await sendToManager({ userId: lotte }, handedOn, jamila);
    await approveShiftRequest({ userId: jamila }, handedOn, mila);
  }
  await answer(lotte, again, yes);
});

test('a request expires the moment its shift starts, tells its owner once, and is archived after it', async () => {
  const { id: ShiftRequestId, StartDateTime, EndDateTime } = await atJamila();
  // A second open request for the same shift, which expires at the same moment. It is there to
  // show that Daan is told once and not once for each request.
  const again = await draftOf({ StartDateTime, EndDateTime }, daan, [peter]);
  await sendToColleagues({ userId: daan }, again.id);
  // Exactly the start, not a moment later: a shift that begins now already counts as begun.
  vi.setSystemTime(StartDateTime);
  const [owner, manager] = [await phoneOf(daan), await phoneOf(jamila)];
  // This action reports the refusal in its result instead of throwing it.
  const { ErrorMessage } = await manager.app.Wrapper_ShiftRequestManagerApprove({
    ShiftRequestId,
    UserId: emre,
    ApplicationId: '',
  });
  expect(ErrorMessage).toBe('Dit verzoek is verlopen: de dienst is al begonnen.');
  // nor does it still ask who has not answered
  expect(await places(ShiftRequestId, daan, emre, jamila, lotte)).toBe('relevant closed handled -');
  const wish = { StoreId, SearchKeyword: '', MaxRecords: 99 };
  const { ManagerShiftRequestStrList } = await manager.app.Handled_GetShiftRequests(wish);
  // The question to the manager is taken back when the request expires, so it does not stay behind
  // as unread.
  expect(ManagerShiftRequestStrList.find((row) => row.ShiftRequestId === ShiftRequestId)).toMatchObject({
    HasUnreadNotifications: false,
  });
  const expired = `de dienst van ${dayOf({ StartDateTime, EndDateTime })} is verlopen`;
  // The clock has also passed the shifts of earlier tests, whose requests may bring pushes of
  // their own, so only those that name this shift are counted.
  expect(owner.pushes.filter(({ Text }) => Text.includes(expired))).toHaveLength(1);
  vi.setSystemTime(EndDateTime);
  // At the start it was still among the relevant ones; at the very moment the shift ends it is in
  // the archive.
  expect(await places(ShiftRequestId, daan)).toBe('archive');
});
