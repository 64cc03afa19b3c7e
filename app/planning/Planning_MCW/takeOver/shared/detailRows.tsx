// The facts of a request that several of its views show.

import type { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import { WB_FormaRequestDateTimeRequested } from '../../dates/WB_FormaRequestDateTimeRequested';
import { WB_FormatDateWithTime } from '../../dates/WB_FormatDateWithTime';
import { DetailRow } from '../../shared/DetailRow';
import { WB_ShiftRequestStatusTag } from '../../shared/WB_ShiftRequestStatusTag';

/**
 * Any record with these two times will do, so a row can be drawn without a whole request.
 */
type Span = Pick<ShiftRequestRec, 'StartDateTime' | 'EndDateTime'>;

/**
 * The times are read when this is called, by whoever draws; the inner function is the slot that
 * DetailRow fills with them.
 */
export const whenRow = ({ StartDateTime, EndDateTime }: Span) => (
  <DetailRow label="Wanneer">
    {() => <WB_FormatDateWithTime StartDateTime={StartDateTime} EndDateTime={EndDateTime} />}
  </DetailRow>
);

/**
 * A plain function and no component: it has no state, and its caller draws it again.
 */
export const statusRow = ({ ShiftRequestStatusId }: ShiftRequestRec) => (
  <DetailRow label="Status">
    {() => <WB_ShiftRequestStatusTag ShiftRequestStatusId={ShiftRequestStatusId} />}
  </DetailRow>
);

export const askedOnRow = ({ CreatedOn }: ShiftRequestRec) => (
  <DetailRow label="Aanvraagdatum">
    {() => <WB_FormaRequestDateTimeRequested DateTime={CreatedOn} />}
  </DetailRow>
);
