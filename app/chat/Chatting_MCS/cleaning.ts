import { LastSynchronizationDateTime_CreateOrUpdate } from '#app/libraries/DOvuri_Lib/lastSynchronization';
import { type DateTime, nullDateTime } from '#app/platform';
import { queryOver, type Within } from '#app/platform/store/store';
import { forgetLoosePictures } from './pictures';
import {
  LocalConversation,
  LocalConversationMarker,
  LocalConversationMessage,
  LocalConversationMessageUser,
  LocalConversationPicture,
  LocalConversationUnsentFile,
  LocalConversationUser,
  LocalUser,
} from './tables';

/** Empties the phone's chat; drafts and files that were not sent stay for the same user's next sign-in. */
export async function CleanLocalStorage(): Promise<void> {
  await LocalConversationMarker.deleteAll();
  await LocalConversation.deleteAll();
  await LocalConversationMessage.deleteAll();
  await LocalConversationMessageUser.deleteAll();
  await LocalConversationPicture.deleteAll();
  await LocalConversationUser.deleteAll();
  await LocalUser.deleteAll();
  await LastSynchronizationDateTime_CreateOrUpdate(nullDateTime);
}

/** The messages of a conversation, all or those up to a moment, with their recipients. */
export async function removeMessages(ConversationId: number, within: Within, until: DateTime = '9999') {
  const db = queryOver({ LocalConversationMessageUser, LocalConversationMessage }, within);
  const ids = db
    .selectFrom('LocalConversationMessage')
    .select('Id')
    .where('ConversationId', '=', ConversationId)
    .where('CreatedOn', '<=', until);
  await db
    .deleteFrom('LocalConversationMessageUser')
    .where('LocalConversationMessageId', 'in', ids)
    .execute();
  await db.deleteFrom('LocalConversationMessage').where('Id', 'in', ids).execute();
  await forgetLoosePictures(within);
}

/** A conversation with its messages, their recipients and its members. */
export async function removeConversation(ConversationId: number, within: Within): Promise<void> {
  await removeMessages(ConversationId, within);
  await LocalConversationMarker.delete({ Id: ConversationId }, within);
  await LocalConversationUser.delete({ ConversationId }, within);
  await LocalConversationUnsentFile.delete({ ConversationId }, within);
  await LocalConversation.delete({ Id: ConversationId }, within);
}

/** Gives the conversations of an older version of the app, which knew no stores, to this one. */
export async function LocalConversation_FIX_UpdateStoreId(StoreId: number): Promise<void> {
  await LocalConversation.update({ StoreId }, { StoreId: 0 });
}
