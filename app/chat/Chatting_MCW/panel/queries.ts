import { currentUserId } from '#app/platform';
import { joined } from '#app/platform/store/store';
import { LocalConversationUser, LocalUser } from '../../Chatting_MCS/tables';

/** Of members and of recipients. */
export const mostPeople = 250;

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
