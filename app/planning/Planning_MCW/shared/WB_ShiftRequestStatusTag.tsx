/*
 * Draws a shift request's status as a tag, looking up by id whatever word or colour the host
 * leaves out.
 */
import { defineComponent } from 'vue';
import { ShiftRequestStatus } from '#app/planning/Planning_MCS/staticLists';
import { boolean, integer, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** Word and colour are those of the status unless given; an archived request loses the colour. */
export const WB_ShiftRequestStatusTag = defineComponent({
  name: 'WB_ShiftRequestStatusTag',
  props: inputs({
    ShiftRequestStatusId: integer,
    ShiftRequestStatusLabel: text,
    ShiftRequestStatusCSSClass: text,
    IsArchived: boolean,
  }),
  setup: (props) => () => {
    const status = ShiftRequestStatus.row(props.ShiftRequestStatusId);
    // `||` lets an empty text fall back as well, which `??` would not. Word and colour fall back
    // separately, and an id without a row leaves them undefined.
    const look = props.ShiftRequestStatusCSSClass || status?.CSSClass;
    return (
      <span class={['tag', props.IsArchived ? 'tag--shift-request-tag-status-archived' : look]}>
        {props.ShiftRequestStatusLabel || status?.Label}
      </span>
    );
  },
});
