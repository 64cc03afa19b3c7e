/*
 * Lets a writer who works in several stores send a post to whole stores or to channels. The ticks
 * for stores live in a local copy of LocalUserStores and those for channels in the shared tick
 * list, while ShareOption decides which of the two counts. When the host sets CallSelectChannels,
 * the ticks of the chosen side become sharing entries, entries that were not on offer here are
 * added back, and SaveChannelSelection carries the result to the host.
 */
import { defineComponent, ref } from 'vue';
import { storeRequests } from '#app/feed/Feed_MCS/audience';
import { channelInStore } from '#app/feed/Feed_MCS/postRules';
import { type PostSharingStrRec, StoreStrRec } from '#app/feed/Feed_MCS/records';
import { PostSharingOption } from '#app/feed/Feed_MCS/staticLists';
import { boolean, list, startingAt } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { BooleanBooleanLocalUserStoreRecord } from '../../records';
import { GetConversations_MultiStore } from '../serverActions';
import { audienceProps, channelList, channelsOption, entryFor, isNamed, keepOthers } from './audience';
import { type Option, OptionRows } from './OptionRows';
import { TickRow } from './TickRow';
import { useTickList } from './tickList';

const { store, conversation } = PostSharingOption;
const storesOption: Option = {
  Id: store,
  icon: 'storefront',
  title: 'Winkels',
  description: 'Iedereen in de gekozen winkels',
};

/** The audience of somebody who works in several stores: some of them, or channels of any. */
export const WB_PostEdit_ChannelSelection_MultiStore = defineComponent({
  name: 'WB_PostEdit_ChannelSelection_MultiStore',
  props: {
    ...audienceProps,
    ...inputs({
      IsOnline: startingAt(boolean, true),
      LocalUserStores: list(BooleanBooleanLocalUserStoreRecord),
    }),
  },
  setup(props) {
    const { own, raise } = useBlock(props, { OnInitialize, OnParametersChanged });
    const ShareOption = ref(store);
    const LocalUserStoresSharing = ref<BooleanBooleanLocalUserStoreRecord[]>([]);
    // The list reports ToggleLoading false after a fetch that succeeds and also after one that
    // fails, so the host's veil lifts either way.
    const GetConversations = useTickList(
      channelList(
        async () => (await GetConversations_MultiStore({})).PostEditConversations,
        () => own.PostSharingSelectionList,
        { withStores: true },
      ),
      { ButtonId: own.ButtonId, loaded: () => raise(props.ToggleLoading, false) },
    );

    // Each row is spread into a new object, so that ticking a store changes IsSelected here and
    // not in the row the host passed in.
    function OnInitialize() {
      const audience = own.PostSharingSelectionList;
      LocalUserStoresSharing.value = own.LocalUserStores.map((row) => ({
        ...row,
        IsSelected: isNamed(audience, store, row.LocalUserStore.StoreId),
      }));
      // An audience of channels alone opens on the channels. An empty audience, as of a new post,
      // stays on the stores, and so does one that names at least one of this writer's stores.
      if (audience.length > 0 && tickedStores().length === 0) ShareOption.value = conversation;
    }
    const tickedStores = () => LocalUserStoresSharing.value.filter((row) => row.IsSelected);
    // Handing over goes first. Any other change of parameters retries a channel list that failed,
    // but only when online.
    async function OnParametersChanged() {
      if (own.CallSelectChannels) await Click_Save();
      else if (own.IsOnline && GetConversations.hasFailed()) await GetConversations.refresh();
    }
    function Handler_SelectSharingOption(RowIdentifier: number) {
      ShareOption.value = RowIdentifier;
    }
    function Handler_SelectStore(RowNum: number) {
      const row = LocalUserStoresSharing.value[RowNum];
      row.IsSelected = !row.IsSelected;
    }
    const tickedChannels = () =>
      GetConversations.ticked().map(({ ConversationStr: { ConversationId, Name }, StoreName }) =>
        entryFor(conversation, ConversationId, channelInStore(Name, StoreName)),
      );
    // What was on offer is replaced and the rest is kept. For a writer in stores 3 and 5, an entry
    // for store 9 survives, while one for store 3 stays only if it is ticked again. A channel list
    // that holds no rows offers nothing, so the audience's channels then stay too.
    const withOthers = (chosen: PostSharingStrRec[]) =>
      keepOthers(own.PostSharingSelectionList, chosen, {
        store: (id) => own.LocalUserStores.some((row) => row.LocalUserStore.StoreId === id),
        channel: GetConversations.offers,
      });
    // Both sides count as offered whichever is chosen, so saving channels drops the entries of the
    // writer's own stores, and saving stores drops the listed channels. Only stores come with
    // requests.
    function Click_Save() {
      if (ShareOption.value === conversation)
        return raise(props.SaveChannelSelection, withOthers(tickedChannels()), [], false);
      const stores = tickedStores().map((row) => StoreStrRec(row.LocalUserStore));
      const entries = stores.map(({ StoreId, StoreName }) => entryFor(store, StoreId, StoreName));
      const requests = storeRequests('SelectedStores', stores, 0);
      return raise(props.SaveChannelSelection, withOthers(entries), requests, true);
    }

    const stores = () => (
      <div class="section">
        {LocalUserStoresSharing.value.map(
          ({ LocalUserStore: { StoreId, StoreName }, IsSelected }, RowNum) => (
            <TickRow
              key={StoreId}
              title={StoreName}
              isTicked={IsSelected}
              onTick={() => Handler_SelectStore(RowNum)}
            />
          ),
        )}
      </div>
    );
    return () => (
      <div>
        <OptionRows
          options={[storesOption, channelsOption]}
          chosen={ShareOption.value}
          onChoose={Handler_SelectSharingOption}
        />
        {ShareOption.value === conversation ? GetConversations.view() : stores()}
      </div>
    );
  },
});
