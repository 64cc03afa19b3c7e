import { captureVideo, isMediaCaptureAvailable } from '#app/platform/phone/mediaCapture';
import { recorder } from './recorder';
import { FileRec } from './records';

export const IsAvailable = (): boolean => isMediaCaptureAvailable();

/** Returns at once; the recorder goes on by itself. `Duration` counts seconds. */
export function CaptureAudio({ Duration = 60, Limit = 1 } = {}) {
  const { _available, _instance } = recorder();
  if (_available) _instance.captureAudio({ duration: String(Duration), limit: String(Limit) });
}
export function CaptureImage(Limit = 1) {
  const { _available, _instance } = recorder();
  if (_available) _instance.captureImage({ limit: String(Limit) });
}

/** Ends the recorder. */
export const Action1 = () => recorder()._instance.destroy();

/** Waits while the phone records; `Files` is a JSON list of `FileRec`. */
export async function CaptureVideo(wish: { Quality: number; Limit: number; Duration: number }) {
  const { Quality: quality, Limit: limit, Duration: duration } = wish;
  const { code, value: files } = await captureVideo({ quality, limit, duration });
  if (!files) return { Result: false, Files: '', ErrorCode: code };
  const described = files.map(({ name, uri, type, size }) =>
    FileRec({ name, localURL: uri, type, size, fullPath: uri }),
  );
  return { Result: true, Files: JSON.stringify(described), ErrorCode: '' };
}
