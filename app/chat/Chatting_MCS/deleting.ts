import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { transaction } from '#app/platform/store/store';
import { storeAnswer } from './answers';
import { accept, ConversationMessageException, outcomeOf } from './outcome';
import { GetLocalConversationMessageById } from './queries';
import { LocalConversationMessage_CreateOrUpdate } from './rows';
import { ConversationMessageWrappers_Delete } from './serverActions';
import { CONST_GetRemoveMesage } from './texts';

interface Deletion {
  LocalConversationMessageId: string;
  LocalConversationId: number;
  ApplicationId: string;
  DesktopApplicationId: string;
}

/** Deletes a message for everybody. Its place in the conversation stays, with a text that says so. */
export const LocalConversationMessageWrapper_Delete = ({
  LocalConversationMessageId: ConversationMessageId,
  LocalConversationId: ConversationId,
  ...applications
}: Deletion) =>
  outcomeOf('LocalConversationMessageWrapper_Delete', {}, async () => {
    const { AnsweredOn, LocalConversation } = accept(
      await ConversationMessageWrappers_Delete({ ConversationMessageId, ConversationId, ...applications }),
      ConversationMessageException,
    );
    await transaction(async (within) => {
      const message = await GetLocalConversationMessageById(ConversationMessageId, within);
      if (!message) return;
      const emptied = { Message: CONST_GetRemoveMesage(), FileURL: '', LQFileURL: '' };
      accept(
        await LocalConversationMessage_CreateOrUpdate(
          { ...message, ...emptied, MessageStatusId: MessageStatus.delete },
          within,
        ),
        ConversationMessageException,
      );
    });
    // the server's row says so too when it was the last message
    await storeAnswer({ AnsweredOn, conversations: [LocalConversation] });
  });
