// When a request applies: what is asked of its dates, and how a notification names them.
import { DayOfWeek } from '#app/libraries/DOvuri_Lib/staticLists';
import type { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import { dayBegunAt, Format_Hours, formatDayAndMonth, formatDays } from '#app/planning/Planning_MCW/formats';
import { wholeDay } from '#app/planning/Planning_MCW/forms/selection';
import {
  type DateOnly,
  type DateTime,
  dateOf,
  isNullDateTime,
  joinDateTime,
  nullDate,
  nullTime,
  timeOf,
  weekdayOf,
} from '#app/platform';
import { Refusal } from '../core/actions';

type Span = Pick<RequestDateSelectionRec, 'StartDateTime' | 'EndDateTime'>;

/** By the calendar: a day on which the clock changes has 23 or 25 hours. */
export const startOfDay = (at: DateTime): DateTime => joinDateTime(dateOf(at), nullTime);

/** `isWholeDay` asks only for a day, which may be today. */
export function checkSpan({ StartDateTime, EndDateTime }: Span, at: DateTime, isWholeDay = false) {
  // a time without a date stands on the null date's day
  if (dateOf(StartDateTime) <= nullDate) throw new Refusal('Kies een datum.');
  if (isWholeDay ? StartDateTime < startOfDay(at) : StartDateTime <= at)
    throw new Refusal('Kies een moment in de toekomst.');
  if (!isWholeDay && EndDateTime <= StartDateTime)
    throw new Refusal('Kies een eindtijd die na de begintijd ligt.');
}

/** The chosen span as it is stored, once it is sound. */
export function spanOf(selection: RequestDateSelectionRec, at: DateTime): RequestDateSelectionRec {
  const { StartDateTime, EndDateTime, Description } = selection;
  const RequestTypeId = RequestType.row(selection.RequestTypeId)?.Id ?? RequestType.partOfDay;
  const isWholeDay = RequestTypeId === RequestType.day;
  // the store's day, also when it was chosen abroad
  const span = isWholeDay ? wholeDay(dayBegunAt(StartDateTime)) : { StartDateTime, EndDateTime };
  checkSpan(span, at, isWholeDay);
  return { RequestTypeId, ...span, Description };
}

export const hoursOf = ({ StartDateTime, EndDateTime }: Span): string =>
  `${Format_Hours(StartDateTime)} tot ${Format_Hours(EndDateTime)}`;

/**
 * "op 2 januari", for a part of the day "op 2 januari (09:00 tot 13:00)", or "van 29 december t/m 2 januari"; what ends
 * as a day begins lasts "tot" that day.
 */
export function daysOf(span: Span): string {
  const { StartDateTime, EndDateTime } = span;
  const [first, last] = [dateOf(StartDateTime), dateOf(EndDateTime)];
  if (last > first) return `van ${formatDays(first, last, timeOf(EndDateTime) === nullTime ? 'tot' : 't/m')}`;
  return `op ${formatDayAndMonth(first)}${isNullDateTime(EndDateTime) ? '' : ` (${hoursOf(span)})`}`;
}

export const dayNameOf = (date: DateOnly): string => DayOfWeek.rows[(weekdayOf(date) + 6) % 7].Label;

/** "zaterdag 27 december (09:00 tot 13:00)": of one shift, parts can go to different people. */
export function dayOf(span: Span): string {
  const date = dateOf(span.StartDateTime);
  return `${dayNameOf(date)} ${formatDayAndMonth(date)} (${hoursOf(span)})`;
}
