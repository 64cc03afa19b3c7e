/*
 * Shows one privacy setting as a row with a switch and saves each change. The watcher takes the id
 * and the position from the props; save sends that id and keeps the one that comes back. The id is
 * the state shared between the two, and decides whether the user's own value or the default is
 * shown.
 */
import { defineComponent, watch } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { Switch } from '#app/look/Switch';
import { boolean, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { UserPrivacySettingRec } from '#app/users/PrivacyConfigurations_CS/records';
import { useSavedSwitch } from '../savedSwitch';
import { Wrapper_PrivacyConfigUser_ChangeSetting } from '../serverActions';

export const WB_PrivacyConfigItem = defineComponent({
  name: 'WB_PrivacyConfigItem',
  props: inputs({ PrivacySetting: UserPrivacySettingRec, IsOnline: boolean, ApplicationId: text }),
  setup(props) {
    const { isOn: SettingIsOn, holds, change } = useSavedSwitch(save);
    // 0 means that there is no choice of the user's own to go by. It is a plain variable, because
    // nothing is drawn from it.
    let PrivacyConfigUserId = 0;
    // every answer counts, also one that equals the former: the switch may have moved between them
    watch(
      () => props.PrivacySetting,
      (setting) => {
        PrivacyConfigUserId = setting.PrivacyConfigUserId;
        // With id 0 the default counts: IsEnabled false and DefaultValue true show the switch as
        // on. With any other id, IsEnabled decides.
        holds(PrivacyConfigUserId ? setting.IsEnabled : setting.DefaultValue);
      },
      { immediate: true },
    );

    // Reads the id at the moment of the call, so it uses what an earlier save has brought back.
    async function save(IsEnabled: boolean) {
      const answer = await Wrapper_PrivacyConfigUser_ChangeSetting({
        PrivacyConfigUserId,
        PrivacyConfigTypeCode: props.PrivacySetting.PrivacyConfigTypeCode,
        IsEnabled,
        ApplicationCode: props.ApplicationId,
      });
      // After a first save the props may still hold id 0. Keeping the new id makes the next tap
      // refer to the stored choice, and a failed answer must not overwrite it.
      if (answer.Result) PrivacyConfigUserId = answer.PrivacyConfigUserId_Out;
      return isAccepted(answer);
    }

    return () => (
      <MenuRow title={props.PrivacySetting.Title} line={props.PrivacySetting.Description}>
        {() => (
          <Switch
            aria-label={props.PrivacySetting.Title}
            disabled={!props.IsOnline}
            {...bound(SettingIsOn, change)}
          />
        )}
      </MenuRow>
    );
  },
});
