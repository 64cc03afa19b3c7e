/*
 * Lets a writer who works in one store send a post to that whole store or to some of its channels.
 * The id of the store in session is looked up once, and both the opening choice and the saving
 * wait for that same answer. On CallSelectChannels the choice is turned into sharing entries,
 * merged with those not on offer here, and raised through SaveChannelSelection.
 */
import { defineComponent, ref } from 'vue';
import { wholeStoreChoice } from '#app/feed/Feed_MCS/audience';
import { PostSharingOption } from '#app/feed/Feed_MCS/staticLists';
import { useBlock } from '#app/platform/blocks/blocks';
import { managesStore } from '../../roles';
import { GetConversations_SingleStore } from '../serverActions';
import {
  audienceProps,
  channelEntry,
  channelList,
  channelsOption,
  isNamed,
  keepOthers,
  storeInSession,
  wholeStoreOption,
} from './audience';
import { OptionRows } from './OptionRows';
import { useTickList } from './tickList';

const { store, conversation } = PostSharingOption;

/** The audience of somebody who works in one store: all of it, or some of its channels. */
export const WB_PostEdit_ChannelSelection_SingleStore = defineComponent({
  name: 'WB_PostEdit_ChannelSelection_SingleStore',
  props: audienceProps,
  setup(props) {
    const { own, raise } = useBlock(props, { OnInitialize, OnParametersChanged });
    // A promise, not an id: the query starts at setup, and a save that comes early waits for it
    // instead of working without a store.
    const inSession = storeInSession();
    /** 0 until the phone's store has answered, or the user has chosen. */
    const PostSharingOptionId = ref(0);
    const GetConversations = useTickList(
      channelList(
        async () => (await GetConversations_SingleStore({})).PostEditConversations,
        () => own.PostSharingSelectionList,
        { withStores: false },
      ),
      { ButtonId: own.ButtonId, loaded: () => raise(props.ToggleLoading, false) },
    );

    // An existing audience decides by whether it names this store; an empty one opens on the whole
    // store for who manages it and on the channels for others. Because of ||= a choice made during
    // the wait is not overwritten.
    async function OnInitialize() {
      const StoreId = await inSession;
      const audience = own.PostSharingSelectionList;
      const isWhole = audience.length ? isNamed(audience, store, StoreId) : managesStore();
      PostSharingOptionId.value ||= isWhole ? store : conversation;
    }
    async function OnParametersChanged() {
      if (own.CallSelectChannels) await Click_Save();
    }
    function Handler_SelectSharingOption(RowIdentifier: number) {
      PostSharingOptionId.value = RowIdentifier;
    }
    async function Click_Save() {
      const StoreId = await inSession;
      const isWhole = PostSharingOptionId.value === store;
      const chosen = isWhole
        ? wholeStoreChoice({ StoreId, PostId: 0 }).PostSharingStrList
        : GetConversations.ticked().map(channelEntry);
      // Only the store in session counts as offered, so an entry for another store stays in the
      // audience.
      const offers = { store: (id: number) => id === StoreId, channel: GetConversations.offers };
      const entries = keepOthers(own.PostSharingSelectionList, chosen, offers);
      await raise(props.SaveChannelSelection, entries, [], isWhole);
    }

    return () => (
      <div>
        <OptionRows
          options={[wholeStoreOption, channelsOption]}
          chosen={PostSharingOptionId.value}
          onChoose={Handler_SelectSharingOption}
        />
        {PostSharingOptionId.value === conversation && GetConversations.view()}
      </div>
    );
  },
});
