// The phone's status bar; a browser has none.

import { isNative } from './platform';
import { StatusBar } from './plugins';

/** Some cameras leave the bar over the page: laid under, beside, hidden and shown it stands right again. */
export async function resetStatusBar(): Promise<void> {
  if (!isNative()) return;
  await StatusBar.setOverlaysWebView({ overlay: true });
  await StatusBar.setOverlaysWebView({ overlay: false });
  await StatusBar.hide();
  await StatusBar.show();
}
