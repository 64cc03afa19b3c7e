// Plays one encoded video. Until it is encoded the block says so; the host builds the block again to look once more.
import { defineComponent, reactive, useTemplateRef, watch } from 'vue';
import { boolean, caught, logError, startingAt, text, trace } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { withPass } from '#app/platform/calls/access';
import { isOnline } from '#app/platform/phone/network';
import type { Player } from './player';
import { GetStreamingUrlForAsset } from './streaming';
import './player.css';

/**
 * Handed to the player as its order of preference: the first that can play the source is used.
 */
const techOrder = ['azureHtml5JS', 'flashSS', 'html5FairPlayHLS', 'silverlightSS', 'html5'];

/**
 * Looks up the stream once when it is ready, then makes the player on its own video element. The
 * host hears `BeingProcessed` or `Failed` and decides whether to look again; this block does not
 * retry.
 */
export const AzureMediaPlayer = defineComponent({
  name: 'AzureMediaPlayer',
  props: {
    ...inputs({
      AssetName: text,
      IsNativeControlsForTouch: boolean,
      Height: startingAt(text, 'auto'),
      Width: startingAt(text, '100%'),
      IsFluid: startingAt(boolean, true),
      IsControls: startingAt(boolean, true),
      Type: startingAt(text, 'application/vnd.apple.mpegurl'),
    }),
    BeingProcessed: event(),
    /** The line or the service kept it away: it may come later. */
    Failed: event(),
  },
  setup(props) {
    const { own, alive, raise } = useBlock(props, { OnReady, OnDestroy });
    const state = reactive({
      StreamingUrl: '',
      StillUrl: '',
      Reason: '',
      IsBeingProcessed: false,
      IsInitialized: false,
      hasStarted: false,
      hasFailed: false,
    });
    const VideoTag = useTemplateRef<HTMLVideoElement>('VideoTag');
    let player: Player | undefined;

    // The order matters: `CreatePlayer` reads `IsBeingProcessed` and `StreamingUrl`, which the
    // lookup sets.
    async function OnReady() {
      await GetAssetStreamingURL();
      await CreatePlayer();
    }
    async function GetAssetStreamingURL() {
      try {
        const found = await GetStreamingUrlForAsset(own.AssetName);
        // If this import fails, the catch below takes it and `StreamingUrl` stays empty, so the
        // block counts as failed although a stream was found.
        if (found.StreamingUrls.length) await import('./player'); // without it a tap on the still would be lost
        // The block may have gone during the two awaits; its state is then left alone, apart from
        // the finally below.
        if (!alive()) return;
        if (found.Is404NotFound) state.IsBeingProcessed = true;
        else if (found.Reason) state.Reason = found.Reason;
        else if (found.ErrorMessage) logError('AzureMediaPlayer', found.ErrorMessage); // it is about requests, and in English
        // The match is exact, so "HLS" is not taken. Without a match the address is empty, which
        // `isShown` reads as no video.
        state.StreamingUrl = found.StreamingUrls.find(({ Protocol }) => Protocol === 'Hls')?.Url ?? '';
        state.StillUrl = found.StillUrl;
      } catch (error) {
        const { name } = caught(error);
        trace('AzureMediaPlayer.GetAssetStreamingURL', name);
        logError('AzureMediaPlayer.GetAssetStreamingURL', error);
      } finally {
        // Set after failures too: until then the block shows the bare film icon, and the watch
        // below raises nothing.
        state.IsInitialized = true;
      }
    }
    async function CreatePlayer() {
      if (state.IsBeingProcessed) return raise(props.BeingProcessed);
      const loaded = await import('./player').catch(() => undefined); // the video says already that it is away
      // The import is another wait, so the block and its video element are checked again before a
      // player is tied to them.
      if (!loaded || !alive() || !VideoTag.value) return;
      player = loaded.createPlayer(VideoTag.value, {
        techOrder,
        nativeControlsForTouch: own.IsNativeControlsForTouch,
        autoplay: false,
        controls: own.IsControls,
        width: own.Width,
        height: own.Height,
        poster: '',
        fluid: own.IsFluid,
      });
      // From the first start the still is gone and the source is no longer replaced.
      player.on('play', () => {
        state.hasStarted = true;
        player?.enterFullscreen();
      });
      // Hides the video behind the text and, through the watch below, raises `Failed`.
      player.on('error', () => {
        state.hasFailed = true;
      });
      setSource();
    }
    const setSource = () => player?.src([{ src: withPass(state.StreamingUrl), type: own.Type }]);
    const isShown = () => state.StreamingUrl !== '' && !state.hasFailed;
    // True for an empty address or a player error, and raised when it turns true, not on every
    // redraw. A video in process or a refusal with a Reason is left out, because looking again
    // soon is not the answer to those.
    watch(
      () => state.IsInitialized && !state.IsBeingProcessed && !state.Reason && !isShown(),
      (isAway) => isAway && raise(props.Failed),
    );
    // The pass is part of the address, so a renewed pass gives a waiting video a fresh source.
    // Once started it keeps its old one, as a new source would break off the playing. Before there
    // is a player this does nothing; `CreatePlayer` sets the source itself.
    watch(
      () => withPass(state.StreamingUrl),
      () => state.hasStarted || setSource(),
    );
    // what goes wrong comes as the player's "error"
    const play = () => void VideoTag.value?.play().catch(() => {});
    // The player is undefined when the block went before one was made.
    function OnDestroy() {
      try {
        if (!state.IsBeingProcessed) player?.dispose();
      } catch (error) {
        trace('AzureMediaPlayer.OnDestroy', caught(error).name);
      }
    }

    const place = (icon: string, caption: string) => (
      <div class="loader" role="status">
        <Icon name={icon} size={32} />
        {caption}
      </div>
    );
    // The order decides: first still looking, then in process, then a Reason, and last a text that
    // depends on the connection.
    function inPlaceOfVideo() {
      if (!state.IsInitialized) return place('movie', '');
      if (state.IsBeingProcessed) return place('hourglass_top', 'Video wordt verwerkt');
      const withoutAnswer = isOnline()
        ? 'Video is niet te laden'
        : 'Deze video speelt zodra je weer verbinding hebt.';
      return place('videocam_off', state.Reason || withoutAnswer);
    }
    /** Lies over the video until its first start. */
    const still = () => (
      <button
        type="button"
        class="still"
        aria-label="Video afspelen"
        style={{ backgroundImage: state.StillUrl && `url("${withPass(state.StillUrl)}")` }}
        onClick={play}
      >
        <Icon name="play_arrow" size={36} />
      </button>
    );
    // The video element is hidden, not left out, while there is nothing to show: `CreatePlayer`
    // needs it in the page, and the player stays tied to it.
    return () => (
      <div class="media-player">
        {!isShown() && inPlaceOfVideo()}
        {!state.IsBeingProcessed && (
          // biome-ignore lint/a11y/useMediaCaption: colleagues film without captions
          <video ref="VideoTag" playsinline class={{ hidden: !isShown() }} />
        )}
        {isShown() && !state.hasStarted && still()}
      </div>
    );
  },
});
