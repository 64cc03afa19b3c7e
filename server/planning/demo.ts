// The planning of the demonstration: rosters for every store, and in Utrecht people who ask each other and their
// managers for something. It all happened through the functions that the app's calls run, some hours ago.
import { weekOf } from '#app/libraries/DOvuri_Lib/dates';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { ApplicationName, PlanningSetting } from '#app/planning/Planning_MCS/staticLists';
import { addDays, joinDateTime, today, weekdayOf } from '#app/platform';
import { demoDepartments, demoStores, demoUsers } from '../users/demo';
import { by } from '../users/demoMoments';
import { readAbout } from './counters';
import { makeAvailability, makeLeave, makeLeaveOfFormerDays } from './demoOwn';
import { makeShiftRequests } from './demoShifts';
import { changePlanningSetting } from './features';
import { publishRoster } from './rosters';

/**
 * Fills the demonstration's planning by calling the ordinary write functions one after another,
 * with moments counted back from the present. A weekly table of people, days and times is turned
 * into dated shifts and published per store and week. The settings have to be in place before the
 * leave is made, because saving leave checks what its store offers. Everything is awaited in turn,
 * so one refusal ends the rest of the run.
 */
const { utrecht, amersfoort, bilthoven, zeist } = demoStores;
const { sanne, jamila, daan, peter, emre, mila, naomi } = demoUsers;
const { wonen, kassa, verlichting, kantoor } = demoDepartments;

const { leaveRequest, shiftTakeOver, jobApp, extraAvailability } = PlanningSetting;
/**
 * The application in a setting matters as much as its being on: leave and shift take-over count as
 * available only under this one, and under another the app is given that application's id instead.
 */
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
  [daan, wonen, [0], '22:00', '02:00', 'Voorraad tellen'],
  [peter, kassa, [2, 3, 4, 5], '09:00', '17:30', 'Leidinggevende'],
  [emre, kassa, [0, 1, 4, 5], '12:00', '20:00', 'Avondkassa'],
  [mila, verlichting, [3, 5], '10:00', '16:00', 'Inwerken'],
  [naomi, kantoor, [0, 1, 2, 3], '08:30', '17:00', ''],
];

/** A week counted from this one, published some hours ago; `without` has no shifts in it. */
async function publish(StoreId: number, weeks: number, hoursAgo: number, staff = usualWeek, without = 0) {
  // Goes back to Monday, then whole weeks on. For weekday 3, (3 + 6) % 7 = 2 days back; for
  // weekday 0 it is 6, so that day closes a week. With weeks = 1 and weekday 3 the Monday is 7 - 2
  // = 5 days ahead.
  const monday = addDays(today(), 7 * weeks - ((weekdayOf(today()) + 6) % 7));
  const { week: WeekNumber, year: Year } = weekOf(monday);
  // A row gives one shift for each of its days. Times are compared as text, which works because
  // hours have two digits: '02:00' < '22:00', so that shift ends on the next day.
  const shifts = staff
    .filter(([UserId]) => UserId !== without)
    .flatMap(([UserId, DepartmentId, days, from, until, Description]) =>
      days.map((day) => ({
        UserId,
        DepartmentId,
        StartDateTime: joinDateTime(addDays(monday, day), from),
        EndDateTime: joinDateTime(addDays(monday, until < from ? day + 1 : day), until),
        BreakMinutes: 30,
        Description,
      })),
    );
  const id = await publishRoster(by(0, hoursAgo), { StoreId, Year, WeekNumber }, shifts);
  // Rosters older than two days count as read. This goes through `staff` unfiltered, so somebody
  // left out by `without` is included.
  if (hoursAgo > 48) for (const [userId] of staff) await readAbout(userId, ModuleType.schedule, id);
}

async function makeRosters() {
  await publish(utrecht, -2, 500, usualWeek, sanne);
  await publish(utrecht, -1, 340);
  // 170 hours is just over seven days, so this week's roster was out before its Monday, even when
  // today is Sunday.
  await publish(utrecht, 0, 170);
  await publish(utrecht, 1, 1);
  for (const weeks of [2, 3]) await publish(utrecht, weeks, 1, []);
  // One shift for one person. The days used below, 2 and 4, are ones on which `usualWeek` gives
  // her nothing in Utrecht, so her shifts in different stores do not overlap.
  const elsewhere = (department: number, day: number): typeof usualWeek => [
    [sanne, department, [day], '10:00', '18:00', 'Invallen'],
  ];
  await publish(zeist, 0, 120, elsewhere(verlichting, 2));
  await publish(bilthoven, 1, 60, elsewhere(kassa, 4));
  await publish(amersfoort, 1, 44, elsewhere(wonen, 2));
}

export async function makeDemoPlanning() {
  // Must come before the settings: it puts Amersfoort's leave in Velaro, and the loop below then
  // moves it to the job app. The other way round, Amersfoort would end up with leave in Velaro.
  await makeLeaveOfFormerDays();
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
