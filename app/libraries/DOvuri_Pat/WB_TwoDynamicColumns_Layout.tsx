/*
 * Places the host's `left` and `right` content side by side in a `columns` container; an absent
 * slot leaves its column empty.
 */
import { defineComponent } from 'vue';
import { places } from '#app/platform/blocks/blocks';

export const WB_TwoDynamicColumns_Layout = defineComponent({
  name: 'WB_TwoDynamicColumns_Layout',
  slots: places<'left' | 'right'>(),
  setup:
    (_, { slots }) =>
    () => (
      <div class="columns">
        <div>{slots.left?.()}</div>
        <div>{slots.right?.()}</div>
      </div>
    ),
});
