import { currentUserId } from '#app/platform';
import { useSource } from '#app/platform/blocks/blocks';
import { joined } from '#app/platform/store/store';
import { GetLocalConversationById } from '../../Chatting_MCS/queries';
import { LocalConversationRec } from '../../Chatting_MCS/records';
import { LocalConversationUser, LocalUser } from '../../Chatting_MCS/tables';

/** Of members and of recipients. */
export const mostPeople = 250;

/** One stored conversation; a record of defaults when the phone does not hold it. */
export const useConversation = (id: () => number, after?: () => unknown) =>
  useSource(
    LocalConversationRec(),
    async () => (await GetLocalConversationById(id())) ?? LocalConversationRec(),
    { after },
  );

export const membersOf = (ConversationId: number) =>
  joined({ LocalConversationUser, LocalUser }, (db) =>
    db
      .selectFrom('LocalConversationUser')
      .leftJoin('LocalUser', 'LocalUser.Id', 'LocalConversationUser.LocalUserId')
      .where('LocalConversationUser.ConversationId', '=', ConversationId)
      .orderBy('LocalUser.Name')
      .limit(mostPeople),
  );

export const isAdminOf = async (ConversationId: number): Promise<boolean> =>
  (await LocalConversationUser.count((q) =>
    q.where((eb) => eb.and({ ConversationId, LocalUserId: currentUserId(), IsAdmin: true })),
  )) > 0;
