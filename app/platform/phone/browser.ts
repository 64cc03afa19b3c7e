// Opens addresses outside the app's page: in a browser over the app, or in the phone's own.

import { type Answer, answer, cancelled } from './answer';
import { openWindow, showAlone } from './browserWindow';
import { ownAddress } from './ownAddress';
import { isNative } from './platform';
import { AppLauncher, Browser } from './plugins';

/** A browser over the app, or the phone's own. */
export type BrowserTarget = 'app' | 'system';

/** Every phone and browser can open addresses; callers ask because a container may leave it out. */
export const isBrowserAvailable = (): Promise<Answer<boolean>> => answer(() => true);

/** Opens web, mail and telephone addresses; any other kind could run in the app's name and is refused. */
function safeAddress(address: string): string {
  const url = ownAddress(address.trim());
  if (!/^(https?|mailto|tel):/i.test(url)) throw new Error('Dit adres kan niet worden geopend.');
  return url;
}

/**
 * An address that the server is still to tell is handed over as a promise, during the tap: later a browser opens no
 * window. When it fails, whoever asked the server tells so.
 */
export const openBrowser = (
  address: string | Promise<string>,
  target: BrowserTarget = 'system',
): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) {
      if (typeof address !== 'string') return openLater(address);
      return void window.open(safeAddress(address), '_blank', 'noopener,noreferrer');
    }
    const url = safeAddress(await address);
    if (target === 'app' && /^http/i.test(url)) return Browser.open({ url });
    if (!(await AppLauncher.openUrl({ url })).completed)
      throw new Error('Er is geen app die dit adres opent.');
  });

async function openLater(address: Promise<string>): Promise<void> {
  const opened = openWindow();
  if (!opened) throw new Error('Je browser hield het venster tegen. Sta pop-ups toe voor Velaro.');
  try {
    const url = safeAddress(await address);
    if (opened.closed) throw cancelled();
    showAlone(opened, url);
  } catch (error) {
    opened.close();
    throw error;
  }
}
