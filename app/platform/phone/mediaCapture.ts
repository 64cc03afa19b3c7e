// Records sound and video with the phone's own recorder. A computer offers its files instead.
import { type Answer, answer, missing } from './answer';
import { chooseFiles } from './fileChooser';
import { holdFile, type PhoneFile } from './files';

export interface CaptureOptions {
  /** How many recordings at most; the phone's recorder itself settles how good and how long they are. */
  limit?: number;
  quality?: number;
  duration?: number;
}

export const isMediaCaptureAvailable = (): boolean => typeof document !== 'undefined';

export async function captureVideo({ limit = 1 }: CaptureOptions = {}): Promise<Answer<PhoneFile[]>> {
  const captured = await chooseFiles({ accept: 'video/*', capture: true, multiple: limit > 1 });
  return captured.code === '0' ? { ...captured, value: captured.value.slice(0, limit) } : captured;
}

export const isSoundRecorderAvailable = (): boolean =>
  typeof MediaRecorder !== 'undefined' && !!navigator.mediaDevices;

/** Records sound for so many seconds, or until the signal. */
export const recordSound = (seconds: number, signal: AbortSignal): Promise<Answer<PhoneFile>> =>
  answer(async () => {
    if (!isSoundRecorderAvailable()) throw missing('Geluid opnemen');
    const microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
    try {
      const recorder = new MediaRecorder(microphone);
      const parts: Blob[] = [];
      recorder.ondataavailable = ({ data }) => parts.push(data);
      const stopped = new Promise((resolve) => {
        recorder.onstop = resolve;
      });
      const stop = () => recorder.state === 'recording' && recorder.stop();
      recorder.start();
      const timer = setTimeout(stop, seconds * 1000);
      if (signal.aborted) stop();
      signal.addEventListener('abort', stop);
      await stopped;
      clearTimeout(timer);
      const content = new Blob(parts, { type: recorder.mimeType.replace(/;.*/, '') });
      return holdFile(content, `opname.${content.type.split('/')[1]}`);
    } finally {
      for (const track of microphone.getTracks()) track.stop();
    }
  });
