/*
 * Shows whether do not disturb is on, with its end time and what colleagues read. The props feed a
 * local setting and the position of the switch; label, period and out-of-office row are drawn from
 * that local setting. The two directions differ: switching off is saved from here through change
 * and switchOff, while switching on only raises an event for the host.
 */
import { defineComponent, ref, watch } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Format_MessageDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Switch } from '#app/look/Switch';
import { isNullDateTime, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { UserFeatureSettingRec } from '#app/users/DoNotDisturb_CS/records';
import { useSavedSwitch } from '../savedSwitch';
import { Wrapper_DoNotDisturb_UnmuteAndClearOutOfOffice } from '../serverActions';
import { Format_DoNotDisturb_Label } from './labels';

/** Whether do not disturb is on, and until when. It ends here; switching it on takes a page of its own. */
export const WB_NotDisturb = defineComponent({
  name: 'WB_NotDisturb',
  props: {
    ...inputs({ UserFeatureSetting_All: UserFeatureSettingRec, OutOfOffice: text, ApplicationId: text }),
    Event_DNDToggled: event(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    const { isOn, holds, change } = useSavedSwitch(switchOff);
    /** As the server holds it. */
    const setting = ref(UserFeatureSettingRec());
    // Each new answer replaces both the local setting and the position of the switch, so the two
    // start out from the same value.
    watch(
      () => props.UserFeatureSetting_All,
      (answered) => {
        setting.value = answered;
        holds(answered.IsNotToBeDisturbed);
      },
      { immediate: true },
    );

    // Off goes to the saved switch and its save function. On stores nothing: it raises the event
    // and then puts the switch back to the stored state, also if raising fails. With do not
    // disturb stored as off, a tap to on ends with the switch at off again.
    async function Handler_DNDToggleOnChange(isSwitchedOn: boolean) {
      if (!isSwitchedOn) return change(false);
      try {
        await raise(props.Event_DNDToggled);
      } finally {
        holds(setting.value.IsNotToBeDisturbed); // nothing is stored before that page saves
      }
    }
    // Ends do not disturb and clears the out-of-office message in one call, and answers whether
    // the server accepted it.
    async function switchOff() {
      // Taken before the call, as both are needed again for the record that replaces the setting.
      const { UserId, FeatureCode } = setting.value;
      const isOff = isAccepted(
        await Wrapper_DoNotDisturb_UnmuteAndClearOutOfOffice({
          ApplicationId: props.ApplicationId,
          FeatureCode,
        }),
      );
      // A fresh record drops the flag and the end time at once, without waiting for a new fetch.
      // The UserId has to be carried over, since the switch is disabled without one; a refused
      // answer leaves the setting alone.
      if (isOff) setting.value = UserFeatureSettingRec({ UserId, FeatureCode });
      return isOff;
    }

    // Reads setting rather than the props, so the rows follow a successful switch-off even while
    // the props still hold the former answer.
    function rows() {
      const { UserId, IsNotToBeDisturbed, ToDateTimeUTC } = setting.value;
      // Without an end time the line stays empty. The formatted date is put in lower case because
      // it follows 'Tot': 'Morgen 09:00' would become 'Tot morgen 09:00'.
      const Period = isNullDateTime(ToDateTimeUTC)
        ? ''
        : `Tot ${Format_MessageDateTime(ToDateTimeUTC).toLowerCase()}`;
      return (
        <>
          <MenuRow icon="do_not_disturb_on" title={Format_DoNotDisturb_Label(setting.value)} line={Period}>
            {() => (
              <Switch
                aria-label="Niet storen"
                disabled={!UserId}
                {...bound(isOn, Handler_DNDToggleOnChange)}
              />
            )}
          </MenuRow>
          {IsNotToBeDisturbed && props.OutOfOffice && (
            <MenuRow icon="beach_access" title="Je collega’s lezen" line={props.OutOfOffice} />
          )}
        </>
      );
    }
    return () => <WB_Section HasMarginTop={false}>{{ content: rows }}</WB_Section>;
  },
});
