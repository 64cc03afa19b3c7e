/*
 * Lets the user pick a duration and an optional out-of-office message, and stores both in one call
 * on Save. The server's first answer fills the message part; from then on the local refs hold what
 * the user chooses, and the list of messages is drawn from them. The two child lists report a
 * choice through events, whose handlers only change local state. Nothing is sent before
 * OnClick_Save, which raises Saved once the server has accepted.
 */
import { defineComponent, ref } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { JS_ScrollIntoView } from '#app/libraries/DOvuri_Lib/pageElements';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Button } from '#app/look/Button';
import { Field } from '#app/look/Field';
import { SourceView } from '#app/look/SourceView';
import { Switch } from '#app/look/Switch';
import { boolean, caught, logError, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import { showError } from '#app/platform/screens/messages';
import { holdWork } from '#app/platform/screens/navigation';
import { longestOwnMessage, OutOfOfficeMessageType } from '#app/users/OutofOffice_CS/staticLists';
import { LocalDoNotDisturbFeatureCodesRec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalDoNotDisturbFeatureCodes } from '#app/users/Velaro_UserManagement_MCS/tables';
import { inOrder } from '../savedSwitch';
import * as server from '../serverActions';
import { WB_DoNotDisturb_Notifications } from './WB_DoNotDisturb_Notifications';
import { firstDuration, WB_DoNotDisturb_SnoozeDurations } from './WB_DoNotDisturb_SnoozeDurations';
import '../settings.css';

/**
 * Wraps a handler so that an error in it is logged and told to the user instead of thrown on. It
 * catches only what is thrown directly: take is not awaited, so a handler given to it should stay
 * synchronous.
 */
const choice =
  <T,>(take: (chosen: T) => void) =>
  (chosen: T) => {
    try {
      take(chosen);
    } catch (error) {
      logError('WB_DoNotDisturb', caught(error));
      showError('Niet gelukt om instelling te wijzigen');
    }
  };

/** For how long the user wants no alerts, and what colleagues read meanwhile. */
export const WB_DoNotDisturb = defineComponent({
  name: 'WB_DoNotDisturb',
  props: { ...inputs({ IsOnline: boolean, ApplicationId: text }), Saved: event() },
  setup(props) {
    const { own, raise } = useBlock(props);
    const SettingIsOn = ref(false);
    // 0 stands for no message chosen, both at the start and when the answer has no selected one.
    const SelectedMessageType = ref(0);
    const MessageManualText = ref('');
    // The text as last fetched or saved, kept to tell whether the user has typed something new.
    let savedText = '';
    // Only the typed text counts as unsaved work, not the duration or the chosen message. With
    // 'Vrij' saved, 'Vrij tot maandag' is unsaved, while 'Vrij' and an emptied field are not.
    holdWork({ isUnsaved: () => ![savedText, ''].includes(MessageManualText.value) });
    // A plain variable is enough, since nothing on this page is drawn from it. It starts at the
    // same code that the list of durations marks first, so saving without a tap sends what the
    // user sees.
    let SelectedDuration = firstDuration;
    let isFilled = false;
    const GetLocalDoNotDisturbFeatureCodes = useSource(
      LocalDoNotDisturbFeatureCodesRec(),
      () => LocalDoNotDisturbFeatureCodes.firstOrEmpty(),
      { live: 'synced' },
    );
    // The source is live, so its after-handler can run more than once; isFilled makes sure that
    // only the first answer fills the fields.
    const GetOutOfOfficeNotification = useSource(
      server.GetOutOfOfficeNotification.outputs(),
      () => server.GetOutOfOfficeNotification({ ApplicationId: own.ApplicationId }),
      { after: OnAfterFetch_GetOutOfOfficeNotification, live: true },
    );

    /** A later answer, after a return to the app, would wipe what the user has typed. */
    function OnAfterFetch_GetOutOfOfficeNotification() {
      if (isFilled) return;
      isFilled = true;
      const { IsSwitchedOn, OutOfOfficeNotifications } = GetOutOfOfficeNotification.data;
      // The one message marked as selected, or undefined when none is; the fallbacks below then
      // give type 0 and an empty text.
      const present = OutOfOfficeNotifications.find(({ IsSelected }) => IsSelected);
      SettingIsOn.value = IsSwitchedOn;
      SelectedMessageType.value = present?.OutOfOfficeMessageTypeId ?? 0;
      // Both get the same value, so a page that has just been filled has no unsaved work.
      savedText = present?.ManualText ?? '';
      MessageManualText.value = savedText;
    }
    // Switching off also drops the chosen message; switching on chooses nothing yet and leaves
    // that to the list.
    const Handler_SettingSwitchedOn = choice((isOn: boolean) => {
      if (!isOn) SelectedMessageType.value = 0;
    });
    // Takes the id that the list of messages raises. The list shows its mark by comparing with
    // this value.
    const Handler_SettingChanged = choice((type: number) => {
      SelectedMessageType.value = type;
      // Choosing a fixed message discards the text the user typed, so it is neither sent along nor
      // held as unsaved work.
      if (type !== OutOfOfficeMessageType.manual) MessageManualText.value = '';
      else {
        // The text field appears only with Vue's next update, after this handler has ended, hence
        // a delay before scrolling to the element below it.
        const ScrollIntoViewOptions = '{"block":"end","inline":"nearest"}';
        JS_ScrollIntoView({ Delay: 200, ElementId: 'BottomOfList', AlignToTop: true, ScrollIntoViewOptions });
      }
    });
    // The list of durations has already moved its own mark; here the code is only kept for Save.
    const Handler_DurationChanged = choice((Code: string) => {
      SelectedDuration = Code;
    });
    async function OnClick_Save() {
      // Gathered before waiting for a turn, so changes made in the meantime do not alter what is
      // sent.
      const wish = {
        ApplicationId: own.ApplicationId,
        FeatureCode: GetLocalDoNotDisturbFeatureCodes.data.ALL_FeatureCode,
        OutOfOfficeSwitchedOn: SettingIsOn.value,
        OutOfOfficeMessageTypeId: SelectedMessageType.value,
        OutOfOfficeManualText: MessageManualText.value,
        SelectedDuration,
      };
      // switching it off just before may still be under way
      const answer = await inOrder(() => server.Wrapper_SetDnDandOoO(wish));
      // A refused answer leaves the page as it was: the text still counts as unsaved and Saved is
      // not raised.
      if (!isAccepted(answer)) return;
      // Comes before Saved, because a host that leaves the page on that event would otherwise
      // still meet unsaved work.
      savedText = MessageManualText.value;
      await raise(props.Saved);
    }

    const messageSwitch = () => (
      <MenuRow icon="beach_access" title="Afwezigheids&shy;bericht" line="Collega’s lezen het in je gesprek">
        {() => <Switch aria-label="Afwezigheidsbericht" {...bound(SettingIsOn, Handler_SettingSwitchedOn)} />}
      </MenuRow>
    );
    // The fetched messages are copied with IsSelected worked out anew: if type 2 is chosen here,
    // only the message with id 2 is marked, whatever the server had selected. The text field shows
    // only for the manual type.
    const message = () => (
      <>
        <WB_Section>{{ content: messageSwitch }}</WB_Section>
        {SettingIsOn.value && (
          <WB_DoNotDisturb_Notifications
            OutOfOfficeNotifications={GetOutOfOfficeNotification.data.OutOfOfficeNotifications.map((one) => ({
              ...one,
              IsSelected: one.OutOfOfficeMessageTypeId === SelectedMessageType.value,
            }))}
            SettingChanged={Handler_SettingChanged}
          />
        )}
        {SelectedMessageType.value === OutOfOfficeMessageType.manual && (
          <Field label="Je bericht">
            {() => <textarea maxlength={longestOwnMessage} {...bound(MessageManualText)} />}
          </Field>
        )}
      </>
    );
    // The durations come from a static list, so they stand outside the SourceView and do not wait
    // for the server. BottomOfList is an empty anchor; its id must stay equal to the ElementId
    // used for scrolling.
    return () => (
      <div class="do-not-disturb">
        <WB_DoNotDisturb_SnoozeDurations DurationChanged={Handler_DurationChanged} />
        <SourceView source={GetOutOfOfficeNotification} rows={1}>
          {message}
        </SourceView>
        <div id="BottomOfList" />
        <div class="footer">
          <Button disabled={!own.IsOnline} onClick={OnClick_Save}>
            {() => 'Niet storen aanzetten'}
          </Button>
        </div>
      </div>
    );
  },
});
