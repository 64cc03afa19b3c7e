/*
 * Lists the user's stores from the local table and switches the session to the one tapped. A tap
 * first updates the session, then the shared variables that other screens read, then starts a data
 * sync and finally raises StoreChange; a tap on the current store raises Cancel instead. The block
 * does not close itself, so the host must act on both events. When the fetched list turns out
 * empty, the user is logged out.
 */
import { defineComponent, ref } from 'vue';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { TriggerOfflineDataSync } from '#app/libraries/DOvuri_Pat/sync';
import { WB_IconCircle_WithoutLink } from '#app/libraries/DOvuri_Pat/WB_IconCircle_WithoutLink';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { boolean, integer } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { Transition } from '#app/platform/screens/navigation';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { LocalUserStore_UpdateStoreInSession } from '#app/users/UserManagement_CS/stores';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { Logout_Run } from '../entry/logout';
import { variables } from '../variables';
import { CounterForStore } from './CounterForStore';

/**
 * The user's stores; a tap makes one the store in session. A changed `Refresh` reads them again. At the first choice the
 * one in session was the server's.
 */
export const SelectStoreBlock = defineComponent({
  name: 'SelectStoreBlock',
  props: { ...inputs({ Refresh: integer, IsFirstChoice: boolean }), StoreChange: event(), Cancel: event() },
  setup(props) {
    // The arrow function puts off the use of GetLocalUserStores, which is declared further down;
    // passing its refresh directly would fail at this point.
    const { own, raise } = useBlock(props, { OnParametersChanged: () => GetLocalUserStores.refresh() });
    const IsLoading = ref(false);
    const GetLocalUserStores = useSource(
      [],
      async () =>
        (await LocalUserStore.rows((q) => q.orderBy('StoreName').limit(50))).sort(
          byName(({ StoreName }) => StoreName),
        ),
      { after: GetLocalUserStoresOnAfterFetch },
    );
    const GetLocalUser = useSource(LocalUser_KOVARec(), () => LocalUser_KOVA.firstOrEmpty());

    // Without a store there is nothing to choose and no way on from here, so the session ends.
    async function GetLocalUserStoresOnAfterFetch() {
      if (GetLocalUserStores.data.length === 0) await Logout_Run(Transition.fade);
    }
    // RowNum is the position in the rendered list, so it must index the same array, in the same
    // order, as the one the rows are drawn from.
    async function Store_OnClick(RowNum: number) {
      const stores = GetLocalUserStores.data;
      IsLoading.value = true;
      try {
        // If the current store is not in the list, findIndex gives -1, which matches no row, and
        // every tap counts as a change.
        if (stores.findIndex(({ StoreId }) => StoreId === variables.SelectedStoreID) === RowNum) {
          IsLoading.value = false;
          return await raise(props.Cancel);
        }
        const { StoreId, StoreName } = stores[RowNum];
        // Awaited before the variables are touched: if it fails, they still name the old store and
        // the user can try again.
        await LocalUserStore_UpdateStoreInSession(StoreId);
        variables.SelectedStoreName = StoreName;
        variables.SelectedStoreID = StoreId;
        // Counts the rows read, so it is at most 50. With 1 the header shows the store's name as
        // text, with 2 or more as a button.
        variables.TotalUserStores = stores.length;
        TriggerOfflineDataSync({ SyncUnit: String(SyncUnit.allData) }); // so that the server learns the new store
        // After success the loader is not lowered here; it stays until the host takes the block
        // away.
        await raise(props.StoreChange);
      } catch (error) {
        // Takes the loader away so that the list can be used again, and passes the error on.
        IsLoading.value = false;
        throw error;
      }
    }

    return () => (
      <>
        <div class="select-store-greeting">
          <h1>Hi {GetLocalUser.data.Name}</h1>
          <p>In welke winkel werk je vandaag?</p>
        </div>
        <div class="select-store">
          <WB_Section>
            {{
              content: () =>
                GetLocalUserStores.data.map(({ StoreId, StoreName, DepartmentName }, i) => {
                  // At the first choice no row is marked, although the session already holds a
                  // store.
                  const isHere = !own.IsFirstChoice && StoreId === variables.SelectedStoreID;
                  return (
                    <WB_ListItemContentRow_v2 key={StoreId} Click={() => Store_OnClick(i)}>
                      {{
                        left: () => (
                          <WB_IconCircle_WithoutLink ExtendedClass={isHere ? 'icon-circle-filled' : ''}>
                            {{ icon: () => <Icon name="storefront" /> }}
                          </WB_IconCircle_WithoutLink>
                        ),
                        title: () => StoreName,
                        // Empty parts are dropped before joining, so no loose dot appears: a
                        // current store without a department reads just 'je werkt nu hier'.
                        content: () =>
                          [DepartmentName, isHere && 'je werkt nu hier'].filter(Boolean).join(' · '),
                        badge: () => <CounterForStore StoreId={StoreId} />,
                        right: () =>
                          isHere ? (
                            <Icon name="check" class="select-store-here" />
                          ) : (
                            <Icon name="chevron_right" />
                          ),
                      }}
                    </WB_ListItemContentRow_v2>
                  );
                }),
            }}
          </WB_Section>
          {IsLoading.value && <WB_LoaderPageOverlay />}
        </div>
      </>
    );
  },
});
