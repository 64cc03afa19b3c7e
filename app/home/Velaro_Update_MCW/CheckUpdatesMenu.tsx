/*
 * Draws the settings row that leads to the update check. Two sources load on their own, the
 * installed version and the version set aside, and the row's text is made from both. A click only
 * raises an event; the parent decides where it leads.
 */
import { defineComponent } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { event, useBlock, useSource } from '#app/platform/blocks/blocks';
import { installedVersion } from '../MobileForceInstallManager_Ext/versions';
import { isNewer } from '../MobileForceInstallManager_Ext/versionText';
import { AppUpdateIgnored, AppUpdateIgnoredRec } from './tables';

/** The way to the update check, for the settings: names a newer version that was set aside. */
export const CheckUpdatesMenu = defineComponent({
  name: 'CheckUpdatesMenu',
  props: { UpdateClicked: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const installed = useSource({ Version: '' }, async () => ({ Version: await installedVersion() }));
    // One row is enough, as setting a version aside replaces the earlier one. Without a row the
    // empty record stands in, with no version number.
    const GetAppUpdateIgnoreds = useSource(AppUpdateIgnoredRec(), () => AppUpdateIgnored.firstOrEmpty());
    const OnClick_Menu = () => raise(props.UpdateClicked);
    return () => {
      const { Version } = installed.data;
      const { VersionNumber } = GetAppUpdateIgnoreds.data;
      // With 1.0.0 installed and 1.10.0 set aside the line says that 1.10.0 is ready. A row left
      // over from a version older than the installed one is passed over, and the installed version
      // is shown.
      return (
        <MenuRow
          icon="system_update"
          title="Controleer op updates"
          line={isNewer(VersionNumber, Version) ? `Versie ${VersionNumber} staat klaar` : `Versie ${Version}`}
          Click={OnClick_Menu}
        />
      );
    };
  },
});
