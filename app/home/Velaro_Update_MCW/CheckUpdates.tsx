/*
 * Runs the update check that the user asked for and reports the outcome to the parent. After a
 * short wait it asks the server, takes the details from the versions the phone knows, and raises
 * one of two events: the result, or the message of what went wrong. Its own view is no more than a
 * waiting state.
 */
import { defineComponent } from 'vue';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { caught, logError, trace } from '#app/platform';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { LocalAppVersionsRec } from '../MobileForceInstallManager_Ext/records';
import { AppVersion_GetNewVersion } from '../MobileForceInstallManager_Ext/versions';
import { AppUpdate_Check } from './check';
import './update.css';

/** Looks for a newer version, once, two seconds after it is shown. */
export const CheckUpdates = defineComponent({
  name: 'CheckUpdates',
  props: {
    CheckedUpdates:
      event<[IsUpdateFound: boolean, IsMandatory: boolean, VersionNumber: string, VersionInteger: number]>(),
    ErrorOccurred: event<[ErrorMessage: string]>(),
  },
  setup(props) {
    // The wait belongs to the block: leaving before the two seconds are over cancels it, and no
    // check is made.
    const { raise, later } = useBlock(props, { OnReady: (): unknown => later(Screen_CheckUpdate, 2000) });

    async function Screen_CheckUpdate() {
      let found: LocalAppVersionsRec | undefined;
      try {
        // `true` asks on the user's behalf: failures are thrown instead of swallowed, and a
        // version that was set aside still counts.
        if ((await AppUpdate_Check(true)).IsOutdated) found = await AppVersion_GetNewVersion();
      } catch (error) {
        trace('CheckUpdates.Screen_CheckUpdate', String(error));
        const failure = caught(error);
        logError('CheckUpdates', failure);
        // Returns here, so a failed check never raises `CheckedUpdates` as well.
        return raise(props.ErrorOccurred, failure.message);
      }
      // With nothing found the empty record fills the arguments: false, an empty version and 0.
      // The first argument of the event tells the two cases apart.
      const { MustInstallNewBuild, VersionNumber, VersionInteger } = found ?? LocalAppVersionsRec();
      await raise(
        props.CheckedUpdates,
        found !== undefined,
        MustInstallNewBuild,
        VersionNumber,
        VersionInteger,
      );
    }
    return () => (
      <div class="update-state">
        <WB_Loading_DualRIng />
        <p>Even kijken of er een nieuwe versie is …</p>
      </div>
    );
  },
});
