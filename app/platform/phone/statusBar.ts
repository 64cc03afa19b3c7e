// The phone's status bar; a browser has none.

import { isNative, onCoversChange, platform } from './platform';
import { StatusBar } from './plugins';
import { onVisible } from './visibility';

/** What lies at the top of the page, the sheets and pictures over it included: red, green and blue. */
function colourOnTop(): number[] {
  for (const element of document.elementsFromPoint(innerWidth / 2, 1)) {
    const parts = getComputedStyle(element).backgroundColor.match(/[\d.]+/g)!;
    const [red, green, blue, opacity = 1] = parts.map(Number);
    if (opacity >= 0.5) return [red, green, blue];
  }
  return [255, 255, 255];
}

/** Where the bar stands beside the page it has the colour of what lies next to it. Its own texts can be read on that. */
export async function colourStatusBar(): Promise<void> {
  if (!isNative()) return;
  const [red, green, blue] = colourOnTop();
  const digits = [red, green, blue].map((part) => Math.round(part).toString(16).padStart(2, '0'));
  const isDark = red * 0.3 + green * 0.6 + blue * 0.1 < 128;
  try {
    await StatusBar.setBackgroundColor({ color: `#${digits.join('')}` });
    await StatusBar.setStyle({ style: isDark ? 'DARK' : 'LIGHT' });
  } catch {} // then it keeps its colours
}

if (isNative()) {
  // by then a sheet has slid in or away; so has a camera or browser over an iPhone's page, which forgets the colours
  const soon = () => setTimeout(colourStatusBar, 700);
  onCoversChange(soon);
  onVisible(soon);
}

/** Some cameras leave the bar over the page: laid under, beside, hidden and shown it stands right again. */
export async function resetStatusBar(): Promise<void> {
  if (!isNative()) return;
  await StatusBar.setOverlaysWebView({ overlay: true });
  await StatusBar.setOverlaysWebView({ overlay: false });
  await StatusBar.hide();
  await StatusBar.show();
  if (platform() === 'ios') await StatusBar.setOverlaysWebView({ overlay: true }); // its place there
}
