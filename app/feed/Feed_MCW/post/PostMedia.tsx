/*
 * Draws a post's pictures as a strip that scrolls sideways, and its videos in a fixed shape below.
 * The scroll position decides which pictures are loaded and what the counter says. A player from
 * the video site depends on the network and on whether the reader was using it, while an uploaded
 * video has a component that is fetched when first needed.
 */
import { type ComponentPublicInstance, defineAsyncComponent, defineComponent, ref, watch } from 'vue';
import { PostContentRec } from '#app/feed/Feed_MCS/shownRecords';
import { WB_AspectRatio } from '#app/libraries/DOvuri_Pat/WB_AspectRatio';
import { WB_YoutubePlayIframe } from '#app/libraries/DOvuri_Pat/WB_YoutubePlayIframe';
import { openLightbox } from '#app/look/lightbox';
import { boolean } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { withPass } from '#app/platform/calls/access';
import { chance } from '#app/platform/calls/chance';

/**
 * A failed import is tried again when chance changes. The watch ends after one change, and a
 * further failure sets up a new one, so there is one retry for each change.
 */
const UploadedVideo = defineAsyncComponent({
  loader: async () => (await import('#app/media/AzureMediaServices_IS/UploadedVideo')).UploadedVideo,
  // it comes with the next chance, as the video itself does
  onError: (_, retry) => void watch(chance, retry, { once: true }),
});

/** The pictures and videos of a post, from edge to edge. Each has its shape before it has loaded. */
export const PostMedia = defineComponent({
  name: 'PostMedia',
  props: inputs({ Content: PostContentRec, IsOnline: boolean }),
  setup(props) {
    const position = ref(0);
    const strip = ref<HTMLElement>();
    function OnScroll() {
      const { scrollLeft, clientWidth } = strip.value!;
      // Rounding gives the picture that fills most of the strip: with a width of 400, a scrollLeft
      // of 190 gives 0 and one of 210 gives 1.
      position.value = Math.round(scrollLeft / clientWidth);
    }
    // The lightbox gets the URL of every picture, while the strip prefers LQURL. Both take
    // ImageStrList in the same order, so the index in the strip is also the right startPosition.
    const enlarge = (startPosition: number) =>
      openLightbox(
        props.Content.ImageStrList.map(({ URL }) => withPass(URL)),
        { startPosition },
      );

    // Every picture has its button from the start, but its img only up to one past the position:
    // at 0 the first two are loaded, at 1 the third as well. This spares the network and still has
    // the next one ready for a swipe.
    function pictures() {
      const { ImageStrList } = props.Content;
      const { length } = ImageStrList;
      return (
        <div class="post-media post-pictures">
          <div ref={strip} class="post-strip" onScroll={OnScroll}>
            {ImageStrList.map(({ URL, LQURL }, i) => (
              <button
                type="button"
                key={URL}
                aria-label={`Vergroot foto ${i + 1} van ${length}`}
                onClick={() => enlarge(i)}
              >
                {i <= position.value + 1 && <img src={withPass(LQURL || URL)} alt="" decoding="async" />}
              </button>
            ))}
          </div>
          {length > 1 && (
            <span class="post-position number" aria-hidden="true">
              {position.value + 1}/{length}
            </span>
          )}
        </div>
      );
    }
    const video = (player: () => unknown) => (
      <div class="post-media">
        <WB_AspectRatio Aspect1={16} Aspect2={9}>
          {{ contentInAspectRatio: player }}
        </WB_AspectRatio>
      </div>
    );
    /**
     * A player that the user has tapped bridges a break by itself. Any other may be the browser's error page, which
     * tells of its loading as a player does: it comes anew.
     */
    const isWatched = ref(false);
    // A watcher runs before the redraw by default, so the player is still on the page and can
    // still hold the focus when this looks.
    watch(
      () => props.IsOnline,
      () => {
        // This is settled only when IsOnline changes, so losing the focus later in a break does
        // not remove the player. Without a player the comparison is false, as activeElement is
        // never undefined.
        isWatched.value = document.activeElement === player.value?.$el;
      },
    );
    const player = ref<ComponentPublicInstance>();
    const fromVideoSite = () =>
      props.IsOnline || isWatched.value ? (
        <WB_YoutubePlayIframe
          ref={player}
          YoutubeEmbedURL={props.Content.YoutubeEmbedUrl}
          ExtendedClass="feed-post-youtube-embed"
        />
      ) : (
        <p class="post-video-away">Deze video speelt zodra je weer verbinding hebt.</p>
      );

    // The parts do not exclude each other, and a post without any of them draws nothing. The key
    // gives another VideoIdentifier a new component instead of handing it to the running one.
    return () => {
      const { ImageStrList, YoutubeEmbedUrl, VideoIdentifier } = props.Content;
      return (
        <>
          {ImageStrList.length > 0 && pictures()}
          {YoutubeEmbedUrl && video(fromVideoSite)}
          {VideoIdentifier &&
            video(() => <UploadedVideo key={VideoIdentifier} AssetName={VideoIdentifier} />)}
        </>
      );
    };
  },
});
