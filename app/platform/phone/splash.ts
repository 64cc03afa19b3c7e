// The splash: the phone's own, or in the browser the element "splash" that index.html shows from the first moment.
import { type Answer, answer, missing } from './answer';
import { isNative } from './platform';

const element = () => document.getElementById('splash');

export const showSplash = (): Promise<Answer> =>
  answer(async () => {
    if (isNative()) {
      const { SplashScreen } = await import('@capacitor/splash-screen');
      return SplashScreen.show({ autoHide: false, fadeInDuration: 0 });
    }
    const splash = element();
    if (!splash) throw missing('Het startscherm');
    splash.hidden = false;
  });

export const hideSplash = (): Promise<Answer> =>
  answer(async () => {
    if (isNative()) {
      const { SplashScreen } = await import('@capacitor/splash-screen');
      return SplashScreen.hide();
    }
    const splash = element();
    if (splash) splash.hidden = true;
  });
