// Sound and pictures come from a recorder that stands ready on the page. Where the phone brings none, it is this one.
import { shallowReactive } from 'vue';
import type { Answer } from '#app/platform/phone/answer';
import { takePicture } from '#app/platform/phone/camera';
import type { PhoneFile } from '#app/platform/phone/files';
import { isSoundRecorderAvailable, recordSound } from '#app/platform/phone/mediaCapture';

interface Recorder {
  _available: boolean;
  /** The options are decimal texts; a duration counts seconds. */
  _instance: {
    captureAudio(options: { duration: string; limit: string }): void;
    captureImage(options: { limit: string }): void;
    /** Ends what is being recorded. */
    destroy(): void;
  };
}

/** What this recorder captured, the newest last. */
export const captures = shallowReactive<PhoneFile[]>([]);

let current = new AbortController();
async function capture(limit: string, one: (signal: AbortSignal) => Promise<Answer<PhoneFile>>) {
  const { signal } = current;
  for (let left = Number(limit); left > 0 && !signal.aborted; left--) {
    const { value } = await one(signal);
    if (!value) return;
    captures.push(value);
  }
}
const ownRecorder: Recorder = {
  get _available() {
    return isSoundRecorderAvailable();
  },
  _instance: {
    captureAudio({ duration, limit }) {
      capture(limit, (signal) => recordSound(Number(duration), signal));
    },
    captureImage({ limit }) {
      capture(limit, () => takePicture());
    },
    destroy() {
      current.abort();
      current = new AbortController();
    },
  },
};

export const recorder = (): Recorder => (globalThis as { TheRecorder?: Recorder }).TheRecorder ?? ownRecorder;
