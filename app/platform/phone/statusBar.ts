// The phone's status bar; a browser has none.
import { isNative } from './platform';

const bar = async () => (await import('@capacitor/status-bar')).StatusBar;

/** Some cameras leave the bar over the page: laid under, beside, hidden and shown it stands right again. */
export async function resetStatusBar(): Promise<void> {
  if (!isNative()) return;
  const StatusBar = await bar();
  await StatusBar.setOverlaysWebView({ overlay: true });
  await StatusBar.setOverlaysWebView({ overlay: false });
  await StatusBar.hide();
  await StatusBar.show();
}
