// Keeps the open conversation current. Pushes and syncs have written the tables already: the screen and its blocks
// only read again.
import { onBeforeUnmount, reactive, ref } from 'vue';
import { onChanged } from '#app/chat/Chatting_MCS/arrivals';
import type { ChatCommands } from '#app/chat/Chatting_MCW/messages/WB_Chat';
import type { NotificationStrRec } from '#app/libraries/DOvuri_Lib/records';
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { identifierOf } from '#app/libraries/DOvuri_Lib/texts';
import { logError } from '#app/platform';
import { SyncUtil_EvaluateSyncUnit } from '#app/sync/Velaro_MSync/markers';
import { SyncUnit } from '#app/sync/Velaro_MSync/staticLists';
import { Screen_SyncConversationMessages } from './messageSync';

const { newMessage, newOwnMessage, messageDelete, attachmentStored } = PushNotificationType;
const { groupUpdated, groupUserAdded, groupUserRemoved } = PushNotificationType;

interface Screen {
  LocalConversationId: number;
  IsSyncing: boolean;
  /** Reads the conversation's own row again. */
  readRow(): Promise<void>;
}

/**
 * Translates pushes, syncs and the screen's own actions into commands for the message list and
 * changed values in updates.
 */
export function useUpdates({ LocalConversationId, IsSyncing, readRow }: Screen) {
  const Chat = ref<ChatCommands>();
  const updates = reactive({
    IsSyncing,
    PushNotificationTypeId: 0,
    ScrollToElementId: '',
    Refresh_ConversationDetails: 0,
  });
  let WasFileSelectorClosed = false;
  let wasReady = false;

  // Until the list has set the Chat ref, these four commands do nothing.
  const Block_NewMessage = () => Chat.value?.handler_Screen_NewMessagesToShow();
  const Block_UpdateMessage = (id: string) => Chat.value?.handler_Screen_UpdateMessage(id);
  const Screen_SynchronizeMessages = () => Chat.value?.handler_OnSyncComplete();
  const refreshReadMarks = () => Chat.value?.handler_Screen_RefreshReadingReadEvents();

  /** The list hears by itself of messages that have come. */
  async function syncThisConversation() {
    await Screen_SyncConversationMessages(LocalConversationId);
    await readRow();
  }
  async function Handler_ChatOnReadyFired() {
    // The flag is set before the sync is awaited, so a second ready event during that sync is
    // ignored too.
    if (wasReady) return;
    wasReady = true;
    await syncThisConversation();
  }

  async function applyChange(type: number, ConversationMessageId_Changed = '') {
    updates.PushNotificationTypeId = type;
    switch (type) {
      case newMessage:
        return Block_NewMessage();
      case newOwnMessage:
        // The list is told of the own message first, so showing it does not wait for the sync.
        await Block_NewMessage();
        return syncThisConversation();
      case messageDelete:
      case attachmentStored:
        updates.Refresh_ConversationDetails += 1;
        return Block_UpdateMessage(ConversationMessageId_Changed);
      case groupUpdated:
      case groupUserAdded:
      case groupUserRemoved:
        // The row and the list are both done before the counter goes up, so whatever reacts to it
        // finds the new row.
        await Promise.all([readRow(), Block_NewMessage()]);
        updates.Refresh_ConversationDetails += 1;
    }
  }
  async function Handler_MessageSentOrFirebase(
    type: number,
    ModuleTypeId: number,
    ConversationId: number,
    changed = '',
  ) {
    const isOurs = ModuleTypeId === ModuleType.chatting && ConversationId === LocalConversationId;
    // Read marks are refreshed for every event, including one of another module or conversation;
    // only the change itself is limited to this one.
    await Promise.all([isOurs && applyChange(type, changed), refreshReadMarks()]);
  }

  const failed = (error: unknown) => logError('useUpdates', error);
  // onChanged hands back what ends the subscription. Failures are logged here because this call
  // has no awaiting caller.
  onBeforeUnmount(onChanged((id) => id === LocalConversationId && applyChange(groupUpdated).catch(failed)));

  return {
    Chat,
    updates,
    syncThisConversation,
    Handler_ChatOnReadyFired,
    // For a chat push, Attribute1 holds the conversation id and Attribute2 the id of the changed
    // message.
    Handler_Firebase: ({ PushNotificationTypeId, ModuleId, Attribute1, Attribute2 }: NotificationStrRec) =>
      Handler_MessageSentOrFirebase(PushNotificationTypeId, ModuleId, identifierOf(Attribute1), Attribute2),
    Handler_MessageSent: () =>
      Handler_MessageSentOrFirebase(newOwnMessage, ModuleType.chatting, LocalConversationId),
    Handler_FileDeletedFromGallery: (id: string) => applyChange(messageDelete, id),
    Handler_MembersChanged() {
      updates.ScrollToElementId = '';
      return applyChange(newMessage);
    },
    Handler_FileSelectorClosed() {
      WasFileSelectorClosed = true;
    },
    Handler_OnSyncStart(unit: string) {
      // coming back from the file selector starts a sync that the user did not wait for
      if (WasFileSelectorClosed) WasFileSelectorClosed = false;
      else if (SyncUtil_EvaluateSyncUnit(unit, SyncUnit.chatMessages)) updates.IsSyncing = true;
    },
    async Handler_OnSyncComplete() {
      // The row is read before the syncing mark is dropped, so the screen does not look finished
      // with old data.
      await readRow();
      Object.assign(updates, { PushNotificationTypeId: 0, ScrollToElementId: '', IsSyncing: false });
      updates.Refresh_ConversationDetails += 1;
      await Promise.all([Screen_SynchronizeMessages(), refreshReadMarks()]);
    },
    Handler_OnSyncError() {
      updates.IsSyncing = false;
    },
  };
}
