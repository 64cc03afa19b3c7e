/*
 * Draws the out-of-office messages as rows and reports a tap as SettingChanged with the id of the
 * message. It keeps no choice of its own: the mark moves only when the parent passes a list with
 * another IsSelected.
 */
import { defineComponent } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { list } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { OutOfOfficeNotificationRec } from '#app/users/OutofOffice_CS/records';

/** The out-of-office messages to choose from. */
export const WB_DoNotDisturb_Notifications = defineComponent({
  name: 'WB_DoNotDisturb_Notifications',
  props: {
    ...inputs({ OutOfOfficeNotifications: list(OutOfOfficeNotificationRec) }),
    SettingChanged: event<[MessageTypeId: number]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    return () => (
      <WB_Section>
        {{
          // The message's type id serves as the row's key and as the value raised, so it has to be
          // unique within the list.
          content: () =>
            own.OutOfOfficeNotifications.map(({ OutOfOfficeMessageTypeId: id, Label, IsSelected }) => (
              <MenuRow
                key={id}
                title={Label}
                isChosen={IsSelected}
                Click={() => raise(props.SettingChanged, id)}
              />
            )),
        }}
      </WB_Section>
    );
  },
});
