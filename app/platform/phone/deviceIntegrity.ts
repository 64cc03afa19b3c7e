// Whether somebody has taken away the phone's own protection, so that other apps may read what this one keeps.
import { type Answer, answer } from './answer';
import { isNative } from './platform';

export const isDeviceBroken = (): Promise<Answer<boolean>> =>
  answer(async () => {
    if (!isNative()) return false;
    const { IsRoot } = await import('@capgo/capacitor-is-root');
    return (await IsRoot.isRooted()).result;
  });
