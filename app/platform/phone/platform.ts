// The container that the app runs in: which phone it is, closing the app, the Back key, coming back to the app.
import { ending } from './answer';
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
  const { App } = await import('@capacitor/app');
  await App.exitApp();
}

/** The hardware Back key. While somebody listens, the container itself does nothing with it. */
export function onBackKey(listener: () => void): () => void {
  if (platform() !== 'android') return () => {};
  return ending(import('@capacitor/app').then(({ App }) => App.addListener('backButton', listener)));
}

/** The app comes back to the foreground. */
export function onResume(listener: () => void): () => void {
  if (!isNative()) return onVisible(listener);
  return ending(import('@capacitor/app').then(({ App }) => App.addListener('resume', listener)));
}
