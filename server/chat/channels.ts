// Every department of a store has a channel. Who works in the department is in it; nobody joins or leaves by hand.
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { joined, transaction } from '../core/database';
import { Department, User, UserStore } from '../users/tables';
import { addMembers, removeMembers } from './groups';
import { membersNow, tellLater } from './members';
import { moment } from './moments';
import { tell } from './pushes';
import { Conversation, Member } from './tables';

interface Place {
  StoreId: number;
  DepartmentId: number;
  name: string;
  userIds: number[];
}

/** Call it when people have come, gone or changed departments. */
export async function updateChannels(at?: DateTime) {
  const places = new Map<string, Place>();
  const working = await joined({ UserStore, Department, User }, (db) =>
    db
      .selectFrom('UserStore')
      .innerJoin('Department', 'Department.Id', 'UserStore.DepartmentId')
      .innerJoin('User', 'User.Id', 'UserStore.UserId')
      .where('User.Is_Active', '=', true),
  );
  for (const { UserStore: place, Department: department } of working) {
    const { StoreId, DepartmentId, UserId } = place;
    const key = `${StoreId}-${DepartmentId}`;
    const known = places.get(key) ?? { StoreId, DepartmentId, name: department.Name, userIds: [] };
    known.userIds.push(UserId);
    places.set(key, known);
  }
  const channels = await Conversation.rows((q) =>
    q.where('ConversationTypeId', '=', ConversationType.channel),
  );
  for (const { StoreId, DepartmentId } of channels) {
    const key = `${StoreId}-${DepartmentId}`;
    if (!places.has(key)) places.set(key, { StoreId, DepartmentId, name: '', userIds: [] });
  }
  for (const place of places.values()) await updateChannel(place, at);
}

async function updateChannel({ StoreId, DepartmentId, name, userIds }: Place, at?: DateTime) {
  const { channel, added, removed } = await transaction(async (within) => {
    const changedOn = at ?? moment();
    const ConversationTypeId = ConversationType.channel;
    let channel = await Conversation.first(
      (q) => q.where('StoreId', '=', StoreId).where('DepartmentId', '=', DepartmentId),
      within,
    );
    if (!channel) {
      const Name = `Kanaal ${name}`;
      channel = Conversation.rec({ StoreId, DepartmentId, ConversationTypeId, Name });
      channel.Id = await Conversation.create(channel, within);
    }
    const present = (await membersNow(channel.Id, within)).map((member) => member.UserId);
    const added = userIds.filter((id) => !present.includes(id));
    const removed = present.filter((id) => !userIds.includes(id));
    if (added.length + removed.length) {
      await addMembers(channel.Id, added, changedOn, within);
      await removeMembers(channel.Id, removed, changedOn, within);
      for (const UserId of removed)
        await Member.update({ IsListed: false }, { ConversationId: channel.Id, UserId }, within);
      await Conversation.update({ MembersChangedOn: changedOn }, { Id: channel.Id }, within);
      await tellLater(channel.Id, changedOn, {}, within);
    }
    return { channel, added, removed };
  });
  tell(added, 'groupUserAdded', channel);
  tell(removed, 'groupUserRemoved', channel, { third: ConversationType.channel });
}
