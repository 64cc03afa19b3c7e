// How the feed words counts, dates and options, and how much of a text it shows.
import { Format_MessageDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { type DateTime, isNullDateTime } from '#app/platform';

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

/** "Vandaag 08:12" */
export const Format_PostDateTime = (moment: DateTime): string =>
  isNullDateTime(moment) ? '' : Format_MessageDateTime(moment);
