// What the home module tells the runtime before the first screen: its screens, their guard, and where failures end.

import { whenSessionEnds } from '#app/platform/calls/serverCall';
import { watchPictures } from '#app/platform/screens/failedPictures';
import { guardScreens, startAt } from '#app/platform/screens/navigation';
import { setRuntimeTexts } from '#app/platform/screens/runtimeTexts';
import { handleUnhandled } from '#app/platform/screens/unhandled';
import { whenUpgradeReady } from '#app/platform/screens/upgrade';
import { handleError } from '../Common/handleError';
import { guard } from './entry';
import { languageResources } from './languageResources';
import { renewOrLogOut } from './renewal';
import '../screens';

setRuntimeTexts(languageResources);
startAt('/Velaro/Splash_Custom');
guardScreens(guard);
handleUnhandled(handleError);
watchPictures();
whenSessionEnds(renewOrLogOut);
whenUpgradeReady(async () => (await import('../UpdateFlow/offerUpgrade')).offerUpgrade());
