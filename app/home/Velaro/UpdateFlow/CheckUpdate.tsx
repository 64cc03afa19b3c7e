import { defineComponent } from 'vue';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { showError } from '#app/platform/screens/messages';
import { Transition } from '#app/platform/screens/navigation';
import { CheckUpdates } from '../../Velaro_Update_MCW/CheckUpdates';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { Settings_Open } from '../entry/entry';
import { showFound } from './offerUpdate';

export const CheckUpdate = defineComponent({
  name: 'CheckUpdate',
  setup() {
    const Handler_CheckUpdates = (
      IsUpdateFound: boolean,
      IsMandatory: boolean,
      VersionNumber: string,
      VersionInteger: number,
    ) => showFound({ IsUpdateFound, IsMandatory, VersionNumber, VersionInteger }, true, Transition.default);
    async function Handler_CheckUpdatesErrorOccurred(ErrorMessage: string) {
      showError(ErrorMessage);
      await Settings_Open();
    }
    return () => (
      <Layout BackButtonPressed={Settings_Open}>
        {{
          header: () => (
            <HeaderFullLayout>
              {{
                headerLeft: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Settings_Open} />,
                title: () => 'Updates',
              }}
            </HeaderFullLayout>
          ),
          content: () => (
            <CheckUpdates
              CheckedUpdates={Handler_CheckUpdates}
              ErrorOccurred={Handler_CheckUpdatesErrorOccurred}
            />
          ),
        }}
      </Layout>
    );
  },
});
