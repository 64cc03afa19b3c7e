// What a writer chooses from: channels, departments, roles and stores.
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { ChannelStrRec, DepartmentSelectionStrRec, StoreStrRec } from '#app/feed/Feed_MCS/records';
import { PostEditConversationRec, RoleIdentifierTextBooleanRecord } from '#app/feed/Feed_MCW/records';
import {
  GetConversations_ICT,
  GetConversations_MultiStore,
  GetConversations_SingleStore,
  GetDepartments,
  GetRoles,
  GetStores,
} from '#app/feed/Feed_MCW/WBFlowPostEdit/serverActions';
import { OS_KOVA_HQ_Communication, OS_KOVA_ICT_Communication } from '#app/libraries/DOvuri_Lib/roles';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { nullDateTime } from '#app/platform';
import { Conversation, ConversationImage, Member } from '../chat/tables';
import { serve, signedIn, withRole } from '../core/actions';
import { joined } from '../core/database';
import { Department, Role, Store, UserStore } from '../users/tables';
import { peopleWith } from './audience';

/**
 * Guards the choices that reach beyond the writer's own stores, as well as the ICT list of
 * channels.
 */
const writesToStores = withRole(OS_KOVA_ICT_Communication, OS_KOVA_HQ_Communication);

/** Those of all the user's stores, also where the user is no member: a post is for whoever is. */
async function channelsFor(userId: number): Promise<PostEditConversationRec[]> {
  const places = await UserStore.rows((q) => q.where('UserId', '=', userId));
  const storeIds = places.map(({ StoreId }) => StoreId);
  // The left join keeps channels that have no image; an inner join would drop them from the list.
  const found = await joined({ Conversation, Store, ConversationImage }, (db) =>
    db
      .selectFrom('Conversation')
      .innerJoin('Store', 'Store.Id', 'Conversation.StoreId')
      .leftJoin('ConversationImage', 'ConversationImage.ConversationId', 'Conversation.Id')
      .where('Conversation.ConversationTypeId', '=', ConversationType.channel)
      .where('Conversation.StoreId', 'in', storeIds),
  );
  // The second sort is stable, so it orders by store and keeps the order by name within each. Bar
  // in store Z, Kassa in store A and Actie in store Z become Kassa, Actie, Bar. Swapping the two
  // sorts would mix the stores.
  found.sort(byName((row) => row.Conversation.Name)).sort(byName((row) => row.Store.Name));
  const ids = found.map((row) => row.Conversation.Id);
  // A LeftOn that still holds the null date marks someone who has not left, so former members are
  // not counted.
  const members = await Member.rows((q) =>
    q.where('ConversationId', 'in', ids).where('LeftOn', '=', nullDateTime),
  );
  return found.map(({ Conversation: { Id, Name }, Store: store, ConversationImage: { Thumbnail } }) => {
    const place = { StoreId: store.Id, StoreName: store.Name };
    // Counted from the rows fetched at once above, which saves a query for each channel; a channel
    // without members gets 0.
    const TotalOfParticipants = members.filter(({ ConversationId }) => ConversationId === Id).length;
    // The store's id and name go in twice below: within the channel and on the row around it.
    const channel = { ConversationId: Id, Name, Avatar: Thumbnail, TotalOfParticipants };
    return PostEditConversationRec({
      ConversationStr: ChannelStrRec({ ...channel, ...place }),
      Show: true,
      ...place,
    });
  });
}

serve(GetConversations_ICT, writesToStores, async (_, { userId }) => ({ List: await channelsFor(userId) }));
// Signing in is enough here, as channelsFor returns only channels of the caller's own stores. The
// rows are the same as in the ICT answer, but under another field name.
for (const action of [GetConversations_MultiStore, GetConversations_SingleStore])
  serve(action, signedIn, async (_, { userId }) => ({ PostEditConversations: await channelsFor(userId) }));

serve(GetRoles, writesToStores, async () => {
  // Roles without an entry in peopleWith are left out, so each role offered has a name to show.
  const roles = await Role.rows((q) => q.where('Name', 'in', Object.keys(peopleWith)).orderBy('Id'));
  return {
    List: roles.map(({ Id, Name }) =>
      RoleIdentifierTextBooleanRecord({ RoleId: Id, RoleName: peopleWith[Name] }),
    ),
  };
});

serve(GetDepartments, writesToStores, async () => {
  const departments = (await Department.rows()).sort(byName(({ Name }) => Name));
  return {
    List: departments.map(({ Id, Name }) =>
      DepartmentSelectionStrRec({ DepartmentId: Id, DepartmentName: Name }),
    ),
  };
});

serve(GetStores, writesToStores, async ({ StoreSelectionIds }) => {
  // The choice arrives as one text: "3,12" becomes [3, 12] and ticks those two stores. An empty
  // text becomes [0], not an empty list, so it ticks nothing unless a store has id 0.
  const chosen = StoreSelectionIds.split(',').map(Number);
  // Every store is listed, not just the writer's own; the earlier choice only sets IsSelected.
  const stores = (await Store.rows()).sort(byName(({ Name }) => Name));
  return {
    List: stores.map(({ Id, Name, ExternalId }) => ({
      StoreStr: StoreStrRec({ StoreId: Id, StoreName: Name, ExternalId, IsSelected: chosen.includes(Id) }),
      Show: true,
    })),
  };
});
