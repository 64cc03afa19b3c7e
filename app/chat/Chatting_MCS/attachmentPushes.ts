// What became of a file that was sent from here.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { transaction } from '#app/platform/store/store';
import { storeRecipients } from './messageAnswers';
import { ConversationMessageException, outcomeOf } from './outcome';
import { GetLocalConversationById, GetLocalConversationMessageById } from './queries';
import { LocalConversationMessage_CreateOrUpdate } from './rows';
import { ConversationMessageUser_GetAllByMessageId } from './serverActions';

interface Stored {
  LocalConversationMessageId: string;
  FileURL: string;
  LQFileURL: string;
}

/**
 * Works in two transactions with the server's answer between them, so that none stays open while
 * the network is awaited. The first settles the message itself, the second adds its recipients.
 */
export const ProcessNotification_MsgWithAttachSentSuccess = (stored: Stored) =>
  outcomeOf('ProcessNotification_MsgWithAttachSentSuccess', { StoreId: 0 }, async (outputs) => {
    const { LocalConversationMessageId, FileURL, LQFileURL } = stored;
    const conversation = await transaction(async (within) => {
      const message = await GetLocalConversationMessageById(LocalConversationMessageId, within);
      if (!message) return undefined;
      // A deleted message gets neither a new status nor the file's addresses, but its conversation
      // is still looked up below.
      if (message.MessageStatusId !== MessageStatus.delete) {
        // a sync may already know that it has been read
        const MessageStatusId = Math.max(message.MessageStatusId, MessageStatus.sent);
        // The higher status number wins, so a late push cannot take a message back to an earlier
        // status. Everything but the status and the two addresses stays as just read in this
        // transaction.
        const settled = { ...message, MessageStatusId, FileURL, LQFileURL };
        mustBeAccepted(
          await LocalConversationMessage_CreateOrUpdate(settled, within),
          ConversationMessageException,
        );
      }
      return GetLocalConversationById(message.ConversationId, within);
    });
    if (!conversation) return; // the message comes with its file in one answer
    outputs.StoreId = conversation.StoreId;
    const { LocalConversationMessageUserList } = await ConversationMessageUser_GetAllByMessageId({
      ConversationMessageId: LocalConversationMessageId,
    });
    // The message is read anew because it may have been deleted or removed while the server was
    // answering. Recipients are stored only if it is still here and not deleted.
    await transaction(async (within) => {
      const message = await GetLocalConversationMessageById(LocalConversationMessageId, within);
      if (message && message.MessageStatusId !== MessageStatus.delete)
        await storeRecipients(LocalConversationMessageUserList, within);
    });
  });

/** The message stays as it is: the screens warn of one that is under way for too long. */
export const ProcessNotification_MsgWithAttachSentError = (LocalConversationMessageId: string) =>
  outcomeOf('ProcessNotification_MsgWithAttachSentError', { StoreId: 0 }, async (outputs) => {
    // Only reads, to find the store that the outcome belongs to.
    const message = await GetLocalConversationMessageById(LocalConversationMessageId);
    const conversation = message && (await GetLocalConversationById(message.ConversationId));
    // Stays 0 when the message or its conversation is not on this phone.
    outputs.StoreId = conversation?.StoreId ?? 0;
  });
