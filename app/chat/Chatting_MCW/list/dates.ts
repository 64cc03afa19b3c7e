/*
 * Turns a moment into the shortest label that still places it, testing from null and today to the
 * past week, with days compared as whole dates.
 */
import { Format_DayOfWeekAbreviation } from '#app/libraries/DOvuri_Lib/dates';
import { Format_MessageDate } from '#app/libraries/DOvuri_Pat/dates';
import { addDays, type DateTime, dateOf, formatDateTime, isNullDateTime } from '#app/platform';
import { dayInView } from '#app/platform/blocks/day';

/** "09:38" today, "Gisteren", "Ma" to "Zo" within a week, else "03-06-2026". */
export function Format_ConversationDateTime(moment: DateTime): string {
  if (isNullDateTime(moment)) return '';
  const date = dateOf(moment);
  const today = dayInView();
  if (date === today) return formatDateTime(moment, 'HH:mm');
  // Both bounds are excluded: on 5 March this holds for 27 February to 3 March, and yesterday goes
  // to Format_MessageDate.
  const isThisWeek = date < addDays(today, -1) && date > addDays(today, -7);
  return isThisWeek ? Format_DayOfWeekAbreviation(date) : Format_MessageDate(date);
}
