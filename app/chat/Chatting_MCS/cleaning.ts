import { LastSynchronizationDateTime_CreateOrUpdate } from '#app/libraries/DOvuri_Lib/lastSynchronization';
import { nullDateTime } from '#app/platform';
import { forgetAnswers } from './answers';
import {
  LocalConversation,
  LocalConversationMessage,
  LocalConversationMessageUser,
  LocalConversationUser,
  LocalUser,
} from './tables';

/** Empties the phone's chat; drafts stay for the next sign-in. */
export async function CleanLocalStorage(): Promise<void> {
  forgetAnswers();
  await LocalConversation.deleteAll();
  await LocalConversationMessage.deleteAll();
  await LocalConversationMessageUser.deleteAll();
  await LocalConversationUser.deleteAll();
  await LocalUser.deleteAll();
  await LastSynchronizationDateTime_CreateOrUpdate(nullDateTime);
}

/** Gives the conversations of an older version of the app, which knew no stores, to this one. */
export async function LocalConversation_FIX_UpdateStoreId(StoreId: number): Promise<void> {
  await LocalConversation.update({ StoreId }, { StoreId: 0 });
}
