/*
 * Draws a row with a switch for each privacy setting it is given, in the order of the list, and
 * hands the connection state and the application on to each row. Fetching is done by its parent
 * and saving by the rows.
 */
import { defineComponent } from 'vue';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { boolean, list, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { UserPrivacySettingRec } from '#app/users/PrivacyConfigurations_CS/records';
import { WB_PrivacyConfigItem } from './WB_PrivacyConfigItem';

export const WB_PrivacyConfigsList = defineComponent({
  name: 'WB_PrivacyConfigsList',
  props: inputs({ PrivacySettings: list(UserPrivacySettingRec), IsOnline: boolean, ApplicationId: text }),
  setup: (props) => () => (
    <WB_Section HasMarginTop={false}>
      {{
        // The type code is the key, so a row keeps its switch and its remembered id when a refresh
        // brings a new list.
        content: () =>
          props.PrivacySettings.map((setting) => (
            <WB_PrivacyConfigItem
              key={setting.PrivacyConfigTypeCode}
              PrivacySetting={setting}
              IsOnline={props.IsOnline}
              ApplicationId={props.ApplicationId}
            />
          )),
      }}
    </WB_Section>
  ),
});
