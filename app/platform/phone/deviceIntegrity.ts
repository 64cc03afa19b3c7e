// Whether somebody has taken away the phone's own protection, so that other apps may read what this one keeps.

import { type Answer, answer } from './answer';
import { isNative } from './platform';
import { IsRoot } from './plugins';

export const isDeviceBroken = (): Promise<Answer<boolean>> =>
  answer(async () => {
    if (!isNative()) return false;
    return (await IsRoot.isRooted()).result;
  });
