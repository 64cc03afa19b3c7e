/*
 * Draws a leave request's status as a tag, taking word and colour from the record it is given,
 * without looking anything up by id.
 */
import { defineComponent } from 'vue';
import { LeaveRequestStatusRec } from '#app/planning/Planning_MCS/records';
import { boolean } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** An archived request keeps its word and loses its colour. */
export const WB_LeaveRequestStatusTag = defineComponent({
  name: 'WB_LeaveRequestStatusTag',
  props: inputs({ LeaveRequestStatus: LeaveRequestStatusRec, IsArchived: boolean }),
  // The archived class replaces the status class, so the two colours do not compete.
  setup: (props) => () => (
    <span
      class={[
        'tag',
        props.IsArchived ? 'tag--leave-request-tag-status-archived' : props.LeaveRequestStatus.CSSClass,
      ]}
    >
      {props.LeaveRequestStatus.Label}
    </span>
  ),
});
