/*
 * Shows the status per store of one post under a fixed title. The screen holds no state: it passes
 * PostId on to WB_PostStoreList, which supplies the whole content, and the device's back button
 * steps back in the history.
 */
import { defineComponent } from 'vue';
import { WB_PostStoreList } from '#app/feed/Feed_MCW/stores/WB_PostStoreList';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { longInteger } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { navigateBack } from '#app/platform/screens/navigation';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';

/** What the stores did with a post that was sent to them. */
export const PostStoresList = defineComponent({
  name: 'PostStoresList',
  props: inputs({ PostId: longInteger }),
  setup: (props) => () => (
    <Layout BackButtonPressed={navigateBack}>
      {{
        header: () => (
          <HeaderFullLayout>
            {{ headerLeft: () => <MenuIcon />, title: () => 'Status per winkel' }}
          </HeaderFullLayout>
        ),
        content: () => <WB_PostStoreList PostId={props.PostId} />,
      }}
    </Layout>
  ),
});
