// What is installed, and on what.

import { version } from '../../../package.json';
import { type Answer, answer } from './answer';
import { isNative } from './platform';
import { App, Device } from './plugins';

export interface BuildInfo {
  PackageName: string;
  Version: string;
  Build: string;
}

export const buildInfo = (): Promise<Answer<BuildInfo>> =>
  answer(async () => {
    // A browser has no installed package to ask, so the name and build are fixed here and the
    // version is that of package.json.
    if (!isNative()) return { PackageName: 'velaro.web', Version: version, Build: '1' };
    const { id, version: Version, build } = await App.getInfo();
    return { PackageName: id, Version, Build: build };
  });

/** Tells this installation from others; the server binds pushes to it. */
export const hardwareId = (): Promise<Answer<string>> =>
  answer(async () => {
    return (await Device.getId()).identifier;
  });

/**
 * Unlike buildInfo this asks the plug-in in a browser too; should that throw, the caller gets the
 * code "failed" instead of an exception.
 */
export const systemVersion = (): Promise<Answer<string>> =>
  answer(async () => {
    return (await Device.getInfo()).osVersion;
  });
