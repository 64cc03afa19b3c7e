// The on-screen keyboard. In the browser it shows as a page of which less can be seen.

import { ending } from './answer';
import { isNative, platform } from './platform';
import { Keyboard } from './plugins';

export interface KeyboardEvents {
  willShow?(height: number): void;
  willHide?(): void;
  didHide?(): void;
}

export function onKeyboard(events: KeyboardEvents): () => void {
  if (!isNative()) return onSmallerView(events);
  const ends = [
    Keyboard.addListener('keyboardWillShow', ({ keyboardHeight }) => events.willShow?.(keyboardHeight)),
    Keyboard.addListener('keyboardWillHide', () => events.willHide?.()),
    Keyboard.addListener('keyboardDidHide', () => events.didHide?.()),
  ].map(ending);
  return () => {
    for (const end of ends) end();
  };
}

function onSmallerView(events: KeyboardEvents) {
  const view = globalThis.visualViewport;
  if (!view || !matchMedia('(pointer: coarse)').matches) return () => {};
  let tallest = view.height;
  let shown = false;
  const resized = () => {
    tallest = Math.max(tallest, view.height);
    const height = Math.round(tallest - view.height);
    if (height > 150 === shown) return;
    shown = !shown;
    if (shown) return events.willShow?.(height);
    events.willHide?.();
    events.didHide?.();
  };
  view.addEventListener('resize', resized);
  return () => view.removeEventListener('resize', resized);
}

/** The bar with arrows and "Gereed" above the keyboard of an iPhone; other phones have none. */
export async function showAccessoryBar(isVisible: boolean): Promise<void> {
  if (platform() !== 'ios') return;
  await Keyboard.setAccessoryBarVisible({ isVisible }).catch(() => {}); // one types without it
}
