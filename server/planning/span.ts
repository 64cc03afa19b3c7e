// When a request applies: what is asked of its dates, and how a notification names them.
import { Date_GetMonthNameByNumber } from '#app/libraries/DOvuri_Lib/dates';
import { DayOfWeek } from '#app/libraries/DOvuri_Lib/staticLists';
import type { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import {
  type DateOnly,
  type DateTime,
  dateOf,
  isNullDateTime,
  nullDateTime,
  partsOf,
  weekdayOf,
} from '#app/platform';
import { Refusal } from '../core/actions';

type Span = Pick<RequestDateSelectionRec, 'StartDateTime' | 'EndDateTime'>;

export const dayBefore = (at: DateTime): DateTime => new Date(Date.parse(at) - 86_400_000).toISOString();

/** `wholeDay` asks only for a day, which may be today. */
export function checkSpan({ StartDateTime, EndDateTime }: Span, at: DateTime, wholeDay = false) {
  if (isNullDateTime(StartDateTime)) throw new Refusal('Kies een datum.');
  if (StartDateTime <= (wholeDay ? dayBefore(at) : at))
    throw new Refusal('Kies een moment dat nog moet komen.');
  if (!wholeDay && EndDateTime <= StartDateTime)
    throw new Refusal('Kies een eindtijd die na de begintijd ligt.');
}

/** The chosen span as it is stored, once it is sound. */
export function spanOf(selection: RequestDateSelectionRec, at: DateTime): RequestDateSelectionRec {
  const { StartDateTime, EndDateTime, Description } = selection;
  const RequestTypeId = RequestType.row(selection.RequestTypeId)?.Id ?? RequestType.partOfDay;
  const wholeDay = RequestTypeId === RequestType.day;
  checkSpan(selection, at, wholeDay);
  return { RequestTypeId, StartDateTime, EndDateTime: wholeDay ? nullDateTime : EndDateTime, Description };
}

const dayAndMonth = (date: DateOnly) => {
  const [, month, day] = partsOf(date);
  return `${day} ${Date_GetMonthNameByNumber(month)}`;
};

/** "op 2 januari", "van 9 t/m 11 januari" or "van 29 december t/m 2 januari" */
export function daysOf({ StartDateTime, EndDateTime }: Span): string {
  const [first, last] = [dateOf(StartDateTime), dateOf(EndDateTime)];
  if (last <= first) return `op ${dayAndMonth(first)}`;
  const isOneMonth = first.slice(0, 7) === last.slice(0, 7);
  return `van ${isOneMonth ? partsOf(first)[2] : dayAndMonth(first)} t/m ${dayAndMonth(last)}`;
}

/** "zaterdag 27 december" */
export function dayOf({ StartDateTime }: Span): string {
  const date = dateOf(StartDateTime);
  return `${DayOfWeek.rows[(weekdayOf(date) + 6) % 7].Label} ${dayAndMonth(date)}`;
}
