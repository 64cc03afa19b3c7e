// Plays streams on a video element: through the web view's own player, or hls.js where that cannot.

interface PlayerOptions {
  /** Only services' own players heed this order. */
  techOrder: string[];
  /** The controls are the device's own anyway. */
  nativeControlsForTouch: boolean;
  autoplay: boolean;
  controls: boolean;
  width: string;
  height: string;
  poster: string;
  /** As wide as the place that it stands in. */
  fluid: boolean;
}
interface StreamSource {
  src: string;
  type: string;
}

export interface Player {
  /** Takes the first of these, in the place of an earlier one, and loads it once it is played: in a shop every byte counts. */
  src(sources: StreamSource[]): void;
  /** "error" comes when nothing can play the stream. */
  on(event: 'play' | 'error', listener: () => void): void;
  enterFullscreen(): void;
  dispose(): void;
}

export function createPlayer(video: HTMLVideoElement, options: PlayerOptions): Player {
  const { autoplay, controls, width, height, poster, fluid } = options;
  Object.assign(video, { autoplay, controls, poster, preload: 'none' });
  Object.assign(video.style, fluid ? { width: '100%', height: 'auto' } : { width, height });
  const end = new AbortController();
  let source = new AbortController();
  const failed = new Set<() => void>();
  const fail = () => {
    for (const listener of failed) listener();
  };

  let isPlaying = false; // the web view pauses by itself just before it tells of an error, and tells of that later
  video.addEventListener('play', () => (isPlaying = true), end);
  video.addEventListener('pause', () => (isPlaying = false), end);

  /** The web view may say that it knows streams and then fail at this one, or give up when the line breaks. */
  async function loadWithLibrary(address: string, signal: AbortSignal) {
    const { currentTime } = video;
    const wasPlaying = isPlaying;
    const { default: Hls } = await import('hls.js/light');
    if (signal.aborted) return;
    if (!Hls.isSupported()) return fail();
    type Answer = { code?: number } | undefined; // 0 for none
    const retry = {
      ...{ maxNumRetry: Infinity, retryDelayMs: 1000, maxRetryDelayMs: 8000 },
      /** What has begun to play waits for the line, however long that takes. */
      shouldRetry: (_retry: unknown, count: number, _isLate: boolean, answer: Answer, isUsual: boolean) =>
        (isUsual || answer?.code === 0) && (count < 2 || currentTime + video.currentTime > 0),
    };
    const times = { maxTimeToFirstByteMs: 10_000, maxLoadTimeMs: 120_000 };
    const policy = { default: { ...times, timeoutRetry: retry, errorRetry: retry } };
    const hls = new Hls({
      ...{ enableWorker: false, autoStartLoad: false, startPosition: currentTime || -1 },
      ...{ manifestLoadPolicy: policy, playlistLoadPolicy: policy, fragLoadPolicy: policy },
    });
    hls.on(Hls.Events.ERROR, (_event, { fatal }) => fatal && fail());
    video.addEventListener('play', () => hls.startLoad(), { signal });
    signal.addEventListener('abort', () => hls.destroy());
    const isWanted = wasPlaying || !video.paused; // somebody may have been quicker than the library
    hls.loadSource(address);
    hls.attachMedia(video);
    if (!isWanted) return;
    hls.startLoad();
    video.play().catch(() => {});
  }

  return {
    src([{ src, type }]) {
      source.abort();
      if (!src) return;
      source = new AbortController();
      const { signal } = source;
      const useLibrary = () => void loadWithLibrary(src, signal).catch(fail);
      if (!video.canPlayType(type)) return useLibrary();
      video.addEventListener('error', useLibrary, { signal, once: true });
      video.src = src;
    },
    on(event, listener) {
      if (event === 'play') video.addEventListener('play', listener, end);
      else failed.add(listener);
    },
    enterFullscreen() {
      // older iPhones know only the second
      const older = video as { webkitEnterFullscreen?(): void };
      if (video.requestFullscreen) video.requestFullscreen().catch(() => {});
      else older.webkitEnterFullscreen?.();
    },
    dispose() {
      end.abort();
      source.abort();
      video.removeAttribute('src');
      video.load();
    },
  };
}
