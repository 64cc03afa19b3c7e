import { partlyHere } from '#app/chat/Chatting_MCS/pieces';
import { SyncLocalConversationMessages_ByConversationId } from '#app/chat/Chatting_MCS/sync';
import { nullDateTime } from '#app/platform';
import { isOnline } from '#app/platform/phone/network';
import { startChatSync } from '../background/sync';
import { CONST_ApplicationName, CONST_DesktopApplicationName } from '../constants';

/** Brings what the phone lacks of one conversation; what is left, or has failed, the chat's sync brings behind it. */
export async function Screen_SyncConversationMessages(ConversationId: number): Promise<void> {
  if (!isOnline()) return;
  const isDone = await SyncLocalConversationMessages_ByConversationId({
    ConversationId,
    DetermineLastSynchronizationDateTime: true,
    LastSynchronizationDateTime: nullDateTime,
    ApplicationId: CONST_ApplicationName(),
    DesktopApplicationId: CONST_DesktopApplicationName(),
  });
  if (!isDone || (await partlyHere()).length > 0) startChatSync();
}
