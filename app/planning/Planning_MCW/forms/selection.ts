// What each input of the date forms does to the selection. Nothing is judged here.
import { dutchDateOf, dutchTimeOf, joinDutchDateTime } from '#app/libraries/DOvuri_Lib/dates';
import type { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import {
  type DateOnly,
  type DateTime,
  isNullDateTime,
  nullDateTime,
  nullTime,
  type TimeOnly,
} from '#app/platform';
import { dayBegunAt } from '../formats';

/** Until a request is sent only its form and its check show it: saved or not, it is lost with them. */
export const isFilledIn = ({
  StartDateTime,
  EndDateTime,
  Description,
}: Omit<RequestDateSelectionRec, 'RequestTypeId'>): boolean =>
  Description !== '' || !isNullDateTime(StartDateTime) || !isNullDateTime(EndDateTime);

export const onDate = (moment: DateTime, date: DateOnly): DateTime =>
  joinDutchDateTime(date, dutchTimeOf(moment));
export const atTime = (moment: DateTime, time: TimeOnly): DateTime =>
  joinDutchDateTime(dutchDateOf(moment), time);

export const wholeDay = (date: DateOnly) => ({
  StartDateTime: joinDutchDateTime(date, nullTime),
  EndDateTime: nullDateTime,
});

/** Another type keeps what its form can show, so that nothing is sent that the user does not see. */
export function withType(selection: RequestDateSelectionRec, RequestTypeId: number): RequestDateSelectionRec {
  const { StartDateTime, EndDateTime } = selection;
  const wasWholeDay = selection.RequestTypeId === RequestType.day;
  const day = wasWholeDay ? dayBegunAt(StartDateTime) : dutchDateOf(StartDateTime);
  const changed = { ...selection, RequestTypeId };
  if (wasWholeDay || RequestTypeId === RequestType.day) return { ...changed, ...wholeDay(day) };
  if (RequestTypeId === RequestType.period || isNullDateTime(EndDateTime)) return changed;
  return { ...changed, EndDateTime: onDate(EndDateTime, day) };
}
