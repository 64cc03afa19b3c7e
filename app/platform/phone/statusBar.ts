// The phone's status bar; a browser has none.

import { isNative } from './platform';
import { StatusBar } from './plugins';

/** Where the bar stands beside the page, it has the page's colour; its own texts follow the phone's light and dark. */
export async function colourStatusBar(color: string): Promise<void> {
  if (isNative()) await StatusBar.setBackgroundColor({ color });
}

/** Some cameras leave the bar over the page: laid under, beside, hidden and shown it stands right again. */
export async function resetStatusBar(): Promise<void> {
  if (!isNative()) return;
  await StatusBar.setOverlaysWebView({ overlay: true });
  await StatusBar.setOverlaysWebView({ overlay: false });
  await StatusBar.hide();
  await StatusBar.show();
}
