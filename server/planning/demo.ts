// The planning of the demonstration: rosters for every store, and in Utrecht people who ask each other and their
// managers for something. It all happened through the functions that the app's calls run, some hours ago.
import { weekOf } from '#app/libraries/DOvuri_Lib/dates';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import {
  ApplicationName,
  LeaveRequestStatus,
  PlanningSetting,
  RequestType,
  ShiftRequestUserStatus,
} from '#app/planning/Planning_MCS/staticLists';
import { addDays, joinDateTime, today, weekdayOf } from '#app/platform';
import { demoDepartments, demoStores, demoUsers } from '../users/demo';
import { saveAvailability } from './availability';
import { readAbout } from './counters';
import { changePlanningSetting } from './features';
import { decideLeaveRequest, saveLeaveRequest, sendLeaveRequest } from './leave';
import { publishRoster } from './rosters';
import { answerShiftRequest, approveShiftRequest } from './shiftAnswers';
import { chooseColleagues, saveShiftRequest, sendToColleagues, sendToManager } from './shiftRequests';
import { askedFor } from './shifts';

const { utrecht, amersfoort, bilthoven, zeist } = demoStores;
const { sanne, jamila, daan, peter, emre, mila, naomi } = demoUsers;
const { wonen, kassa, verlichting, kantoor } = demoDepartments;

const by = (userId: number, hoursAgo: number) => ({
  userId,
  storeId: utrecht,
  at: new Date(Date.now() - hoursAgo * 3_600_000).toISOString(),
});
/** So many days from today, between two times. */
const on = (days: number, from = '00:00', until = '00:00') => {
  const date = addDays(today(), days);
  return { StartDateTime: joinDateTime(date, from), EndDateTime: joinDateTime(date, until) };
};

const { leaveRequest, shiftTakeOver, jobApp, extraAvailability } = PlanningSetting;
const here = ApplicationName.velaro;
/** Bilthoven has rosters only. */
const settings: [number, number, number][] = [
  [utrecht, leaveRequest, here],
  [utrecht, shiftTakeOver, here],
  [utrecht, jobApp, ApplicationName.jobApp],
  [utrecht, extraAvailability, here],
  [amersfoort, leaveRequest, ApplicationName.jobApp],
  [amersfoort, shiftTakeOver, here],
  [amersfoort, jobApp, ApplicationName.jobApp],
  [zeist, leaveRequest, here],
  [zeist, extraAvailability, here],
];

/** Person, department, days (Monday is 0), times, what for. */
const usualWeek: [number, number, number[], string, string, string][] = [
  [sanne, wonen, [0, 1, 3], '09:00', '17:30', ''],
  [sanne, wonen, [5], '10:00', '18:00', 'Vloer en presentatie'],
  [jamila, wonen, [0, 1, 2, 3, 4], '08:30', '17:00', 'Leidinggevende'],
  [daan, wonen, [2, 4, 5, 6], '10:00', '18:30', ''],
  [peter, kassa, [2, 3, 4, 5], '09:00', '17:30', 'Leidinggevende'],
  [emre, kassa, [0, 1, 4, 5], '12:00', '20:00', 'Avondkassa'],
  [mila, verlichting, [3, 5], '10:00', '16:00', 'Inwerken'],
  [naomi, kantoor, [0, 1, 2, 3], '08:30', '17:00', ''],
];

/** A week counted from this one, published some hours ago; `without` has no shifts in it. */
async function publish(StoreId: number, weeks: number, hoursAgo: number, staff = usualWeek, without = 0) {
  const monday = addDays(today(), 7 * weeks - ((weekdayOf(today()) + 6) % 7));
  const { week: WeekNumber, year: Year } = weekOf(monday);
  const shifts = staff
    .filter(([UserId]) => UserId !== without)
    .flatMap(([UserId, DepartmentId, days, from, until, Description]) =>
      days.map((day) => ({
        UserId,
        DepartmentId,
        StartDateTime: joinDateTime(addDays(monday, day), from),
        EndDateTime: joinDateTime(addDays(monday, day), until),
        BreakMinutes: 30,
        Description,
      })),
    );
  const id = await publishRoster(by(0, hoursAgo), { StoreId, Year, WeekNumber }, shifts);
  if (hoursAgo > 48) for (const [userId] of staff) await readAbout(userId, ModuleType.schedule, id);
}

