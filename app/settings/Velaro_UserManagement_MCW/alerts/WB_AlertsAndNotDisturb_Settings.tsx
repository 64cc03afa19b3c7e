/*
 * Fetches all alert settings in one call and shares them out over the do-not-disturb block and the
 * switches per feature. Each fetch runs through inOrder, and its after-handler copies a successful
 * answer into settings, the state that both blocks are drawn from. A refused answer therefore
 * leaves the former settings on the screen. The render function first deals with a failed or
 * pending first fetch and draws the rows after that.
 */
import { defineComponent, shallowRef } from 'vue';
import { FailedRow, SkeletonRows } from '#app/look/SourceView';
import { boolean, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { showError } from '#app/platform/screens/messages';
import { WB_NotDisturb } from '../doNotDisturb/WB_NotDisturb';
import { inOrder, refreshAfterLostAnswer } from '../savedSwitch';
import * as server from '../serverActions';
import { WB_AlertsOnFeatures } from './WB_AlertsOnFeatures';

/** Do not disturb and the alerts per feature, as the server holds them. */
export const WB_AlertsAndNotDisturb_Settings = defineComponent({
  name: 'WB_AlertsAndNotDisturb_Settings',
  props: { ...inputs({ IsOnline: boolean, ApplicationId: text }), Event_DNDToggled: event() },
  setup(props) {
    const { own, raise, later } = useBlock(props);
    /** The last answer that succeeded. */
    const settings = shallowRef(server.GetAllFeatureSetting.outputs());
    // The source starts with the same empty outputs as settings. onDemand gets its value once,
    // during setup, so a connection that comes or goes later does not change this option.
    const GetAllFeatureSetting = useSource(
      settings.value,
      () => inOrder(() => server.GetAllFeatureSetting({ ApplicationId: own.ApplicationId })),
      { onDemand: !own.IsOnline, after: OnAfterFetch_GetAllFeatureSetting, live: true },
    );
    // Must come after the source exists, since it is handed that source to refresh.
    refreshAfterLostAnswer(GetAllFeatureSetting, later);

    // Runs after a fetch and separates an answer with Result from one that the server refused.
    function OnAfterFetch_GetAllFeatureSetting() {
      const { Result, ErrorMessage } = GetAllFeatureSetting.data;
      // The blocks read settings and not GetAllFeatureSetting.data, so without this copy they
      // would keep the empty starting values.
      if (Result) settings.value = GetAllFeatureSetting.data;
      else
        showError(
          `Instellingen voor meldingen en niet storen kunnen niet worden opgehaald. Probeer later opnieuw. Error: ${ErrorMessage}`,
        );
    }

    // Offline with nothing fetched, the note says that the user's own choices are still to come;
    // once an answer is there, the usual text stays, also when the connection drops.
    const explanation = () =>
      own.IsOnline || GetAllFeatureSetting.isFetched
        ? 'Wat je uitzet, zie je nog wel in de app. Je krijgt er alleen geen melding van.'
        : 'Je eigen keuzes staan hier zodra je weer verbinding hebt.';
    return () => {
      // An error counts here only as long as nothing was ever fetched. If a later refresh fails,
      // the rows stay and no FailedRow replaces them.
      const { error, isFetched, refresh } = GetAllFeatureSetting;
      if (error && !isFetched) return <FailedRow retry={refresh} error={error} />;
      // what colleagues read of somebody who is away would push the switches down
      if (own.IsOnline && !isFetched) return <SkeletonRows count={6} />;
      // Also reached offline without any answer: the rows are then drawn from the empty starting
      // settings, with the note explaining why.
      return (
        <>
          <WB_NotDisturb
            UserFeatureSetting_All={settings.value.UserFeatureSetting_ALL}
            OutOfOffice={settings.value.OutOfOfficeText}
            Event_DNDToggled={() => raise(props.Event_DNDToggled)}
            ApplicationId={own.ApplicationId}
          />
          <WB_AlertsOnFeatures
            OneOnOne={settings.value.UserFeatureSetting_1On1}
            Group={settings.value.UserFeatureSetting_Group}
            Channel={settings.value.UserFeatureSetting_Channel}
            Planning={settings.value.UserFeatureSetting_Planning}
            Reactions={settings.value.UserFeatureSetting_Reaction}
            {...own}
          />
          <p class="note">
            <Icon name="info_outline" size={20} />
            {explanation()}
          </p>
        </>
      );
    };
  },
});
