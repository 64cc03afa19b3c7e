/*
 * Stacks a title slot above a content slot, and lets each wrap or be cut off independently of the
 * other.
 */
import { defineComponent } from 'vue';
import { boolean, startingAt } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';

/**
 * Exactly one of the two classes applies; both inputs start at true, so long texts wrap unless the
 * host says otherwise.
 */
const lineClass = (wraps: boolean) => (wraps ? 'wrap-text' : 'trunc-text');

/** The two lines of a row's text. */
export const WB_ListItemContentRow_DetailsLayout = defineComponent({
  name: 'WB_ListItemContentRow_DetailsLayout',
  props: inputs({ TextWrapTitle: startingAt(boolean, true), TextWrapContent: startingAt(boolean, true) }),
  slots: places<'title' | 'content'>(),
  setup:
    (props, { slots }) =>
    () => (
      <div class="row-text">
        <div class={['row-title', lineClass(props.TextWrapTitle)]}>{slots.title?.()}</div>
        <div class={['row-content', lineClass(props.TextWrapContent)]}>{slots.content?.()}</div>
      </div>
    ),
});
