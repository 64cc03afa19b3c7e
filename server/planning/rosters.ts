// Rosters: one a week for each store, a part for each department, a line for each shift.
import { NotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import type { ScheduleRec, WeeklyTimetableRec } from '#app/planning/Planning_MCS/records';
import { transaction, type Within } from '../core/database';
import { type Actor, momentOf } from '../users/actor';
import { tell } from './notifications';
import { Schedule, WeeklyTimetable, WeeklyTimetableDepartment } from './tables';

/**
 * A shift names its department directly, since the part it will hang under doesn't exist until
 * `publishRoster` creates it.
 */
export type Shift = Omit<ScheduleRec, 'Id' | 'WeeklyTimetableDepartmentId'> & { DepartmentId: number };
type Week = Pick<WeeklyTimetableRec, 'StoreId' | 'Year' | 'WeekNumber'>;

const departmentsOf = (WeeklyTimetableId: number, within?: Within) =>
  WeeklyTimetableDepartment.rows((q) => q.where('WeeklyTimetableId', '=', WeeklyTimetableId), within);

/**
 * Shifts carry no week Id, so they are reached through the week's department parts. Pass `within`
 * to read inside a running transaction.
 */
async function linesOf(WeeklyTimetableId: number, within?: Within): Promise<ScheduleRec[]> {
  const parts = (await departmentsOf(WeeklyTimetableId, within)).map(({ Id }) => Id);
  return Schedule.rows((q) => q.where('WeeklyTimetableDepartmentId', 'in', parts), within);
}

/** One person's shifts of a week as a text, to see whether they changed. */
const shiftsOf = (lines: Pick<ScheduleRec, 'UserId' | 'StartDateTime' | 'EndDateTime'>[], userId: number) =>
  lines
    .filter(({ UserId }) => UserId === userId)
    .map(({ StartDateTime, EndDateTime }) => `${StartDateTime} ${EndDateTime}`)
    .sort()
    .join();

/** Puts these shifts in place of the week's present ones, and tells everybody whose shifts are other than before. */
export async function publishRoster(actor: Actor, { StoreId, Year, WeekNumber }: Week, shifts: Shift[]) {
  // Removing the old lines and writing the new ones happens in one transaction, so that a failure
  // halfway doesn't leave a week half filled. The old lines are handed out because the messages
  // are worked out and sent only afterwards.
  const { Id, before } = await transaction(async (within) => {
    const known = await WeeklyTimetable.first(
      (q) => q.where('StoreId', '=', StoreId).where('Year', '=', Year).where('WeekNumber', '=', WeekNumber),
      within,
    );
    // A week that is published again keeps its row and Id, which the link in the message refers
    // to; only its parts and shifts are replaced.
    const Id =
      known?.Id ?? (await WeeklyTimetable.create(WeeklyTimetable.rec({ StoreId, Year, WeekNumber }), within));
    // Has to be read before the deletes below, or there would be nothing left to compare the new
    // shifts with.
    const before = await linesOf(Id, within);
    // Shifts go before their parts, as the part Ids are the only way to find them.
    for (const part of await departmentsOf(Id, within))
      await Schedule.delete({ WeeklyTimetableDepartmentId: part.Id }, within);
    await WeeklyTimetableDepartment.delete({ WeeklyTimetableId: Id }, within);
    // The set gives one part per department: shifts for departments 3, 5 and 3 make two parts, the
    // first with two lines. With no shifts the week stays, without parts.
    for (const DepartmentId of new Set(shifts.map((shift) => shift.DepartmentId))) {
      const part = WeeklyTimetableDepartment.rec({ WeeklyTimetableId: Id, DepartmentId });
      const WeeklyTimetableDepartmentId = await WeeklyTimetableDepartment.create(part, within);
      for (const { DepartmentId: department, ...line } of shifts)
        if (department === DepartmentId)
          await Schedule.create({ ...line, Id: 0, WeeklyTimetableDepartmentId }, within);
    }
    return { Id, before };
  });
  // Takes people from both the old and the new lines, so someone whose shifts were all removed is
  // also told: their text goes from filled to empty.
  const people = [...new Set([...before, ...shifts].map(({ UserId }) => UserId))];
  // Only start and end times count. A change of break, department or description alone sends no
  // message.
  const told = people.filter((id) => shiftsOf(before, id) !== shiftsOf(shifts, id));
  const RoosterTitle = `Rooster Week ${WeekNumber}`;
  const { scheduleCreated, scheduleEdited } = NotificationType;
  // The choice hangs on earlier shifts, not on an earlier week row: a week that existed but was
  // empty is announced as new.
  const news = before.length ? 'is gewijzigd' : 'staat klaar';
  await tell(before.length ? scheduleEdited : scheduleCreated, { Id, StoreId }, told, {
    Message: (where) => `Je rooster voor week ${WeekNumber}${where} ${news}`,
    URL: `/Velaro/RoosterWeek?${new URLSearchParams({ WeeklyTimeTableId: String(Id), RoosterTitle })}`,
    CreatedBy: actor.userId,
    CreatedOn: momentOf(actor),
  });
  return Id;
}
