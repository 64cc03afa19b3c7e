// The phone's status bar; a browser has none.

import { isNative, platform } from './platform';
import { StatusBar } from './plugins';

/** What lies at the top of the page, the sheets and pictures over it included: red, green and blue. */
function colourOnTop(): number[] {
  for (const element of document.elementsFromPoint(innerWidth / 2, 1)) {
    const [red, green, blue, opacity = 1] =
      getComputedStyle(element)
        .backgroundColor.match(/[\d.]+/g)
        ?.map(Number) ?? [];
    if (opacity >= 0.5) return [red, green, blue];
  }
  return [255, 255, 255];
}

/** Where the bar stands beside the page it has the colour of what lies next to it. Its own texts can be read on that. */
async function followTop(): Promise<void> {
  const [red, green, blue] = colourOnTop();
  const digits = [red, green, blue].map((part) => Math.round(part).toString(16).padStart(2, '0'));
  await StatusBar.setBackgroundColor({ color: `#${digits.join('')}` });
  const isDark = red * 0.3 + green * 0.6 + blue * 0.1 < 128;
  await StatusBar.setStyle({ style: isDark ? 'DARK' : 'LIGHT' });
}

/** At every change of the page, from now on. */
export function keepStatusBarLegible(): void {
  if (!isNative()) return;
  type Timer = ReturnType<typeof setTimeout>;
  let soon: Timer | undefined;
  let last: Timer | undefined;
  const look = () => {
    soon = undefined;
    followTop().catch(() => {}); // then it keeps its colours
  };
  const changed = () => {
    if (!soon) soon = setTimeout(look, 300); // what slides in has arrived
    clearTimeout(last);
    last = setTimeout(look, 1000); // an iPhone forgets them when a camera or browser over the app has slid away
  };
  new MutationObserver(changed).observe(document, { attributes: true, childList: true, subtree: true });
  changed();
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
