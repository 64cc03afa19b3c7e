/*
 * Lets the writer of an ICT post choose between all stores and a ticked selection. StoreSelection
 * holds the mode, and the tick list holds the stores that the server returns for the ids selected
 * at the start. On CallSelectChannels the mode and the ticked stores are turned into sharing
 * requests, and SaveStoreSelection hands over requests, stores and mode together.
 */
import { defineComponent, ref } from 'vue';
import { type StoreMode, storeMode, storeRequests } from '#app/feed/Feed_MCS/audience';
import { type PostSharingRequestStrRec, StoreStrRec } from '#app/feed/Feed_MCS/records';
import { boolean, list, longInteger, startingAt } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import type { StoreStrBooleanRecord } from '../../records';
import { GetStores as fetchStores } from '../serverActions';
import { type Option, OptionRows } from './OptionRows';
import { choiceProps, useTickList } from './tickList';

/**
 * These two Ids only tell the option rows apart; outside this block the choice travels as a
 * StoreMode.
 */
const all: Option = { Id: 1, icon: 'public', title: 'Alle winkels', description: 'De hele keten' };
const some: Option = {
  Id: 2,
  icon: 'storefront',
  title: 'Gekozen winkels',
  description: 'Alleen de winkels die je aanvinkt',
};

/** To which stores an ICT post goes. */
export const WB_PostEdit_StoreSelection_ICTRole = defineComponent({
  name: 'WB_PostEdit_StoreSelection_ICTRole',
  props: {
    ...choiceProps,
    ...inputs({
      PostId: longInteger,
      IsOnline: startingAt(boolean, true),
      StoreSelectionList: list(StoreStrRec),
    }),
    SaveStoreSelection: event<[PostSharingRequestStrRec[], StoreStrRec[], StoreMode]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, { OnParametersChanged });
    const StoreSelection = ref(storeMode(own.StoreSelectionList));
    // The selection as it was at setup. It gives the ids for the server, such as "12,7", also on a
    // later retry, and it is the answer when the list was never fetched.
    const former = StoreSelection.value === 'All' ? [] : own.StoreSelectionList;
    const StoreSelectionIds = former.map(({ StoreId }) => StoreId).join(',');
    const GetStores = useTickList<StoreStrBooleanRecord>(
      {
        fetch: async () => (await fetchStores({ StoreSelectionIds })).List,
        prompt: 'Zoeken op winkel of nummer',
        emptyTitle: 'Er zijn nog geen winkels',
        itemOf: ({ StoreStr }) => ({
          Id: StoreStr.StoreId,
          Title: StoreStr.StoreName,
          Description: StoreStr.ExternalId,
        }),
        // A search looks in the store's name and in its ExternalId, the same two texts that the
        // row shows.
        namesOf: ({ StoreStr }) => [StoreStr.StoreName, StoreStr.ExternalId],
        // The tick sits on the nested StoreStr, not on the row, so the ticked records can be
        // handed over as they are.
        tickOf: ({ StoreStr }) => StoreStr,
      },
      { ButtonId: own.ButtonId, loaded: () => raise(props.ToggleLoading, false) },
    );

    // A save request takes precedence; otherwise a failed list is fetched again once online.
    async function OnParametersChanged() {
      if (own.CallSelectChannels) await Click_Save();
      else if (own.IsOnline && GetStores.hasFailed()) await GetStores.refresh();
    }
    function OnClick_StoreVisibilitySelection(RowIdentifier: number) {
      StoreSelection.value = RowIdentifier === all.Id ? 'All' : 'SelectedStores';
    }
    /** A list that does not come leaves what was chosen from it. */
    const listed = () =>
      GetStores.isFetched() ? GetStores.ticked().map(({ StoreStr }) => StoreStr) : former;
    // In mode All the chosen list is empty, whatever is ticked. The ticks themselves stay in the
    // list, so they are back when the writer returns to the selection.
    function Click_Save() {
      const mode = StoreSelection.value;
      const chosen = mode === 'All' ? [] : listed();
      return raise(props.SaveStoreSelection, storeRequests(mode, chosen, own.PostId), chosen, mode);
    }

    return () => (
      <div>
        <OptionRows
          options={[all, some]}
          chosen={StoreSelection.value === 'All' ? all.Id : some.Id}
          onChoose={OnClick_StoreVisibilitySelection}
        />
        {StoreSelection.value === 'SelectedStores' && GetStores.view()}
      </div>
    );
  },
});
