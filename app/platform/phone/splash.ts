// The splash: the element "splash" that index.html shows from the first moment, and over it the phone's own.

import { type Answer, answer, missing } from './answer';
import { isNative } from './platform';
import { SplashScreen } from './plugins';

const element = () => document.getElementById('splash');

export const showSplash = (): Promise<Answer> =>
  answer(async () => {
    if (isNative()) return SplashScreen.show({ autoHide: false, fadeInDuration: 0 });
    const splash = element();
    if (!splash) throw missing('Het startscherm');
    splash.hidden = false;
  });

export const hideSplash = (): Promise<Answer> =>
  answer(async () => {
    const splash = element();
    if (splash) splash.hidden = true;
    if (isNative()) await SplashScreen.hide();
  });
