import { defineComponent } from 'vue';
import { places } from '#app/platform/blocks/blocks';

/** A file or picture with its options icon over the top right corner. */
export const WB_ContentOptions_Layout = defineComponent({
  name: 'WB_ContentOptions_Layout',
  slots: places<'content' | 'options'>(),
  setup:
    (_, { slots }) =>
    () => (
      <div class="content-options">
        {slots.content?.()}
        <div class="content-options-corner">{slots.options?.()}</div>
      </div>
    ),
});
