import { addDays, type DateOnly, makeDate, weekdayOf } from '#app/platform';
import { formatDays } from '../formats';

interface Week {
  Year: number;
  WeekNumber: number;
}

export const titleOfWeek = (WeekNumber: number): string => `Rooster Week ${WeekNumber}`;

/** Week 1 is the one that holds 4 January. */
function mondayOf({ Year, WeekNumber }: Week): DateOnly {
  const fourth = makeDate(Year, 1, 4);
  return addDays(fourth, 7 * (WeekNumber - 1) - ((weekdayOf(fourth) + 6) % 7));
}

/** "28 december t/m 3 januari" */
export const daysOfWeek = (week: Week): string => formatDays(mondayOf(week), addDays(mondayOf(week), 6));

/** Rows that follow each other with the same heading; a heading that comes back starts a new run. */
export function runsOf<Row>(
  rows: Row[],
  headingOf: (row: Row) => string,
): { heading: string; rows: Row[] }[] {
  const runs: { heading: string; rows: Row[] }[] = [];
  for (const row of rows) {
    const [heading, last] = [headingOf(row), runs.at(-1)];
    if (last?.heading === heading) last.rows.push(row);
    else runs.push({ heading, rows: [row] });
  }
  return runs;
}
