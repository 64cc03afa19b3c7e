import { dateTime, integer } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** When a leave request or an extra availability applies. */
export const spanInputs = inputs({ RequestTypeId: integer, StartDateTime: dateTime, EndDateTime: dateTime });
