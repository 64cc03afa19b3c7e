import { defineComponent } from 'vue';
import { places } from '#app/platform/blocks/blocks';

/** A veil over its positioned container, with the ring in the middle. */
export const WB_LoaderPageOverlay = defineComponent({
  name: 'WB_LoaderPageOverlay',
  slots: places<'loader'>(),
  setup:
    (_, { slots }) =>
    () => <div class="veil">{slots.loader?.()}</div>,
});
