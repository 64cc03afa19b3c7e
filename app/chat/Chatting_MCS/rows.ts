// Single rows of the chat tables, for whoever has a whole row at hand.
import type { Within } from '#app/platform/store/store';
import { outcomeOf } from './outcome';
import type { LocalConversationMessageRec, LocalConversationRec } from './records';
import { LocalConversation, LocalConversationMessage, LocalConversationUser } from './tables';

/**
 * Writes or removes one row by handing it to its table, inside the caller's transaction if
 * `within` is given.
 */
export const LocalConversation_CreateOrUpdate = (row: LocalConversationRec, within?: Within): Promise<void> =>
  LocalConversation.createOrUpdate(row, within);

/**
 * Unlike its neighbours this runs through `outcomeOf`, so a caller gets what that returns and not
 * the store's bare promise.
 */
export const LocalConversationMessage_CreateOrUpdate = (row: LocalConversationMessageRec, within?: Within) =>
  outcomeOf('LocalConversationMessage_CreateOrUpdate', {}, () =>
    LocalConversationMessage.createOrUpdate(row, within),
  );

export async function LocalConversationUser_Delete(Id: number, within?: Within): Promise<void> {
  // `Id` is the membership row's own key, not the member's `LocalUserId`.
  await LocalConversationUser.delete({ Id }, within);
}
