/*
 * Draws the status tag of a request as a colleague should read it. Just an approval is treated
 * specially, with a label that depends on whether this colleague was chosen; the other statuses go
 * to the general tag unchanged.
 */
import { defineComponent } from 'vue';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { boolean, integer } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import type { ShiftRequestStrRec } from '../../records';
import { WB_ShiftRequestStatusTag } from '../../shared/WB_ShiftRequestStatusTag';

/** The status as it concerns a colleague: an approval is good news only for the one who gets the shift. */
export const WB_ShiftRequestStatusTagByApplicant = defineComponent({
  name: 'WB_ShiftRequestStatusTagByApplicant',
  props: inputs({ ShiftRequestStatusId: integer, IsSelected: boolean }),
  setup: (props) => () => {
    const isGiven = props.ShiftRequestStatusId === ShiftRequestStatus.accepted;
    // Used for an approval alone. Accepted and not selected gives "Naar een ander" and an archived
    // tag; accepted and selected gives "Jij neemt over", not archived.
    const label = props.IsSelected ? 'Jij neemt over' : 'Naar een ander';
    return (
      <WB_ShiftRequestStatusTag
        ShiftRequestStatusId={props.ShiftRequestStatusId}
        ShiftRequestStatusLabel={isGiven ? label : ''}
        IsArchived={isGiven && !props.IsSelected}
      />
    );
  },
});

/**
 * Asks for two fields only, so list rows and the detail record both fit.
 */
export const tagForColleague = ({
  ShiftRequestStatusId,
  IsSelected,
}: Pick<ShiftRequestStrRec, 'ShiftRequestStatusId' | 'IsSelected'>) => (
  <WB_ShiftRequestStatusTagByApplicant ShiftRequestStatusId={ShiftRequestStatusId} IsSelected={IsSelected} />
);
