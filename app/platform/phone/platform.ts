// The container that the app runs in: which phone it is, closing the app, the Back key, coming back to the app.

import { ending } from './answer';
import { newestListener } from './newestListener';
import { App } from './plugins';
import { onVisible } from './visibility';

/** The container's own word for the platform, "" where there is no container. */
export const containerPlatform = (): string =>
  (globalThis as { Capacitor?: { getPlatform?(): string } }).Capacitor?.getPlatform?.() ?? '';

/** Whether the container carries a plug-in of this name. */
export const hasNativePlugin = (name: string): boolean =>
  (globalThis as { Capacitor?: { PluginHeaders?: { name: string }[] } }).Capacitor?.PluginHeaders?.some(
    (plugin) => plugin.name === name,
  ) ?? false;

/** "android", "ios" or "web". */
export const platform = (): string => containerPlatform() || 'web';
export const isNative = (): boolean => platform() !== 'web';

/** Closes the app where the container can; elsewhere nothing happens. */
export async function exitApp(): Promise<void> {
  if (platform() !== 'android') return;
  await App.exitApp();
}

const backKey = newestListener<void>(0);
let hearsBackKey = false;

/** The hardware Back key goes to the newest listener alone: two screens stand in the page while one slides away. */
export function onBackKey(listener: () => void): () => void {
  if (platform() === 'android' && !hearsBackKey) {
    ending(App.addListener('backButton', pressBackKey));
    hearsBackKey = true;
  }
  return backKey.listen(listener);
}

const covers = new Set<() => void>();
const coverListeners: (() => void)[] = [];
/** Something comes to lie over a screen, or goes. */
export const onCoversChange = (listener: () => void) => void coverListeners.push(listener);
const coversChanged = () => {
  for (const tell of coverListeners) tell();
};
/**
 * For what lies over a screen, such as a sheet: Back closes it and the screen stays, in a browser too. When
 * another screen comes, it closes as well.
 */
export function closeOnBack(close: () => void): () => void {
  covers.add(close);
  coversChanged();
  return () => {
    covers.delete(close);
    coversChanged();
  };
}
export const isCovered = () => covers.size > 0;
/** Another screen has come, and they would hide it. */
export function closeCovers() {
  for (const close of [...covers]) close();
}
/** A video in full screen lies over whatever is open. */
export function pressBackKey(): void {
  if (document.fullscreenElement) void document.exitFullscreen();
  else ([...covers].at(-1) ?? backKey.tell)();
}

/** The app comes back to the foreground. */
export function onResume(listener: () => void): () => void {
  if (!isNative()) return onVisible(listener);
  return ending(App.addListener('resume', listener));
}
