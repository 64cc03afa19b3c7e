// Opens addresses outside the app's page: in a browser over the app, or in the phone's own.

import { type Answer, answer } from './answer';
import { ownAddress } from './ownAddress';
import { isNative } from './platform';
import { AppLauncher, Browser } from './plugins';

/** A browser over the app, or the phone's own. */
export type BrowserTarget = 'app' | 'system';

/** Every phone and browser can open addresses; callers ask because a container may leave it out. */
export const isBrowserAvailable = (): Promise<Answer<boolean>> => answer(() => true);

/** Opens web, mail and telephone addresses; any other kind could run in the app's name and is refused. */
export const openBrowser = (address: string, target: BrowserTarget = 'system'): Promise<Answer> =>
  answer(async () => {
    const url = ownAddress(address.trim());
    if (!/^(https?|mailto|tel):/i.test(url)) throw new Error('Dit adres kan niet worden geopend.');
    if (!isNative()) return void window.open(url, '_blank', 'noopener,noreferrer');
    if (target === 'app' && /^http/i.test(url)) return Browser.open({ url });
    if (!(await AppLauncher.openUrl({ url })).completed)
      throw new Error('Er is geen app die dit adres opent.');
  });
