// What the home module tells the runtime before the first screen: its screens, their guard, and where failures end.
import { guardScreens, startAt, Transition } from '#app/platform/navigation';
import { setRuntimeTexts } from '#app/platform/runtimeTexts';
import { handleUnhandled } from '#app/platform/unhandled';
import { whenUpgradeReady } from '#app/platform/upgrade';
import { handleError, leadOn, whenNotSignedIn } from './Common/handleError';
import { guard } from './entry';
import { languageResources } from './languageResources';
import './screens';

setRuntimeTexts(languageResources);
// The import of `./screens` above registers this address, and imports run before any line here.
startAt('/Velaro/Splash_Custom');
guardScreens(guard);
handleUnhandled(handleError);
// The renewal is loaded only when a call finds the session gone. Its boolean tells the caller
// whether the user can go on.
whenNotSignedIn(async () => (await import('./renewal')).renewOrLogOut(Transition.slideFromBottom));

/**
 * Called with the flag it only returns a handler; the module behind it loads when that handler
 * runs.
 */
const offerUpdate = (IsMandatory: boolean) => async () =>
  (await import('./UpdateFlow/offerUpdate')).offerUpdate(IsMandatory);
leadOn('Velaro.NewMandatoryAppVersionDetected', offerUpdate(true));
leadOn('Velaro.NewAppVersionDetected', offerUpdate(false));
whenUpgradeReady(async () => (await import('./UpdateFlow/offerUpgrade')).offerUpgrade());
