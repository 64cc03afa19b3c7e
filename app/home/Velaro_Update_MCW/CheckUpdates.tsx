import { defineComponent } from 'vue';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { caught, logError, trace } from '#app/platform';
import { event, useBlock } from '#app/platform/blocks';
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
    let TimeoutId: ReturnType<typeof setTimeout> | undefined;
    const { raise } = useBlock(props, {
      OnReady() {
        TimeoutId = setTimeout(Screen_CheckUpdate, 2000);
      },
      OnDestroy: () => clearTimeout(TimeoutId),
    });

    async function Screen_CheckUpdate() {
      try {
        const { IsOutdated } = await AppUpdate_Check(true);
        if (!IsOutdated) return await raise(props.CheckedUpdates, false, false, '', 0);
        const { MustInstallNewBuild, VersionNumber, VersionInteger } = await AppVersion_GetNewVersion();
        await raise(props.CheckedUpdates, true, MustInstallNewBuild, VersionNumber, VersionInteger);
      } catch (error) {
        trace('CheckUpdates.Screen_CheckUpdate', String(error));
        const failure = caught(error);
        logError('CheckUpdates', failure);
        await raise(props.ErrorOccurred, failure.message);
      }
    }
    return () => (
      <div class="update-state">
        <WB_Loading_DualRIng />
        <p>Even kijken of er een nieuwe versie is …</p>
      </div>
    );
  },
});
