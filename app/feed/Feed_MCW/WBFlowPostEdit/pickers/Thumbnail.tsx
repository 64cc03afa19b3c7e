/*
 * Draws one attached image with a remove button and, while there is a local address for its bytes,
 * a crop button. The bytes become a Blob, the Blob an address, and that address decides both what
 * the picture shows and whether cropping is offered. Neither button changes the image here: both
 * raise an event, and the crop event carries the Blob.
 */
import { computed, defineComponent } from 'vue';
import { PostEditAttachmentRec } from '#app/feed/Feed_MCS/records';
import { useContentAddress } from '#app/look/contentAddress';
import { integer } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { withPass } from '#app/platform/calls/access';

/** An image of the post that is being edited. Only one that was just picked is there to be cropped. */
export const Thumbnail = defineComponent({
  name: 'Thumbnail',
  props: {
    ...inputs({ Image: PostEditAttachmentRec, Number: integer }),
    Remove: event(),
    Crop: event<[Blob]>(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    const bytes = computed(() => props.Image.FileContent);
    const type = props.Image.FileImageStr.MimeType;
    // Computed, so a redraw alone keeps the same Blob; other bytes give a new one and with it a
    // new address.
    const content = computed(() => new Blob([bytes.value as Uint8Array<ArrayBuffer>], { type }));
    const address = useContentAddress(() => content.value);
    const control = (place: string, icon: string, what: string, act: () => unknown) => (
      <button type="button" class={place} aria-label={`Afbeelding ${props.Number} ${what}`} onClick={act}>
        <Icon name={icon} size={18} />
      </button>
    );
    return () => {
      // Used when there is no local address: the LQURL goes first, the URL only when that is
      // empty.
      const { LQURL, URL } = props.Image.FileImageStr;
      return (
        <div class="post-edit-thumbnail">
          <img src={address.value || withPass(LQURL || URL)} alt={`Afbeelding ${props.Number}`} />
          {address.value && control('crop', 'crop', 'bijsnijden', () => raise(props.Crop, content.value))}
          {control('remove', 'close', 'verwijderen', () => raise(props.Remove))}
        </div>
      );
    };
  },
});
