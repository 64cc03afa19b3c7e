import { defineComponent } from 'vue';
import { boolean, startingAt, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { serverOrigin } from '#app/platform/calls/serverOrigin';
import { isNative } from '#app/platform/phone/platform';
import { framedSites, playerPage } from '#app/platform/screens/framedSites';
import { urlOf } from '#app/platform/url';

/**
 * The address if its player may stand in the page; the frame stays blank without one. The site plays only for pages
 * that say where they are from. An installed app's cannot: there a page of the server holds the player.
 */
export function playerAddress(address: string): string | undefined {
  const url = urlOf(address);
  if (!url || !framedSites.includes(url.origin)) return undefined;
  return isNative() ? serverOrigin() + playerPage + url.pathname.split('/').pop() : address;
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
      src={playerAddress(props.YoutubeEmbedURL)}
      class={props.ExtendedClass}
      style={{ width: props.Width, height: props.Height }}
      allowfullscreen={props.AllowFullScreen}
      loading="lazy"
    />
  ),
});
