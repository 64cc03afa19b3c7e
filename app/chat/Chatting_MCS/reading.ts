// Read marks. They stand on the phone at once; the server learns of them now or with the next sync.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId } from '#app/platform';
import { queryOver, transaction } from '#app/platform/store/store';
import { storeAnswer } from './answers';
import { ConversationMessageException, outcomeOf } from './outcome';
import { messagesToTell } from './queries';
import { ConversationMessageWrapper_MarkAsRead } from './serverActions';
import { LocalConversation, LocalConversationMessage } from './tables';

/**
 * Marks a conversation's messages as read, on the phone and, when online, at the server too. Both
 * ways go through `markHere`, which sets `IsSynced` to false on what it marks; offline, that flag
 * is what a later sync can find the messages by. Online, the ids come from `messagesToTell`, and
 * the server's answer goes to `storeAnswer`.
 */
interface Applications {
  ApplicationId: string;
  DesktopApplicationId: string;
}

export const LocalConversationMessageWrapper_MarkAsRead = ({
  IsOnline,
  ...conversation
}: Applications & { LocalConversationId: number; IsOnline: boolean }) =>
  IsOnline
    ? LocalConversationMessage_ReadOnlinePrivate(conversation)
    : LocalConversationMessage_ReadOfflinePrivate(conversation.LocalConversationId);

export const LocalConversationMessage_ReadOnlinePrivate = ({
  LocalConversationId: ConversationId,
  ...applications
}: Applications & { LocalConversationId: number }) =>
  outcomeOf('LocalConversationMessage_ReadOnlinePrivate', {}, async () => {
    async function tellServer() {
      // The ids are read once, and the same list goes into the request and to `storeAnswer`: a
      // message that arrives during the call is not in it.
      const told = await messagesToTell(ConversationId);
      const wish = { ConversationId, ...applications, ReadMessageIds: told };
      const answer = await ConversationMessageWrapper_MarkAsRead(wish);
      await storeAnswer(mustBeAccepted(answer, ConversationMessageException), { told });
    }
    // side by side: whoever wrote them waits for the mark
    await Promise.all([tellServer(), markHere(ConversationId)]);
  });

export const LocalConversationMessage_ReadOfflinePrivate = (LocalConversationId: number) =>
  outcomeOf('LocalConversationMessage_ReadOfflinePrivate', {}, () => markHere(LocalConversationId));

/** What others wrote is read, and nothing counts as unread any more. */
const markHere = (ConversationId: number): Promise<void> =>
  transaction(async (within) => {
    // Messages that are read already do not match, so their `IsSynced` keeps its value and a mark
    // that the server knows is not reopened.
    await queryOver({ LocalConversationMessage }, within)
      .updateTable('LocalConversationMessage')
      .set({ MessageStatusId: MessageStatus.read, IsSynced: false })
      .where('ConversationId', '=', ConversationId)
      .where('MessageStatusId', '=', MessageStatus.sent)
      .where('CreatedBy', '<>', currentUserId())
      .execute();
    // Passing `within` puts this in the same transaction, so that marks and count change together
    // or not at all. The count becomes 0 even when no message matched.
    await LocalConversation.update({ NumberOfUnreadMessages: 0 }, { Id: ConversationId }, within);
  });
