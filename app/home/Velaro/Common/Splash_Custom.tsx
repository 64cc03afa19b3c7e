/*
 * Runs the start of the app behind a logo. OnLoadComplete checks the device, looks for new
 * versions while the app gets ready, lets an upgrade go first, and only then opens a screen.
 * Upgrade progress arrives through a listener and shows as a percentage. When the splash goes,
 * OnDestroy ends the listener and starts the work that was put off.
 */
import { defineComponent, ref } from 'vue';
import { JS_NativeSplashscreen_Hide, JS_NativeSplashscreen_Show } from '#app/libraries/DOvuri_Lib/platform';
import { currentUserId, logError, UserException } from '#app/platform';
import { useBlock } from '#app/platform/blocks/blocks';
import { hideSplash } from '#app/platform/phone/splash';
import { Transition } from '#app/platform/screens/navigation';
import { onUpgradeProgress, upgradeAtStart } from '#app/platform/screens/upgrade';
import { MSAL_Initialize } from '#app/users/MSAL_Login_Lib/signIn';
import { AppVersion_GetNewVersion } from '../../MobileForceInstallManager_Ext/versions';
import { AppUpdate_Check } from '../../Velaro_Update_MCW/check';
import { isDeviceSafe } from '../entry/deviceCheck';
import { Entry_Open } from '../entry/entry';
import { noteOpened, whenReady, whenShown } from '../entry/ready';
import { variables } from '../variables';

/** In whole numbers, because 0.29 × 100 is a little less than 29. */
export const percentageOf = (Completed: number, Total: number): number =>
  Total > 0 ? Math.trunc((Completed * 100) / Total) : 0;

/**
 * Loaded on demand, so the update code costs nothing at a start that does not need it. The true
 * makes the offer a mandatory one.
 */
const holdUser = async () => (await import('../UpdateFlow/offerUpdate')).offerUpdate(true);

/** Opens the app: new versions first, then the first screen that is due. */
export const Splash_Custom = defineComponent({
  name: 'Splash_Custom',
  setup(props) {
    const { alive } = useBlock(props, {
      OnInitialize: () => JS_NativeSplashscreen_Show().catch((error) => logError('Splash_Custom', error)),
      OnReady: OnLoadComplete,
      OnDestroy() {
        // The listener belongs to this screen; left in place, it would go on reporting progress to
        // a block that is gone.
        stopListening();
        void hideSplash(); // in the same frame as the first screen
        noteOpened();
        const goOn = () => {
          if (variables.UseMSAL) void InitalizeMSAL();
          void whenShown();
        };
        // a user's first screen draws its content before anything else begins; the sign-in needs its library soon
        if (currentUserId()) setTimeout(goOn, 500);
        else requestAnimationFrame(() => setTimeout(goOn, 100));
      },
    });
    const Percentage = ref(0);
    const stopListening = onUpgradeProgress(OnUpgradeProgress);

    // For example, 45 of 180 gives 25%. The native splash is hidden so that this page, and with it
    // the number, can be seen; at 0% the number stays away.
    function OnUpgradeProgress(Completed: number, Total: number) {
      if (!alive()) return;
      Percentage.value = percentageOf(Completed, Total);
      JS_NativeSplashscreen_Hide(0);
    }
    const InitalizeMSAL = () => MSAL_Initialize();

    async function OnLoadComplete() {
      // A device that does not pass ends the start here: no later step runs and no screen opens.
      if (!(await isDeviceSafe())) return;
      // The two do not depend on each other and run side by side, but both must be finished before
      // anything below.
      const [{ IsOutdated }] = await Promise.all([AppUpdate_Check(false, holdUser), whenReady()]);
      // True means that the upgrade has taken over, so opening a screen as well would interfere
      // with it.
      if (await upgradeAtStart()) return;
      if (IsOutdated) {
        const { MustInstallNewBuild, VersionNumber } = await AppVersion_GetNewVersion();
        const found = MustInstallNewBuild ? 'NewMandatoryAppVersionDetected' : 'NewAppVersionDetected';
        // The exception replaces Entry_Open here: handleError has a road to the update offer for
        // both names, and as this is the splash it opens the first screen afterwards.
        throw new UserException(`Velaro.${found}`, VersionNumber);
      }
      if (alive()) await Entry_Open(Transition.none);
    }
    return () => (
      <div class="entry splash">
        <img src="/app-icon.svg" alt="Velaro" width="128" height="128" />
        {Percentage.value > 0 && <p role="status">{Percentage.value}%</p>}
      </div>
    );
  },
});
