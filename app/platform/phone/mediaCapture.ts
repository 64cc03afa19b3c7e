// Records sound and video with the phone's own recorder. A computer offers its files instead.
import type { Answer } from './answer';
import { chooseFile } from './fileChooser';
import type { PhoneFile } from './files';

export const isMediaCaptureAvailable = (): boolean => typeof document !== 'undefined';

export const captureVideo = (): Promise<Answer<PhoneFile>> =>
  chooseFile({ accept: 'video/*', capture: true });
export const captureAudio = (): Promise<Answer<PhoneFile>> =>
  chooseFile({ accept: 'audio/*', capture: true });
