// The rosters as the people of a store read them. Texts are written here, in Dutch time.
import { weekOf } from '#app/libraries/DOvuri_Lib/dates';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { WeeklyTimetableRec } from '#app/planning/Planning_MCS/records';
import { Format_Hours } from '#app/planning/Planning_MCW/formats';
import { ScheduleStrRec } from '#app/planning/Planning_MCW/records';
import {
  GetCurrWeekWeeklyTimetableByStoreId,
  GetSchedulesByWeeklyTimetableId,
  GetWeeklyTimetablesByStoreId,
} from '#app/planning/Planning_MCW/rosters/serverActions';
import { dateOf, formatDateTime, today } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { queryOver } from '../core/database';
import { unreadEntitiesOf } from '../core/notifications';
import { storeFor, worksIn } from '../users/stores';
import { Department, User } from '../users/tables';
import { dayNameOf } from './span';
import { Schedule, WeeklyTimetable, WeeklyTimetableDepartment } from './tables';

/**
 * Gives one record per given week, in the order of `weeks`. Both lookups run once for the whole
 * list, and the weeks are then matched by Id in memory. `HasSchedule` rests on department parts,
 * not on shifts: `publishRoster` makes a part only for a department that has a shift, so a week
 * published without shifts reads as false.
 */
async function listed(
  weeks: WeeklyTimetableRec[],
  userId: number,
  StoreId: number,
): Promise<ScheduleStrRec[]> {
  const news = await unreadEntitiesOf(userId, ModuleType.schedule, StoreId);
  const ids = weeks.map(({ Id }) => Id);
  // A week has a row here for each of its departments; `distinct` brings that down to one row per
  // week, as only the presence of a part matters.
  const parts = await queryOver({ WeeklyTimetableDepartment })
    .selectFrom('WeeklyTimetableDepartment')
    .where('WeeklyTimetableId', 'in', ids)
    .select('WeeklyTimetableId')
    .distinct()
    .execute();
  const filled = new Set(parts.map(({ WeeklyTimetableId }) => WeeklyTimetableId));
  return weeks.map(({ Id, WeekNumber, Year }) => ({
    WeeklyTimeTableId: Id,
    WeekNumber,
    Year,
    HasUnreadNotifications: news.includes(Id),
    HasSchedule: filled.has(Id),
  }));
}

serve(GetCurrWeekWeeklyTimetableByStoreId, signedIn, async (inputs, caller) => {
  const StoreId = await storeFor(caller, inputs.StoreId);
  // Week number and year are taken from one `weekOf` result, so they stay a matching pair for the
  // lookup below, also around New Year.
  const { week: WeekNumber, year: Year } = weekOf(today());
  const found = await WeeklyTimetable.rows((q) =>
    q.where('StoreId', '=', StoreId).where('Year', '=', Year).where('WeekNumber', '=', WeekNumber),
  );
  // Without a roster for this week `listed` gives an empty array, and the default then supplies a
  // record with just the week and year. The reply so holds exactly one item either way.
  const [week = ScheduleStrRec({ WeekNumber, Year })] = await listed(found, caller.userId, StoreId);
  return { ScheduleList: [week] };
});

serve(GetWeeklyTimetablesByStoreId, signedIn, async (inputs, caller) => {
  const StoreId = await storeFor(caller, inputs.StoreId);
  // Newest first, with the year ahead of the week number: week 2 of 2025 comes before week 52 of
  // 2024. `listed` keeps this order.
  const weeks = await WeeklyTimetable.rows((q) =>
    q.where('StoreId', '=', StoreId).orderBy('Year', 'desc').orderBy('WeekNumber', 'desc'),
  );
  return { ScheduleList: await listed(weeks, caller.userId, StoreId) };
});

/**
 * Needs a word of at least one character, because `word[0]` is undefined for an empty string.
 */
const capitalised = (word: string) => word[0].toUpperCase() + word.slice(1);

serve(GetSchedulesByWeeklyTimetableId, signedIn, async ({ WeeklyTimetableId, MaxRecords }, { userId }) => {
  const week = await WeeklyTimetable.first((q) => q.where('Id', '=', WeeklyTimetableId));
  // The store comes from the roster itself, not from the input, so it is checked with `worksIn`
  // after the read. One text covers both a missing roster and another store's.
  if (!week || !(await worksIn(userId, week.StoreId)))
    throw new Refusal('Dit rooster is er niet, of is van een andere winkel.');
  // The inner join drops departments without shifts, while the left joins keep a shift whose user
  // or department row is gone. The caller's own shifts sort first, so a low `MaxRecords` cuts off
  // colleagues' shifts before theirs; the Id settles ties. A negative `MaxRecords` counts as 0 and
  // gives an empty list.
  const shifts = await queryOver({ Schedule, WeeklyTimetableDepartment, Department, User })
    .selectFrom('WeeklyTimetableDepartment as Part')
    .innerJoin('Schedule', 'Schedule.WeeklyTimetableDepartmentId', 'Part.Id')
    .leftJoin('Department', 'Department.Id', 'Part.DepartmentId')
    .leftJoin('User', 'User.Id', 'Schedule.UserId')
    .where('Part.WeeklyTimetableId', '=', WeeklyTimetableId)
    .selectAll('Schedule')
    .select(['User.Name as UserName', 'Department.Name as DepartmentName'])
    .orderBy((eb) => eb('Schedule.UserId', '=', userId), 'desc')
    .orderBy('Schedule.StartDateTime')
    .orderBy('User.Name')
    .orderBy('Schedule.Id')
    .limit(Math.max(MaxRecords, 0))
    .execute();
  // `Hours` is a decimal number without the break: 09:00 to 17:15 is 495 minutes, less a break of
  // 30 is 465, which gives 7.75, with `BreakHours` 0.5.
  return {
    List: shifts.map(({ StartDateTime: start, EndDateTime: end, BreakMinutes, ...shift }) => ({
      UserName: shift.UserName ?? 'Oud-collega',
      DepartmentName: shift.DepartmentName ?? '',
      DayName: capitalised(dayNameOf(dateOf(start))),
      Date: formatDateTime(start, 'dd-MM-yyyy'),
      StartTime: Format_Hours(start),
      EndTime: Format_Hours(end),
      Remark: shift.Description,
      // the hours that are worked: one more or less than the clock says in a night in which it is changed
      Hours: ((Date.parse(end) - Date.parse(start)) / 60_000 - BreakMinutes) / 60,
      BreakHours: BreakMinutes / 60,
      IsOwn: shift.UserId === userId,
      ScheduleId: shift.Id,
      WeeklyTimetableDepartmentId: shift.WeeklyTimetableDepartmentId,
      WeeklyTimetableId,
    })),
  };
});
