/*
 * Lets the user choose who sees a post to the stores: everybody, some channels or some roles.
 * Opening takes the present kind of audience from the post; the roles are fetched first and the
 * channels after them, each row ticked if the audience names it. Ticks stay in these lists until
 * the host raises `CallSelectChannels`, and only then is the result handed over through
 * `SaveChannelSelection`. ICT picks from departments and others from conversations, through one
 * and the same `channels`.
 */
import { defineComponent, ref } from 'vue';
import { wholeStoreChoice } from '#app/feed/Feed_MCS/audience';
import type { DepartmentSelectionStrRec } from '#app/feed/Feed_MCS/records';
import { PostSharingOption } from '#app/feed/Feed_MCS/staticLists';
import { SourceView } from '#app/look/SourceView';
import { longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { CheckIfCurrentUserIs_KOVAICTCommunication } from '../../roles';
import * as server from '../serverActions';
import {
  audienceProps,
  channelEntry,
  channelList,
  channelsOption,
  entryFor,
  isNamed,
  storeInSession,
  wholeStoreOption,
} from './audience';
import { type Option, OptionRows } from './OptionRows';
import { TickRow } from './TickRow';
import { endingOnFailure, useTickList } from './tickList';

const { store, conversation, role, department } = PostSharingOption;
const rolesOption: Option = {
  Id: role,
  icon: 'badge',
  title: 'Rollen',
  description: 'Alleen wie een van de gekozen rollen heeft',
};

/** The audience of a post to the stores: all their staff, channels or roles. For ICT a channel is a department. */
export const WB_PostEdit_ChannelSelection_ICT = defineComponent({
  name: 'WB_PostEdit_ChannelSelection_ICT',
  props: { ...audienceProps, ...inputs({ PostId: longInteger }) },
  setup(props) {
    const { own, raise } = useBlock(props, { OnInitialize, OnParametersChanged });
    const isICT = CheckIfCurrentUserIs_KOVAICTCommunication();
    const PostSharingOptionId = ref(store);
    const audience = () => own.PostSharingSelectionList;
    const loaded = () => raise(props.ToggleLoading, false);
    const afterRoles = { ButtonId: own.ButtonId, loaded, onDemand: true };

    // The channels are refreshed from `after`, so they follow the roles. `channels` is declared
    // further down, which works because this function runs only after setup has reached that line.
    // If the roles fail, `loaded` is handed over here, as the veil would otherwise wait for a list
    // that was never asked for.
    const GetRoles = useSource([], () => endingOnFailure(fetchRoles(), loaded), {
      after: (): unknown => channels.refresh(),
    });
    const GetDepartments = useTickList<DepartmentSelectionStrRec>(
      {
        fetch: fetchDepartments,
        prompt: 'Zoeken op kanaal',
        emptyTitle: 'Er zijn nog geen kanalen',
        itemOf: (row) => ({ Id: row.DepartmentId, Title: row.DepartmentName }),
        namesOf: (row) => [row.DepartmentName],
        tickOf: (row) => row,
      },
      afterRoles,
    );
    const GetConversations = useTickList(
      channelList(async () => (await server.GetConversations_ICT({})).List, audience, { withStores: true }),
      afterRoles,
    );
    // Both lists have the same methods, so refreshing and drawing need not know which one it is.
    // Only `tickedEntries` tells them apart, because their rows become different entries.
    const channels = isICT ? GetDepartments : GetConversations;

    async function fetchRoles() {
      const { List } = await server.GetRoles({});
      // The tick is set once, when the list arrives, from the audience that the post has then.
      // Later clicks change only the row.
      return List.map((row) => ({ ...row, IsSelected: isNamed(audience(), role, row.RoleId) }));
    }
    async function fetchDepartments() {
      const { List } = await server.GetDepartments({});
      return List.map((row) => ({ ...row, IsSelected: isNamed(audience(), department, row.DepartmentId) }));
    }
    // The kind of audience that the post had on opening. `tickedEntries` needs it when a list has
    // not come.
    let formerOption = store;
    function OnInitialize() {
      const options = audience().map((entry) => entry.PostSharingOptionId);
      // A role anywhere in the audience decides. Otherwise one entry that is not for the whole
      // store is enough for channels, and a department counts as such: store and department give
      // `conversation`, an empty audience stays at `store`.
      if (options.includes(role)) formerOption = role;
      else if (options.some((option) => option !== store)) formerOption = conversation;
      PostSharingOptionId.value = formerOption;
    }
    async function OnParametersChanged() {
      // There is no button to save in this block; the host's flag is the sign.
      if (own.CallSelectChannels) await Click_Save();
    }
    function Handler_SelectSharingOption(RowIdentifier: number) {
      PostSharingOptionId.value = RowIdentifier;
    }
    function Handler_Selection_Role(IsSelected: boolean, Index: number) {
      GetRoles.data[Index].IsSelected = IsSelected;
    }
    // Turns the ticks of the chosen kind into entries for the post. Say the post was for two roles
    // and the roles did not load: with roles still chosen, those two entries come back unchanged,
    // but after a switch to channels that have not loaded either the result is empty. A loaded
    // list without ticks gives an empty result as well.
    function tickedEntries() {
      const option = PostSharingOptionId.value;
      // a list that does not come leaves what was chosen from it
      if (!(option === role ? GetRoles.isFetched : channels.isFetched()))
        return option === formerOption ? audience() : [];
      if (option === role)
        return GetRoles.data
          .filter((row) => row.IsSelected)
          .map((row) => entryFor(role, row.RoleId, row.RoleName));
      if (!isICT) return GetConversations.ticked().map(channelEntry);
      return GetDepartments.ticked().map((row) => entryFor(department, row.DepartmentId, row.DepartmentName));
    }
    async function Click_Save() {
      // Channels and roles go without requests, and `OpenChoice` puts that empty list in place of
      // the requests in the post.
      if (PostSharingOptionId.value !== store)
        return raise(props.SaveChannelSelection, tickedEntries(), [], false);
      // The whole store needs the store in session, which is waited for. If that fails, nothing is
      // handed over and the choice stays open.
      const whole = wholeStoreChoice({ StoreId: await storeInSession(), PostId: own.PostId });
      await raise(props.SaveChannelSelection, whole.PostSharingStrList, whole.PostSharingRequestsList, true);
    }

    const roles = () => (
      <div class="section">
        {GetRoles.data.map(({ RoleId, RoleName, IsSelected }, Index) => (
          <TickRow
            key={RoleId}
            title={RoleName}
            isTicked={IsSelected}
            onTick={(isTicked) => Handler_Selection_Role(isTicked, Index)}
          />
        ))}
      </div>
    );
    // Both lists stand under the source of the roles, so the channels too are drawn only once the
    // roles are there.
    const chosenList = () => (PostSharingOptionId.value === role ? roles() : channels.view());
    return () => (
      <div>
        <OptionRows
          options={[wholeStoreOption, channelsOption, rolesOption]}
          chosen={PostSharingOptionId.value}
          onChoose={Handler_SelectSharingOption}
        />
        {PostSharingOptionId.value !== store && <SourceView source={GetRoles}>{chosenList}</SourceView>}
      </div>
    );
  },
});
