/*
 * Reads from the local store who is in a conversation and whether the current user is an admin
 * there.
 */
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { currentUserId } from '#app/platform';
import { joined } from '#app/platform/store/store';
import { LocalConversationUser, LocalUser } from '../../Chatting_MCS/tables';

/** Of members and of recipients. */
export const mostPeople = 250;

export async function membersOf(ConversationId: number) {
  const rows = await joined({ LocalConversationUser, LocalUser }, (db) =>
    db
      .selectFrom('LocalConversationUser')
      .leftJoin('LocalUser', 'LocalUser.Id', 'LocalConversationUser.LocalUserId')
      .where('LocalConversationUser.ConversationId', '=', ConversationId)
      .orderBy('LocalUser.Name')
      .limit(mostPeople),
  );
  // The store's order decides who falls within the limit; this second sort sets the order that
  // callers get.
  return rows.sort(byName(({ LocalUser: { Name } }) => Name));
}

/**
 * Also false when the user has no member row at all.
 */
export const isAdminOf = async (ConversationId: number): Promise<boolean> =>
  (await LocalConversationUser.count((q) =>
    q.where((eb) => eb.and({ ConversationId, LocalUserId: currentUserId(), IsAdmin: true })),
  )) > 0;
