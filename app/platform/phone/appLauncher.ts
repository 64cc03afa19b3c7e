// Other apps on the phone. A browser does not tell which there are.
import { type Answer, answer, missing } from './answer';
import { isNative } from './platform';

async function launcher() {
  if (!isNative()) throw missing('Het openen van andere apps');
  return (await import('@capacitor/app-launcher')).AppLauncher;
}

/** Whether an app answers to this scheme ("jobapp://") or, on Android, has this package name. */
export const isAppInstalled = (scheme: string): Promise<Answer<boolean>> =>
  answer(async () => (await (await launcher()).canOpenUrl({ url: scheme })).value);

export const openApp = (address: string): Promise<Answer<boolean>> =>
  answer(async () => (await (await launcher()).openUrl({ url: address })).completed);
