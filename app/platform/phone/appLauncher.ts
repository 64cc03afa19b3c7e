// Other apps on the phone. A browser does not tell which there are.

import { type Answer, answer, missing } from './answer';
import { isNative } from './platform';
import { AppLauncher } from './plugins';

const onPhone = <T>(steps: () => Promise<T>) =>
  answer(() => (isNative() ? steps() : Promise.reject(missing('Een andere app openen'))));

/**
 * Whether an app answers to this scheme ("jobapp://") or, on Android, has this package name. The phone tells it only
 * of the `otherApps` in the environment's file (see phone/).
 */
export const isAppInstalled = (scheme: string): Promise<Answer<boolean>> =>
  onPhone(async () => (await AppLauncher.canOpenUrl({ url: scheme })).value);

export const openApp = (address: string): Promise<Answer<boolean>> =>
  onPhone(async () => (await AppLauncher.openUrl({ url: address })).completed);
