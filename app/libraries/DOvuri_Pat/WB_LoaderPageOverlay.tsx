import { defineComponent } from 'vue';
import { places } from '#app/platform/blocks/blocks';
import { WB_Loading_DualRIng } from './WB_Loading_DualRIng';

/** A veil over its positioned container, with the ring or another loader in the middle. */
export const WB_LoaderPageOverlay = defineComponent({
  name: 'WB_LoaderPageOverlay',
  slots: places<'loader'>(),
  setup:
    (_, { slots }) =>
    () => <div class="veil">{slots.loader ? slots.loader() : <WB_Loading_DualRIng />}</div>,
});
