import { defineComponent } from 'vue';
import { places } from '#app/platform/blocks/blocks';

/** A section's title with a link or count at its right. */
export const WB_Section_TitleLayout = defineComponent({
  name: 'WB_Section_TitleLayout',
  slots: places<'left' | 'right'>(),
  setup:
    (_, { slots }) =>
    () => (
      <div class="section-title-layout">
        <div>{slots.left?.()}</div>
        <div>{slots.right?.()}</div>
      </div>
    ),
});
