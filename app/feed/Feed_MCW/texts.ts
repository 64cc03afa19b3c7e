// How the feed words counts, dates and options, and how much of a text it shows.
import { Format_MessageDateTime, Format_PlannedDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { type DateTime, isNullDateTime } from '#app/platform';
import { isAhead } from '#app/platform/blocks/day';

export const CONST_MaxCharFileName = () => 20;
export const CONST_NumberLinesFeedDisplay = () => 3;

/** "A" for 1 up to "Z" for 26; "" for any other number. */
export const Survey_ConvertNumberToLetter = (number: number): string =>
  number >= 1 && number <= 26 ? String.fromCharCode(64 + number) : '';

/** "1 Vorje", "14 Vorjes"; as a title none are "Nog geen Vorjes". */
export function Format_NumberLikes(NumberOfLikes: number, IsTitle: boolean): string {
  if (IsTitle && NumberOfLikes === 0) return 'Nog geen Vorjes';
  return NumberOfLikes === 1 ? '1 Vorje' : `${NumberOfLikes} Vorjes`;
}

/** "Vandaag 08:12"; what is still to come as it was planned, by the clock in the stores. */
export function Format_PostDateTime(moment: DateTime): string {
  if (isNullDateTime(moment)) return '';
  return isAhead(moment) ? Format_PlannedDateTime(moment) : Format_MessageDateTime(moment);
}
