/*
 * Shows one row with a switch that turns the alerts of a single feature on or off. The setting
 * comes in through the props and the watcher hands it to the saved switch; a tap goes through
 * change, with save as the function that asks the server. The stored flag says "not to be
 * disturbed" while the switch says "alerts on", so the value is inverted on its way in.
 */
import { defineComponent, watch } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { Switch } from '#app/look/Switch';
import { boolean, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { UserFeatureSettingRec } from '#app/users/DoNotDisturb_CS/records';
import { useSavedSwitch } from '../savedSwitch';
import {
  Wrapper_DoNotDisturb_FeaturePermanentMute,
  Wrapper_DoNotDisturb_FeatureUnMute,
} from '../serverActions';

/** The switch for the alerts of one feature. */
export const WB_AlertFeature = defineComponent({
  name: 'WB_AlertFeature',
  props: inputs({
    UserFeatureSetting: UserFeatureSettingRec,
    Title: text,
    Icon: text,
    IsOnline: boolean,
    ApplicationId: text,
  }),
  setup(props) {
    const { isOn: AlertIsOn, holds, change } = useSavedSwitch(save);
    // every answer counts, also one that equals the former: the switch may have moved between them
    watch(
      () => props.UserFeatureSetting,
      (setting) => holds(!setting.IsNotToBeDisturbed),
      { immediate: true },
    );
    // A UserId of 0 counts as a setting that has not been fetched yet, and the switch stays
    // disabled until a real one arrives.
    const DataFetched = () => props.UserFeatureSetting.UserId !== 0;

    // Answers whether the server accepted the wish, which is what the saved switch gets back. The
    // FeatureCode is read from the props at the moment of saving.
    async function save(isOn: boolean) {
      // On means unmute: isOn true sends FeatureUnMute, isOn false sends FeaturePermanentMute.
      const send = isOn ? Wrapper_DoNotDisturb_FeatureUnMute : Wrapper_DoNotDisturb_FeaturePermanentMute;
      return isAccepted(
        await send({ ApplicationId: props.ApplicationId, FeatureCode: props.UserFeatureSetting.FeatureCode }),
      );
    }

    return () => (
      <MenuRow icon={props.Icon} title={props.Title}>
        {() => (
          <Switch
            aria-label={props.Title}
            disabled={!props.IsOnline || !DataFetched()}
            {...bound(AlertIsOn, change)}
          />
        )}
      </MenuRow>
    );
  },
});
