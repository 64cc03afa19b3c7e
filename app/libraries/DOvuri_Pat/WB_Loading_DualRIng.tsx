import { defineComponent } from 'vue';

/** Something is under way. Smaller inside rows and bubbles. */
export const WB_Loading_DualRIng = defineComponent({
  name: 'WB_Loading_DualRIng',
  setup: () => () => <div class="ring" role="status" aria-label="Laden" />,
});
