import { defineComponent, useId } from 'vue';
import { openLightbox } from '#app/look/lightbox';
import { integer, startingAt, text } from '#app/platform';
import { inputs, places } from '#app/platform/blocks/blocks';

class Lightbox_Vora {
  /** Opens the picture that the element with this id is, or holds. */
  async openPhoto(WidgetId: string, ImageZoom: number) {
    const widget = document.getElementById(WidgetId);
    const image = widget instanceof HTMLImageElement ? widget : widget?.querySelector('img');
    if (image) await openLightbox([image.src], { maxZoom: ImageZoom });
  }
}

/** A tap on the picture inside it opens that picture over the whole screen; `WidgetId` names another one. */
export const LightboxImage_VORA = defineComponent({
  name: 'LightboxImage_VORA',
  props: inputs({ WidgetId: text, ImageZoom: startingAt(integer, 4) }),
  slots: places<'default'>(),
  setup(props, { slots }) {
    const id = useId();
    const LightboxObj = new Lightbox_Vora();
    const OnClick_Image = () => LightboxObj.openPhoto(props.WidgetId || id, props.ImageZoom);
    return () => (
      <button
        id={id}
        type="button"
        class="lightbox-image"
        aria-label="Foto vergroten"
        onClick={OnClick_Image}
      >
        {slots.default?.()}
      </button>
    );
  },
});
