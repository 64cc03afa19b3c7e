import { defineComponent } from 'vue';
import { WB_IconCircle_WithoutLink } from '#app/libraries/DOvuri_Pat/WB_IconCircle_WithoutLink';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { event, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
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
    const GetAppUpdateIgnoreds = useSource(AppUpdateIgnoredRec(), () => AppUpdateIgnored.firstOrEmpty());
    const OnClick_Menu = () => raise(props.UpdateClicked);
    return () => {
      const { Version } = installed.data;
      const { VersionNumber } = GetAppUpdateIgnoreds.data;
      return (
        <WB_ListItemContentRow_v2 Click={OnClick_Menu}>
          {{
            left: () => (
              <WB_IconCircle_WithoutLink>
                {{ icon: () => <Icon name="system_update" /> }}
              </WB_IconCircle_WithoutLink>
            ),
            title: () => 'Controleer op updates',
            content: () =>
              isNewer(VersionNumber, Version) ? `Versie ${VersionNumber} staat klaar` : `Versie ${Version}`,
            right: () => <Icon name="chevron_right" />,
          }}
        </WB_ListItemContentRow_v2>
      );
    };
  },
});
