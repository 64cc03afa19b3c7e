import { dateTime, integer } from '#app/platform';

/** Who wrote a row and when. */
export const created = { CreatedBy: integer, CreatedOn: dateTime };
export const updated = { UpdatedBy: integer, UpdatedOn: dateTime };
