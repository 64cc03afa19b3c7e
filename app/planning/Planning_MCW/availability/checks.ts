/*
 * Judges the chosen moment of an extra availability and throws a UserException with the text of
 * the first fault found, or returns silently.
 */
import type { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import { isNullDateTime, serverNow, UserException } from '#app/platform';

export const ExtraAvailabilityInputError = 'Planning_MCW.ExtraAvailabilityInputError';

const incomplete = 'Vul a.u.b. de periode van de extra beschikbaarheid in.';

function firstFault({ RequestTypeId, StartDateTime: start, EndDateTime: end }: RequestDateSelectionRec) {
  // Comes first, so that a missing start is not judged as a date in the past.
  if (isNullDateTime(start)) return incomplete;
  if (start <= serverNow()) return 'Vul een datum in de toekomst in.';
  // A whole day passes without an end, since its form leaves that null.
  if (RequestTypeId === RequestType.day || end > start) return;
  // Only an end that is not after the start gets here. With a start at 09:00, an end at 09:00
  // counts as not filled in, while one at 08:00 gets a text about the order.
  if (isNullDateTime(end) || end === start) return incomplete;
  return RequestTypeId === RequestType.partOfDay
    ? 'Starttijd mag niet na de eindtijd liggen.'
    : 'Datum mag niet in het verleden liggen.';
}

export function Screen_ValidateInputs(selection: RequestDateSelectionRec): void {
  const fault = firstFault(selection);
  if (fault) throw new UserException(ExtraAvailabilityInputError, fault);
}
