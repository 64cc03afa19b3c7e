// What people read of rosters and of their own leave, and the dates in it.
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { ModuleType, NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { LeaveRequestStatus, RequestType } from '#app/planning/Planning_MCS/staticLists';
import { Screen_ValidateInputs } from '#app/planning/Planning_MCW/availability/checks';
import { dayBegunAt, Format_Hours } from '#app/planning/Planning_MCW/formats';
import { atTime, withType } from '#app/planning/Planning_MCW/forms/selection';
import { daysOfWeek } from '#app/planning/Planning_MCW/rosters/weeks';
import { joinDateTime, nullDate, nullDateTime } from '#app/platform';
import { notificationsOf } from '../core/notifications';
import { startTestServer } from '../core/testing';
import { demoDepartments, demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import '../features';
import { doHourlyWork } from '../core/upkeep';
import { by, on } from '../users/demoMoments';
import { makeDemoPlanning } from './demo';
import { decideLeaveRequest, saveLeaveRequest, sendLeaveRequest } from './leave';
import { publishRoster } from './rosters';
import { checkSpan } from './span';
import { LeaveRequest } from './tables';

const server = startTestServer();
afterAll(server.close);
// The tests share this one database, so what an earlier test leaves behind is still there for a
// later one.
beforeAll(async () => {
  await makeDemoUsers();
  await makeDemoPlanning();
});

const { utrecht, zeist } = demoStores;
const { sanne, daan, emre, jamila, mila } = demoUsers;
const { day, partOfDay, period } = RequestType;
const appOf = async (userId: number) =>
  (
    await server.person(userId, async () => ({
      ...(await import('#app/planning/Planning_MCW/leave/serverActions')),
      ...(await import('#app/planning/Planning_MCW/availability/serverActions')),
      ...(await import('#app/planning/Planning_MCW/rosters/serverActions')),
    }))
  ).app;
/**
 * Moments are written as "2037-05-05 09:00": the first ten characters are the date, and the time
 * starts after the space. An empty text becomes the moment that stands for none.
 */
const at = (moment: string) => (moment ? joinDateTime(moment.slice(0, 10), moment.slice(11)) : nullDateTime);
const lastNews = async (userId: number, ModuleTypeId: number) =>
  (await notificationsOf(userId, [ModuleTypeId], 1))[0];
const span = (start: string, end: string) => ({ StartDateTime: at(start), EndDateTime: at(end) });
const selection = (RequestTypeId: number, start: string, end: string) =>
  RequestDateSelectionRec({ RequestTypeId, ...span(start, end) });

// Around a change of the clock the hours differ from what the clock shows. From 22:00 to 06:00 in
// March is 7 real hours, less half an hour of break makes 6.5. The same times in October are 9
// hours, which makes 8.5.
test('a roster has the own shifts first, in Dutch time, with the hours that are really worked', async () => {
  const shift = (UserId: number, StartDateTime: string, EndDateTime: string) => ({
    UserId,
    StartDateTime,
    EndDateTime,
    DepartmentId: demoDepartments.wonen,
    BreakMinutes: 30,
    Description: '',
  });
  const WeeklyTimetableId = await publishRoster(
    { userId: 0 },
    { StoreId: zeist, Year: 2037, WeekNumber: 53 },
    [
      shift(daan, '2037-03-28T21:00:00.000Z', '2037-03-29T04:00:00.000Z'),
      shift(daan, '2037-10-24T20:00:00.000Z', '2037-10-25T05:00:00.000Z'),
      shift(sanne, '2037-12-31T23:30:00.000Z', '2038-01-01T03:00:00.000Z'),
    ],
  );
  const wish = { WeeklyTimetableId, MaxRecords: 50 };
  const { List } = await (await appOf(sanne)).GetSchedulesByWeeklyTimetableId(wish);
  // The shift of Sanne is the latest of the three and still comes first, because it is her own. It
  // starts at 23:30 UTC on 31 December, which is 00:30 on Friday 1 January in the stores, so day
  // and date both follow Dutch time.
  expect(
    List.map((one) => [one.IsOwn, one.DayName, one.Date, one.StartTime, one.EndTime, one.Hours]),
  ).toEqual([
    [true, 'Vrijdag', '01-01-2038', '00:30', '04:00', 3],
    [false, 'Zaterdag', '28-03-2037', '22:00', '06:00', 6.5],
    [false, 'Zaterdag', '24-10-2037', '22:00', '06:00', 8.5],
  ]);
  // Emre does not work in Zeist, so knowing the id of the roster does not let him read it.
  await expect((await appOf(emre)).GetSchedulesByWeeklyTimetableId(wish)).rejects.toThrow('andere winkel');
  expect(await lastNews(sanne, ModuleType.schedule)).toMatchObject({
    Message: 'Je rooster voor week 53 in VORA Zeist Slotlaan staat klaar',
    NotificationTypeId: NotificationType.scheduleCreated,
  });
});

// Weeks begin on Monday, and the first one of a year is the week with its first Thursday. So 2026
// has a week 53 that runs into January, and its week 1 begins in December 2025. The month is named
// once when both ends share it.
test.each([
  [2026, 53, '28 december t/m 3 januari'],
  [2027, 1, '4 t/m 10 januari'],
  [2026, 1, '29 december t/m 4 januari'],
])('%i has week %i from %s', (Year, WeekNumber, days) => expect(daysOfWeek({ Year, WeekNumber })).toBe(days));

// In winter the stores are an hour ahead of UTC. The first moment is 23:59 on Sunday 3 January and
// the second is midnight, one minute later, when both the week and its year change.
test.each([
  ['2027-01-03T22:59:00.000Z', 2026, 53],
  ['2027-01-03T23:00:00.000Z', 2027, 1],
])('at %s the present week is of %i, number %i', async (moment, Year, WeekNumber) => {
  vi.setSystemTime(moment);
  onTestFinished(() => void vi.useRealTimers());
  const { ScheduleList } = await (await appOf(daan)).GetCurrWeekWeeklyTimetableByStoreId({
    StoreId: utrecht,
  });
  // Matching against an array also checks its length, so exactly one roster may come back.
  expect(ScheduleList).toMatchObject([{ Year, WeekNumber }]);
});

// The starts and ends are in UTC. In October 22:30 becomes 00:30 before the change of the clock
// and 23:30 after it, both on the 25th. A period that ends at midnight gets "tot" with the new
// day. Midnight in Bangkok is still 18:00 on 31 December in the stores, yet the whole day that was
// chosen is 1 January.
test.each([
  ['summer time begins', day, '2037-03-28T23:00', '', 'op 29 maart'],
  ['summer time ends', partOfDay, '2037-10-24T22:30', '2037-10-25T22:30', 'op 25 oktober (00:30 tot 23:30)'],
  ['the year turns', period, '2037-12-30T23:00', '2038-01-02T16:00', 'van 31 december t/m 2 januari'],
  ['it ends at midnight', period, '2037-12-29T08:00', '2037-12-31T23:00', 'van 29 december tot 1 januari'],
  ['the phone is in Bangkok', day, '2037-12-31T17:00', '', 'op 1 januari'],
  ['the phone is on Curaçao', day, '2037-07-01T04:00', '', 'op 1 juli'],
])('a notification names the days that were chosen when %s', async (_, RequestTypeId, start, end, days) => {
  const chosen = {
    RequestTypeId,
    StartDateTime: `${start}:00.000Z`,
    EndDateTime: end ? `${end}:00.000Z` : nullDateTime,
  };
  // only one of them works in other stores too
  for (const [userId, where] of [
    [mila, ''],
    [sanne, ' in VORA Utrecht Centrum'],
  ] as const) {
    // Id 0 makes a new request. It has to be sent before the decision, because a draft cannot be
    // decided.
    const id = await saveLeaveRequest(by(userId, 0), 0, utrecht, RequestDateSelectionRec(chosen));
    await sendLeaveRequest(by(userId, 0), id);
    await decideLeaveRequest({ userId: jamila }, id, LeaveRequestStatus.rejected);
    expect(await lastNews(userId, ModuleType.leaveRequest)).toMatchObject({
      Message: `Je verlof ${days}${where} is afgewezen`,
      NotificationTypeId: NotificationType.leaveDeclined,
    });
  }
});

test.each(['Pacific/Honolulu', 'America/New_York', 'Europe/Amsterdam', 'Asia/Tokyo'])(
  'a phone in %s goes by the clock in the stores, for hours and for whole days, also when the type is changed',
  (zone) => {
    // The zone of the process is changed, so code that read the local clock of the phone would
    // give other results in the four runs.
    vi.stubEnv('TZ', zone);
    onTestFinished(() => void vi.unstubAllEnvs());
    // 22:00 UTC on 30 June is midnight on 1 July in the stores. Setting 10:00 keeps that Dutch
    // day, and in summer time this is 08:00 UTC.
    const tenOClock = atTime('2037-06-30T22:00:00.000Z', '10:00');
    expect([tenOClock, Format_Hours(tenOClock)]).toEqual(['2037-07-01T08:00:00.000Z', '10:00']);
    // Each date stands beside the UTC moment at which it begins in the stores. 29 March still
    // begins in winter time, at 23:00 the evening before, and 30 March in summer time, at 22:00.
    // The last pair checks that an empty date stays empty.
    const days = {
      '2038-01-01': '2037-12-31T23:00:00.000Z',
      '2037-03-29': '2037-03-28T23:00:00.000Z',
      '2037-03-30': '2037-03-29T22:00:00.000Z',
      '2037-10-25': '2037-10-24T22:00:00.000Z',
      [nullDate]: nullDateTime,
    };
    for (const [date, StartDateTime] of Object.entries(days)) {
      const stored = RequestDateSelectionRec({ RequestTypeId: day, StartDateTime });
      expect(dayBegunAt(StartDateTime)).toBe(date);
      // Going to another type and back must not shift the start, or a whole day would end up on
      // the day before or after.
      for (const type of [partOfDay, period]) {
        const changed = withType(stored, type);
        expect(changed.StartDateTime, `${date} as ${type}`).toBe(StartDateTime);
        expect(dayBegunAt(withType(changed, day).StartDateTime)).toBe(date);
      }
    }
  },
);

test('leave is asked for when it is sent, and a stand-in manager still agrees after a restart', async () => {
  const id = await saveLeaveRequest(by(mila, 50), 0, utrecht, selection(day, '2037-05-05 00:00', ''));
  // The moment of sending is kept, because CreatedOn must become this one and not the moment at
  // which the draft was saved.
  const sending = { userId: mila, at: new Date().toISOString() };
  await sendLeaveRequest(sending, id);
  const { submitted, accepted } = LeaveRequestStatus;
  const open = () => LeaveRequest.count((q) => q.where('LeaveRequestStatusId', '=', submitted));
  // Counted after sending, so this request is included. At the end exactly one fewer may be open,
  // which shows that no other request was answered along with it.
  const before = await open();
  // Only setTimeout is faked, and before the hourly work runs, so that a timer set by that work
  // fires by moving the clock a minute ahead. The real timers return right after.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await doHourlyWork();
  vi.advanceTimersByTime(60_000).useRealTimers();
  // The timer only starts the answer, which still has to go through the database, hence the wait
  // for the notification.
  await vi.waitFor(async () =>
    expect(await lastNews(mila, ModuleType.leaveRequest)).toMatchObject({ EntityId: id }),
  );
  expect(await LeaveRequest.first((q) => q.where('Id', '=', id))).toMatchObject({
    CreatedOn: sending.at,
    LeaveRequestStatusId: accepted,
  });
  expect(await open()).toBe(before - 1);
});

test('a whole day can be asked for until it ends, also when it has 23 or 25 hours', () => {
  // This returns a function, because toThrow has to make the call itself.
  const ask = (date: string, moment: string) => () => checkSpan(span(`${date} 00:00`, ''), at(moment), true);
  // 25 October has 25 hours, so 23:30 is 24.5 hours after its start and still in time. 29 March
  // has 23, so half past midnight on the next day is only 23.5 hours after its start and already
  // too late. Adding 24 hours would get both wrong.
  expect(ask('2037-10-25', '2037-10-25 23:30')).not.toThrow();
  expect(ask('2037-03-29', '2037-03-30 00:30')).toThrow('in de toekomst');
});

test('leave stands on its tab, is nobody else’s to read, and expires with a notification', async () => {
  const app = await appOf(daan);
  const ask = async (days: number, isSent = true) => {
    const id = await saveLeaveRequest(
      by(daan, 100),
      0,
      utrecht,
      RequestDateSelectionRec({ RequestTypeId: day, ...on(days) }),
    );
    if (isSent) await sendLeaveRequest(by(daan, 100), id);
    return id;
  };
  // The third one remains a draft. Its id is not kept, because it must not turn up in any list or
  // total below.
  const [yesterday, today] = [await ask(-1), await ask(0), await ask(1, false)];
  const tab = async (IsArchive: boolean) =>
    (await app.GetLeaveRows({ StoreId: utrecht, IsArchive, MaxRecords: 20 })).Rows.map((row) => [
      row.LeaveRequest.Id,
      row.LeaveRequestStatus.Label,
      row.HasUnreadNotifications,
    ]);
  // Reading the tab is what lets the request of yesterday expire, so it already shows its new
  // status and an unread notification.
  expect(await tab(true)).toEqual([[yesterday, 'Verlopen', true]]);
  // The second row is a request that Daan already had, so only its type of id is checked.
  expect(await tab(false)).toEqual([
    [today, 'Aangevraagd', false],
    [expect.any(Number), 'Aangevraagd', false],
  ]);
  expect((await app.GetLeaveTotals({ StoreId: utrecht })).Totals).toEqual({
    TotalRequested: 2,
    TotalArchive: 1,
  });
  // The lists have been read more than once by now, and still there is a single notification: a
  // request expires only once.
  expect((await notificationsOf(daan, [ModuleType.leaveRequest], 9)).map(({ Message }) => Message)).toEqual([
    expect.stringContaining('is verlopen'),
  ]);
  await expect(
    decideLeaveRequest({ userId: jamila }, yesterday, LeaveRequestStatus.accepted),
  ).rejects.toThrow('veranderd');

  const other = await appOf(emre);
  // The request has been sent, yet both calls answer that it is somebody else’s. Ownership is
  // checked before status, so a stranger does not learn how far it is.
  await expect(other.GetLeaveRequestById({ LeaveRequestId: today })).rejects.toThrow('niet van jou');
  await expect(other.GetLeaveDraftById({ LeaveRequestId: today })).rejects.toThrow('niet van jou');
  const page = { IsArchive: false, MaxRecords: 20 };
  expect((await other.GetAvailabilityRows({ StoreId: utrecht, ...page })).Rows).toEqual([]);
  await expect(other.GetAvailabilityRows({ StoreId: zeist, ...page })).rejects.toThrow('niet in deze winkel');
});

test('another type keeps only what its form shows', () => {
  const twoDays = selection(period, '2037-12-31 09:00', '2038-01-02 17:00');
  // Part of a day keeps the date of the start and takes only the time of the end, so 17:00 on 2
  // January becomes 17:00 on 31 December. A whole day goes back to midnight and loses its end.
  expect(withType(twoDays, partOfDay)).toEqual(selection(partOfDay, '2037-12-31 09:00', '2037-12-31 17:00'));
  expect(withType(twoDays, day)).toEqual(selection(day, '2037-12-31 00:00', ''));
});

// A part of a day in 2020 without an end gets the message about the past, not the one about the
// period. An end equal to the start counts as no period at all, while one minute earlier gives the
// message about the order of the times.
test.each([
  [day, '', '', 'Vul a.u.b. de periode'],
  [partOfDay, '2020-01-01 09:00', '', 'Vul een datum in de toekomst in.'],
  [period, '2037-01-01 09:00', '', 'Vul a.u.b. de periode'],
  [partOfDay, '2037-01-01 09:00', '2037-01-01 09:00', 'Vul a.u.b. de periode'],
  [partOfDay, '2037-01-01 09:00', '2037-01-01 08:59', 'Starttijd mag niet na de eindtijd liggen.'],
  [period, '2037-01-02 09:00', '2037-01-01 10:00', 'Datum mag niet in het verleden liggen.'],
])('extra availability of type %i from "%s" to "%s" is refused', (type, start, end, text) =>
  expect(() => Screen_ValidateInputs(selection(type, start, end))).toThrow(text),
);
