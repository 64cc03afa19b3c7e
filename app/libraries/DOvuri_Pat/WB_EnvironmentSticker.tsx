import { defineComponent } from 'vue';
import type { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { useBlock, useSource } from '#app/platform/blocks/blocks';

/** As last read, so that the next screen shows it from its first picture. */
let last: LocalGeneralSettingRec[] = [];

/** Names the server's environment in the corner of a header, except in production. */
export const WB_EnvironmentSticker = defineComponent({
  name: 'WB_EnvironmentSticker',
  setup(props) {
    useBlock(props);
    const GetLocalGeneralSettings = useSource(last, async () => {
      last = await LocalGeneralSetting.rows((q) => q.where('Code', '=', 'ENVIRONMENT').limit(1));
      return last;
    });
    return () => {
      const environment = GetLocalGeneralSettings.data[0]?.TextValue;
      return environment && environment !== 'PRODUCTION' ? (
        <span class="environment-sticker">{environment}</span>
      ) : null;
    };
  },
});
