// What is installed, and on what.
import { version } from '../../../package.json';
import { type Answer, answer } from './answer';
import { isNative } from './platform';

export interface BuildInfo {
  PackageName: string;
  Version: string;
  Build: string;
}

export const buildInfo = (): Promise<Answer<BuildInfo>> =>
  answer(async () => {
    if (!isNative()) return { PackageName: 'velaro.web', Version: version, Build: '1' };
    const { App } = await import('@capacitor/app');
    const { id, version: Version, build } = await App.getInfo();
    return { PackageName: id, Version, Build: build };
  });

/** Tells this installation from others; the server binds pushes to it. */
export const hardwareId = (): Promise<Answer<string>> =>
  answer(async () => {
    const { Device } = await import('@capacitor/device');
    return (await Device.getId()).identifier;
  });

export const systemVersion = (): Promise<Answer<string>> =>
  answer(async () => {
    const { Device } = await import('@capacitor/device');
    return (await Device.getInfo()).osVersion;
  });
