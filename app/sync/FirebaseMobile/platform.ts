// Which phone the device is registered as.
import { containerPlatform } from '#app/platform/phone/platform';
import { DevicePlatform } from './staticLists';

/**
 * Both spellings of a name lead to the same number, since the lookup minds capitals.
 */
const idOf: Record<string, number> = {
  android: DevicePlatform.android,
  Android: DevicePlatform.android,
  ios: DevicePlatform.iOS,
  iOS: DevicePlatform.iOS,
  windows: DevicePlatform.windows,
  Windows: DevicePlatform.windows,
};

/**
 * `??` and not `||`: android's number is 0, which `||` would turn into 3, the number of `other`.
 */
export const GetDevicePlatform = (): number => idOf[containerPlatform()] ?? DevicePlatform.other;
export const CheckIfAndroid = (): boolean => containerPlatform() === 'android';
export const CheckIfiOS = (): boolean => GetDevicePlatform() === DevicePlatform.iOS;
