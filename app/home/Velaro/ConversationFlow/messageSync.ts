import { SyncLocalConversationMessages_ByConversationId } from '#app/chat/Chatting_MCS/sync';
import { nullDateTime } from '#app/platform';
import { isOnline } from '#app/platform/phone/network';
import { CONST_ApplicationName, CONST_DesktopApplicationName } from '../constants';

/** Brings what the phone lacks of one conversation. A failure is only logged: the next sync makes up for it. */
export async function Screen_SyncConversationMessages(ConversationId: number): Promise<void> {
  if (!isOnline()) return;
  await SyncLocalConversationMessages_ByConversationId({
    ConversationId,
    DetermineLastSynchronizationDateTime: true,
    LastSynchronizationDateTime: nullDateTime,
    ApplicationId: CONST_ApplicationName(),
    DesktopApplicationId: CONST_DesktopApplicationName(),
  });
}
