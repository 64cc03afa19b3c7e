import { defineComponent } from 'vue';
import { boolean, startingAt, text } from '#app/platform';
import { inputs } from '#app/platform/blocks';
import { framedSites } from '#app/platform/framedSites';

/** The address if its player may stand in the page, else undefined: the frame then stays blank. */
function playable(address: string): string | undefined {
  return URL.canParse(address) && framedSites.includes(new URL(address).origin) ? address : undefined;
}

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
      src={playable(props.YoutubeEmbedURL)}
      class={props.ExtendedClass}
      style={{ width: props.Width, height: props.Height }}
      allowfullscreen={props.AllowFullScreen}
      loading="lazy"
    />
  ),
});
