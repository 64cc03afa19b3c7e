/*
 * Shows the user's photo and a switch for the visibility of the phone number, both drawn from the
 * user's row in the local table. A tap goes through the saved switch to the server, and the answer
 * decides where the switch comes to rest. A fetch of the row also sets the switch, so screen and
 * table agree once no change is under way. An answer that is not accepted raises a flag shared by
 * all instances of the block, and a repeated sync and fetch lowers it again.
 */
import { defineComponent, ref, watch } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Switch } from '#app/look/Switch';
import { boolean, currentUserId } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { showSuccess, showWarning } from '#app/platform/screens/messages';
import {
  SyncUserData,
  Wrapper_PhoneNumberVisability_Update,
} from '#app/users/Velaro_UserManagement_MCS/currentUser';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { untilAnswered, useSavedSwitch } from '../savedSwitch';
import { WB_ProfilePhoto_ShowEdit } from './WB_ProfilePhoto_ShowEdit';
import '../settings.css';

/** The answer to a change got lost: colleagues may see the number or not. Also after the page was left. */
const isUnsure = ref(false);
// The doubt belongs to one user. The sync flush clears it within the assignment of the new id,
// before a render could show it to the next user.
watch(currentUserId, () => (isUnsure.value = false), { flush: 'sync' });

/** The user's photo, and whether colleagues see the phone number. */
export const WB_UserProfile = defineComponent({
  name: 'WB_UserProfile',
  props: { ...inputs({ IsOnline: boolean }), IsSubmittingToServer: event<[IsSubmitting: boolean]>() },
  setup(props) {
    const { own, raise, later } = useBlock(props, {
      // The flag outlives the block, so a page that opens while it is still set takes up the
      // looking again.
      OnReady: (): unknown => isUnsure.value && lookAgain(),
    });
    const visibility = useSavedSwitch(OnChange_PhoneNumberVisibility);
    const GetLocalUserKOVAS = useSource(LocalUser_KOVARec(), () => LocalUser_KOVA.firstOrEmpty(), {
      // The switch ignores this position for as long as a change is under way, so a live update
      // cannot pull it back under the finger.
      after: (): void => visibility.holds(GetLocalUserKOVAS.data.IsPhoneNumberPublic),
      live: 'synced',
    });

    async function OnChange_PhoneNumberVisibility(IsPhoneNumberVisible: boolean): Promise<boolean> {
      if (!own.IsOnline) {
        showWarning('Je kan je geen wijzigigen toepassen als je offline bent');
        return false;
      }
      const outcome = await Wrapper_PhoneNumberVisability_Update(IsPhoneNumberVisible);
      // Set on every answer, so an accepted change also clears the doubt that an earlier one left.
      isUnsure.value = !isAccepted(outcome);
      if (isUnsure.value) void lookAgain();
      else if (outcome.HasWarning) showWarning(outcome.ErrorMessage);
      else showSuccess('Je voorkeur is opgeslagen');
      // True makes the saved switch keep the new position; false puts it back to the last one
      // known to be stored.
      return outcome.Result;
    }
    // The order counts: the refresh reads the local table, so the sync must have filled it first.
    // If either fails, the flag stays up and the whole look is repeated after 5 seconds.
    const lookAgain = untilAnswered(async () => {
      await SyncUserData();
      await GetLocalUserKOVAS.refresh();
      isUnsure.value = false;
    }, later);
    // Doubt goes before the position. With the switch on and no number known, the line reads 'Je
    // collega’s zien het zodra het er is'.
    function whoSeesIt() {
      if (isUnsure.value) return 'Nog niet zeker of je keuze is opgeslagen';
      const seenBy = visibility.isOn.value ? 'Je collega’s zien' : 'Alleen jij ziet';
      return GetLocalUserKOVAS.data.PhoneNumber ? `${seenBy} je nummer` : `${seenBy} het zodra het er is`;
    }
    const Handler_SubmittingToServer = (IsSubmitting: boolean) =>
      raise(props.IsSubmittingToServer, IsSubmitting);
    // The row is read again before the end of the submitting is raised, so the new photo is there
    // when the parent hears of it.
    async function Handler_ImageChanged() {
      await GetLocalUserKOVAS.refresh();
      await Handler_SubmittingToServer(false);
    }

    const photo = () => (
      <WB_ProfilePhoto_ShowEdit
        Name={GetLocalUserKOVAS.data.Name}
        UserPhoto={GetLocalUserKOVAS.data.BinaryDataAvatar}
        IsOnline={own.IsOnline}
        IsSubmittingToServer={Handler_SubmittingToServer}
        ImageChanged={Handler_ImageChanged}
        ImageUnsure={lookAgain}
      />
    );
    const phoneNumber = () => (
      <MenuRow
        icon="call"
        title={GetLocalUserKOVAS.data.PhoneNumber || 'Nog geen nummer bekend'}
        line={whoSeesIt()}
      >
        {() => (
          <Switch aria-label="Telefoonnummer zichtbaar" {...bound(visibility.isOn, visibility.change)} />
        )}
      </MenuRow>
    );
    // Nothing is drawn before the first fetch, because the switch starts as off and would show a
    // position that nobody chose.
    return () =>
      GetLocalUserKOVAS.isFetched && (
        <>
          <WB_Section HasMarginTop={false}>{{ content: photo }}</WB_Section>
          <WB_Section HasTitle>{{ title: () => 'Telefoonnummer', content: phoneNumber }}</WB_Section>
        </>
      );
  },
});