async function makeRosters() {
  await publish(utrecht, -2, 500, usualWeek, sanne);
  await publish(utrecht, -1, 340);
  await publish(utrecht, 0, 170);
  await publish(utrecht, 1, 1);
  for (const weeks of [2, 3]) await publish(utrecht, weeks, 1, []);
  const elsewhere = (department: number, day: number): typeof usualWeek => [
    [sanne, department, [day], '10:00', '18:00', 'Invallen'],
  ];
  await publish(zeist, 0, 120, elsewhere(verlichting, 2));
  await publish(bilthoven, 1, 60, elsewhere(kassa, 4));
  await publish(amersfoort, 1, 44, elsewhere(wonen, 2));
}

async function askLeave(userId: number, hoursAgo: number, days: [number, number], Description: string) {
  const [first, last] = days;
  const selection = RequestDateSelectionRec({
    RequestTypeId: first === last ? RequestType.day : RequestType.period,
    StartDateTime: on(first, '00:00').StartDateTime,
    EndDateTime: on(last, '00:00', '23:59').EndDateTime,
    Description,
  });
  const id = await saveLeaveRequest(by(userId, hoursAgo), 0, utrecht, selection);
  await sendLeaveRequest(by(userId, hoursAgo), id);
  return id;
}

async function makeLeave() {
  const { accepted, rejected } = LeaveRequestStatus;
  const monday = await askLeave(sanne, 130, [9, 9], 'Verhuizing van mijn zus');
  await decideLeaveRequest(by(jamila, 98), monday, rejected, 'Dan is er al iemand vrij. Lukt een dag later?');
  await readAbout(sanne, ModuleType.leaveRequest, monday);
  const friday = await askLeave(sanne, 90, [7, 7], '');
  await decideLeaveRequest(by(jamila, 16), friday, accepted, 'Geniet ervan!');
  await askLeave(sanne, 12, [58, 65], 'Voorjaarsvakantie met de kinderen');
  await askLeave(daan, 20, [23, 23], 'Tentamen');
  await decideLeaveRequest(by(peter, 5), await askLeave(emre, 30, [14, 16], 'Weekend weg'), accepted);
}

/** A shift that others are asked to take over, and who is available. */
async function askShift(
  userId: number,
  hoursAgo: number,
  shift: ReturnType<typeof on>,
  Description: string,
  colleagues: number[],
  available: [number, number][] = [],
) {
  const id = await saveShiftRequest(by(userId, hoursAgo), { Id: 0, StoreId: utrecht, ...shift, Description });
  const choice = colleagues.map((UserId) => ({ UserId, IsUserInShiftRequest: true }));
  await chooseColleagues(by(userId, hoursAgo), id, choice);
  await sendToColleagues(by(userId, hoursAgo), id);
  const asked = await askedFor(id);
  for (const [colleague, hours] of available) {
    const row = asked.find((one) => one.UserId === colleague)!;
    await answerShiftRequest(by(colleague, hours), row.Id, ShiftRequestUserStatus.accepted);
  }
  return id;
}

async function makeShiftRequests() {
  const settled = await askShift(sanne, 90, on(3, '09:00', '17:30'), 'Tandarts', [daan, emre], [[daan, 80]]);
  await sendToManager(by(sanne, 78), settled, peter);
  await approveShiftRequest(by(peter, 75), settled, daan);
  const open = await askShift(sanne, 55, on(10, '10:00', '18:00'), '', [emre, mila], [[emre, 50]]);
  for (const id of [settled, open]) await readAbout(sanne, ModuleType.shiftRequest, id);

  await askShift(mila, 30, on(5, '10:00', '16:00'), 'Rijexamen!', [sanne, daan]);
  await askShift(emre, 26, on(6, '12:00', '20:00'), 'Ik ruil graag met een ochtend.', [sanne, peter, daan]);
  await askShift(daan, 20, on(4, '10:00', '18:30'), 'Mijn broer trouwt.', [sanne, emre], [[emre, 8]]);
  const waiting = await askShift(emre, 60, on(8, '12:00', '20:00'), '', [daan, mila], [[daan, 40]]);
  await sendToManager(by(emre, 6), waiting, jamila);
}

async function makeAvailability() {
  const { partOfDay, day } = RequestType;
  const offer = { Id: 0, StoreId: utrecht, Description: '' };
  await saveAvailability(by(sanne, 70), { ...offer, RequestTypeId: partOfDay, ...on(12, '13:00', '18:00') });
  await saveAvailability(by(sanne, 69), {
    ...offer,
    RequestTypeId: day,
    ...on(19),
    Description: 'Liefst bij Wonen.',
  });
}

export async function makeDemoPlanning() {
  for (const [StoreId, PlanningSettingId, ApplicationNameId] of settings)
    await changePlanningSetting(by(naomi, 2000), {
      StoreId,
      PlanningSettingId,
      Value: true,
      ApplicationNameId,
    });
  await makeRosters();
  await makeLeave();
  await makeShiftRequests();
  await makeAvailability();
}
