import { defineComponent } from 'vue';
import { boolean, startingAt, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { framedAddress } from '#app/platform/screens/framedSites';

export const WB_YoutubePlayIframe = defineComponent({
  name: 'WB_YoutubePlayIframe',
  props: inputs({
    YoutubeEmbedURL: text,
    Width: startingAt(text, '100%'),
    Height: startingAt(text, '100%'),
    AllowFullScreen: startingAt(boolean, true),
    ExtendedClass: text,
  }),
  setup: (props) => () => (
    <iframe
      title="Video"
      src={framedAddress(props.YoutubeEmbedURL)}
      class={props.ExtendedClass}
      style={{ width: props.Width, height: props.Height }}
      allowfullscreen={props.AllowFullScreen}
      loading="lazy"
    />
  ),
});
