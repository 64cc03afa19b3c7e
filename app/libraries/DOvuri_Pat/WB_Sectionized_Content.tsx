import { defineComponent } from 'vue';
import { places } from '#app/platform/blocks/blocks';

/** A section for texts and pictures, with space around them; rows go into `WB_Section`. */
export const WB_Sectionized_Content = defineComponent({
  name: 'WB_Sectionized_Content',
  slots: places<'content'>(),
  setup:
    (_, { slots }) =>
    () => <section class="section section-padded">{slots.content?.()}</section>,
});
