// Every department of a store has a channel. Who works in the department is in it; nobody joins or leaves by hand.
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { joined, transaction } from '../core/database';
import { inTurn } from '../core/turns';
import { whenPersonChanges } from '../users/people';
import { Department, User, UserStore } from '../users/tables';
import { addMembers, leaveGroupsOfFormerStores, removeMembers } from './groups';
import { membersChanged, membersNow } from './members';
import { moment } from './moments';
import { tell } from './pushes';
import { ChannelGuest, Conversation, Member } from './tables';

/** Brings channels and groups in line with who works where. Call it when people have come, gone or changed departments. */
export const updateChannels = (at?: DateTime): Promise<void> => inTurn('channels', () => bringInLine(at));

/**
 * The steps build on each other: missing channels are made first, so that the list read afterwards
 * includes them, and then each channel's members are compared with the active people who work
 * there.
 */
async function bringInLine(at?: DateTime) {
  await leaveGroupsOfFormerStores();
  const working = await joined({ UserStore, Department, User }, (db) =>
    db
      .selectFrom('UserStore')
      .innerJoin('Department', 'Department.Id', 'UserStore.DepartmentId')
      .innerJoin('User', 'User.Id', 'UserStore.UserId')
      .where('User.Is_Active', '=', true),
  );
  // One row per department of a store: three people at store 1, department 4 share the key '1 4'.
  // The space keeps 1 and 12 apart from 11 and 2.
  const perDepartment = new Map(working.map((row) => [`${row.UserStore.StoreId} ${row.Department.Id}`, row]));
  for (const { UserStore: place, Department: department } of perDepartment.values())
    await makeChannel(place.StoreId, place.DepartmentId, department.Name);

  const guests = await ChannelGuest.rows();
  const channels = await Conversation.rows((q) =>
    q.where('ConversationTypeId', '=', ConversationType.channel),
  );
  // Also visits channels where nobody works any more; their list of people is empty, so whoever is
  // still in them is removed.
  for (const channel of channels) {
    const departments = guests.filter((guest) => guest.ConversationId === channel.Id);
    // ChannelGuest lets further departments of the same store into a channel, besides its own.
    const ids = [channel.DepartmentId, ...departments.map((guest) => guest.DepartmentId)];
    const people = working
      .map((row) => row.UserStore)
      .filter((place) => place.StoreId === channel.StoreId && ids.includes(place.DepartmentId));
    // Someone with places in both the channel's own department and a guest department turns up
    // twice; the Set makes that one.
    await updateMembers(channel, [...new Set(people.map((place) => place.UserId))], at);
  }
}

// Wrapped, so that nothing the caller passes can be taken for `at`.
whenPersonChanges(() => updateChannels());

/**
 * Makes the channel without members; updateMembers fills it. One that exists is left as it is,
 * including its name.
 */
const makeChannel = (StoreId: number, DepartmentId: number, department: string) =>
  transaction(async (within) => {
    const known = await Conversation.count(
      (q) => q.where('StoreId', '=', StoreId).where('DepartmentId', '=', DepartmentId),
      within,
    );
    if (known) return;
    const [ConversationTypeId, Name] = [ConversationType.channel, `Kanaal ${department}`];
    await Conversation.create(Conversation.rec({ StoreId, DepartmentId, ConversationTypeId, Name }), within);
  });

/**
 * Present 1, 2, 3 and wanted 2, 3, 4 gives added 4 and removed 1. Both changes carry the same
 * moment.
 */
async function updateMembers(channel: Conversation, userIds: number[], at?: DateTime) {
  const { added, removed } = await transaction(async (within) => {
    const changedOn = at ?? moment();
    const present = (await membersNow(channel.Id, within)).map((member) => member.UserId);
    const added = userIds.filter((id) => !present.includes(id));
    const removed = present.filter((id) => !userIds.includes(id));
    // Without a difference nothing is written, so running this again is harmless to the members'
    // phones.
    if (added.length + removed.length) {
      await addMembers(channel.Id, added, changedOn, within);
      await removeMembers(channel.Id, removed, changedOn, within);
      // unlike a group, it leaves their lists with them
      for (const UserId of removed)
        await Member.update({ IsListed: false }, { ConversationId: channel.Id, UserId }, within);
      await membersChanged(channel.Id, within, changedOn);
    }
    return { added, removed };
  });
  // Told after the transaction, so nobody hears of a change that was rolled back.
  tell(added, 'groupUserAdded', channel);
  tell(removed, 'groupUserRemoved', channel, { third: ConversationType.channel });
}
