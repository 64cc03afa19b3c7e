// Which phone the app runs on, and the few things it asks of it.
import { logError } from '#app/platform';
import { containerPlatform, exitApp, platform } from '#app/platform/phone/platform';
import { hideSplash, showSplash } from '#app/platform/phone/splash';
import { Mobile_OperatingSystem } from './staticLists';

export const Platform_IsAndroid = (): boolean => platform() === 'android';
export const Platform_IsiOS = (): boolean => platform() === 'ios';

/** One of `Mobile_OperatingSystem`. */
export function Platform_WhatIs(): string {
  if (Platform_IsAndroid()) return Mobile_OperatingSystem.android;
  return Platform_IsiOS() ? Mobile_OperatingSystem.iOS : Mobile_OperatingSystem.other;
}

/** The container's own word; "" where there is no container. */
export const Platform_WhatIs_Function = containerPlatform;

/** Closes the app on phones where an app can do that; elsewhere it stays open. */
export const NativeActions_CloseApp = (): void =>
  void exitApp().catch((error) => logError('NativeActions_CloseApp', error));

/** The server's host name. Callers put "https://" before it. */
export const Domain_Get = (): string => location.hostname;

/** Fails where there is no splash screen. */
export async function JS_NativeSplashscreen_Show(): Promise<void> {
  const { code, message } = await showSplash();
  if (code !== '0') throw new Error(message);
}

/** Returns at once; the splash screen goes when the time is over. */
export const JS_NativeSplashscreen_Hide = (TimeoutInMS: number): void =>
  void setTimeout(hideSplash, TimeoutInMS);

export const Screen_GetWidthAndHeight = () => ({ ScreenWidth: screen.width, ScreenHeight: screen.height });
