/*
 * Draws the hub of the settings: the user's profile, the menus, the documents and logging out. The
 * name and photo come from the first record of the local user table; the store and update rows
 * come from the host through slots. Taps are raised as events to the host, so this component does
 * not navigate or log out by itself.
 */
import { defineComponent } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Avatar } from '#app/look/Avatar';
import { event, places, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { WB_AlertsAndNotDisturb_Menu } from '../alerts/WB_AlertsAndNotDisturb_Menu';
import { WB_PrivacyConfigurations_Menu } from '../privacy/WB_PrivacyConfigurations_Menu';
import { WB_DocumentsAndPolicies } from '../WB_DocumentsAndPolicies';

/** The rows of the settings' hub; its host adds those for the store and the update. */
export const WB_ProfileOverview = defineComponent({
  name: 'WB_ProfileOverview',
  props: {
    ProfileClicked: event(),
    PrivacySettingsClicked: event(),
    AlertSettingsClicked: event(),
    LogoutClicked: event(),
  },
  slots: places<'store' | 'update'>(),
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    // Reads the local table and makes no server call of its own. Without a user the source still
    // gives a record, so the rows below need no check for null.
    const GetLocalUser = useSource(LocalUser_KOVARec(), () => LocalUser_KOVA.firstOrEmpty(), {
      live: 'synced',
    });

    // The row of the user, followed by the host's store rows within the same section.
    const profile = () => (
      <>
        <WB_ListItemContentRow_v2 Click={() => raise(props.ProfileClicked)}>
          {{
            // Name and photo are read inside the slot functions, so they are drawn anew when the
            // source changes.
            left: () => (
              <Avatar Name={GetLocalUser.data.Name} Image={GetLocalUser.data.BinaryDataAvatar} size={56} />
            ),
            title: () => GetLocalUser.data.Name || '\u00a0', // a line without text has no height
            content: () => 'Foto en telefoonnummer',
            right: () => <Icon name="chevron_right" />,
          }}
        </WB_ListItemContentRow_v2>
        {slots.store?.()}
      </>
    );
    // Both menus have an event of their own, which is raised again here under the same name
    // because Vue does not pass component events further up by itself.
    const menus = () => (
      <>
        <WB_PrivacyConfigurations_Menu PrivacySettingsClicked={() => raise(props.PrivacySettingsClicked)} />
        <WB_AlertsAndNotDisturb_Menu AlertSettingsClicked={() => raise(props.AlertSettingsClicked)} />
      </>
    );
    // The sections follow the order on the screen. The store slot is called with ?. since a host
    // may leave it out; the update slot is handed over as a function, uncalled, and becomes the
    // content of its own section.
    return () => (
      <>
        <WB_Section HasMarginTop={false}>{{ content: profile }}</WB_Section>
        <WB_Section>{{ content: menus }}</WB_Section>
        <WB_Section HasTitle>
          {{ title: () => 'Documenten en beleid', content: () => <WB_DocumentsAndPolicies /> }}
        </WB_Section>
        <WB_Section>{{ content: slots.update }}</WB_Section>
        <WB_Section>
          {{
            content: () => (
              <MenuRow icon="logout" title="Uitloggen" isFinal Click={() => raise(props.LogoutClicked)} />
            ),
          }}
        </WB_Section>
      </>
    );
  },
});
