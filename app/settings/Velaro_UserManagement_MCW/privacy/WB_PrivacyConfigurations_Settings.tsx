/*
 * Fetches the user's privacy settings and shows them as a list of switches. The fetch takes its
 * turn through inOrder, and the source is handed to refreshAfterLostAnswer as well. Offline, a
 * list that was fetched before stays in view; without one, an explanation takes its place.
 */
import { defineComponent } from 'vue';
import { EmptyState, SourceView } from '#app/look/SourceView';
import { boolean, text } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { inOrder, refreshAfterLostAnswer } from '../savedSwitch';
import * as server from '../serverActions';
import { WB_PrivacyConfigsList } from './WB_PrivacyConfigsList';

export const WB_PrivacyConfigurations_Settings = defineComponent({
  name: 'WB_PrivacyConfigurations_Settings',
  props: inputs({ IsOnline: boolean, ApplicationId: text }),
  setup(props) {
    const { own, later } = useBlock(props);
    // onDemand is settled once, during setup, from the connection at that moment.
    const GetPrivacySettings = useSource(
      server.GetPrivacySettings.outputs(),
      () => inOrder(() => server.GetPrivacySettings({ ApplicationId: own.ApplicationId })),
      { onDemand: !own.IsOnline, live: true },
    );
    refreshAfterLostAnswer(GetPrivacySettings, later);

    // Being offline matters only before the first answer. Once isFetched is true the list stays,
    // and its rows disable their switches through IsOnline.
    return () =>
      own.IsOnline || GetPrivacySettings.isFetched ? (
        <SourceView source={GetPrivacySettings} rows={1}>
          {() => (
            <WB_PrivacyConfigsList PrivacySettings={GetPrivacySettings.data.UserPrivacySettings} {...own} />
          )}
        </SourceView>
      ) : (
        <EmptyState
          title="Nog niets opgehaald"
          text="Je instellingen staan hier zodra je weer verbinding hebt."
        />
      );
  },
});
