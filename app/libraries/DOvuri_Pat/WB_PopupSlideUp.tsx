/*
 * Draws a backdrop and a panel around the host's content and leaves their movement to
 * `startSlideAnimation`. It runs once the block is ready and again when its inputs change; the
 * markup itself does not depend on `IsOpen`.
 */
import { defineComponent, useId } from 'vue';
import { boolean } from '#app/platform';
import { inputs, places, useBlock } from '#app/platform/blocks/blocks';
import { startSlideAnimation } from './slideUpAnimation';

/** A panel that slides up over the positioned element it stands in. */
export const WB_PopupSlideUp = defineComponent({
  name: 'WB_PopupSlideUp',
  props: inputs({ IsOpen: boolean, IsFullPage: boolean }),
  slots: places<'content'>(),
  setup(props, { slots }) {
    const { own } = useBlock(props, { OnReady: Animate, OnParametersChanged: Animate });
    const id = useId();
    // The animation is handed ids, not elements, so they derive from `useId` to keep several
    // popups on one screen apart.
    const [ParentElementId, ElementBackDropId, ElementPopupId] = [id, `${id}-backdrop`, `${id}-panel`];
    function Animate() {
      startSlideAnimation(ParentElementId, ElementBackDropId, ElementPopupId, own.IsOpen, own.IsFullPage);
    }
    return () => (
      <div class="popup-slide-up" id={ParentElementId}>
        <div class="popup-backdrop" id={ElementBackDropId} />
        <div class="popup-panel" id={ElementPopupId}>
          <div class="popup-content">{slots.content?.()}</div>
        </div>
      </div>
    );
  },
});
