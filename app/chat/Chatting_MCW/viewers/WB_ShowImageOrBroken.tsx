/*
 * Draws a picture from an address and follows its loading through the image's own events. The
 * addresses that loaded and failed are remembered and compared with the present one at each
 * drawing, so no reset is needed when the address changes.
 */
import { defineComponent, ref } from 'vue';
import { boolean, text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { LightboxImage_VORA } from '../LightboxImage_VORA';
import { WB_ChatEmptyImage } from './WB_ChatEmptyImage';

/** Fills its box with a picture, with a ring until it has loaded, or with a sign that it cannot be loaded. */
export const WB_ShowImageOrBroken = defineComponent({
  name: 'WB_ShowImageOrBroken',
  props: {
    ...inputs({ ImageURL: text, IsURLBroken: boolean, IsZoomable: boolean }),
    Broken: event(),
  },
  setup(props) {
    /** By address, so that another picture starts anew. */
    const loaded = ref('');
    const failed = ref('');
    // The handlers keep the address they were made with: a late event of an earlier picture does
    // not mark the present one as loaded.
    const image = (address: string) => (
      <img
        src={address}
        alt="Foto"
        decoding="async"
        onLoad={() => {
          loaded.value = address;
        }}
        onError={() => {
          failed.value = address;
          props.Broken?.();
        }}
      />
    );
    return () => {
      const { ImageURL, IsURLBroken, IsZoomable } = props;
      // A failed address stays failed as long as this block lives, so trying the same address
      // again takes a new block, as StoredPicture makes with its key.
      if (IsURLBroken || failed.value === ImageURL) return broken();
      const isLoaded = loaded.value === ImageURL;
      // The image is in the page from the start, under the ring, because it has to be there to
      // load and send its event.
      return (
        <span class={['chat-image', isLoaded && 'loaded']}>
          {IsZoomable ? <LightboxImage_VORA>{() => image(ImageURL)}</LightboxImage_VORA> : image(ImageURL)}
          {!isLoaded && <WB_ChatEmptyImage ShowLoading />}
        </span>
      );
    };
  },
});

const broken = () => (
  <span class="chat-message--empty" role="img" aria-label="Deze foto is niet te laden">
    <Icon name="broken_image" size={32} />
  </span>
);
