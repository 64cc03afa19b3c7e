import { LastSynchronizationDateTime_CreateOrUpdate } from '#app/libraries/DOvuri_Lib/lastSynchronization';
import { nullDateTime } from '#app/platform';
import { queryOver, type Within } from '#app/platform/store/store';
import {
  LocalConversation,
  LocalConversationMessage,
  LocalConversationMessageUser,
  LocalConversationUser,
  LocalUser,
} from './tables';

/** Empties the phone's chat; drafts stay for the next sign-in. */
export async function CleanLocalStorage(): Promise<void> {
  await LocalConversation.deleteAll();
  await LocalConversationMessage.deleteAll();
  await LocalConversationMessageUser.deleteAll();
  await LocalConversationUser.deleteAll();
  await LocalUser.deleteAll();
  await LastSynchronizationDateTime_CreateOrUpdate(nullDateTime);
}

/** A conversation with its messages, their recipients and its members. */
export async function removeConversation(ConversationId: number, within: Within): Promise<void> {
  await queryOver({ LocalConversationMessageUser, LocalConversationMessage }, within)
    .deleteFrom('LocalConversationMessageUser')
    .where('LocalConversationMessageId', 'in', (eb) =>
      eb.selectFrom('LocalConversationMessage').select('Id').where('ConversationId', '=', ConversationId),
    )
    .execute();
  await LocalConversationMessage.delete({ ConversationId }, within);
  await LocalConversationUser.delete({ ConversationId }, within);
  await LocalConversation.delete({ Id: ConversationId }, within);
}

/** Gives the conversations of an older version of the app, which knew no stores, to this one. */
export async function LocalConversation_FIX_UpdateStoreId(StoreId: number): Promise<void> {
  await LocalConversation.update({ StoreId }, { StoreId: 0 });
}
