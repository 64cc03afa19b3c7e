import { defineComponent, ref } from 'vue';
import { showSuccess } from '#app/platform/screens/messages';
import { Format_MessageSwitchingToStoreInSession } from '../constants';
import { askForStore, Entry_Open } from '../entry/entry';
import { SelectStoreBlock } from '../FeedFlow/SelectStoreBlock';
import { Header_VSM } from './headers';
import { Layout } from './Layout';

/** After the sign-in of a user who works in several stores. */
export const SelectStore = defineComponent({
  name: 'SelectStore',
  setup() {
    const Refresh = ref(0);
    /** The badges tell in which store there is news. */
    function Handler_News() {
      Refresh.value += 1;
    }
    /** A choice, also of the present store, settles the question for this run. */
    async function Handler_Settled() {
      askForStore(false);
      await Entry_Open();
    }
    async function Handler_StoreChange() {
      await Handler_Settled();
      showSuccess(Format_MessageSwitchingToStoreInSession());
    }
    return () => (
      <Layout FirebaseNewNotification={Handler_News} OnSyncComplete={Handler_News}>
        {{
          content: () => (
            <div class="entry-store">
              <Header_VSM />
              <SelectStoreBlock
                IsFirstChoice
                Refresh={Refresh.value}
                StoreChange={Handler_StoreChange}
                Cancel={Handler_Settled}
              />
              <p class="entry-hint">
                Je kunt later wisselen: tik bovenaan het nieuws op de naam van je winkel.
              </p>
            </div>
          ),
        }}
      </Layout>
    );
  },
});
