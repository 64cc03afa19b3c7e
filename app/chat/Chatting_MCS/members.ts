// Who belongs to one conversation, asked from the server.
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { storeAnswer } from './answers';
import { ConversationException } from './outcome';
import { ProcessNotification_GroupChannelUpdated } from './serverActions';
import { LocalConversationUser } from './tables';

/** Fetches a conversation with its members; answers its store. */
export async function updateGroup(LocalConversationId: number): Promise<number> {
  const answer = await ProcessNotification_GroupChannelUpdated({
    LocalConversationId,
    ConversationMessageId_UsersAdded: '',
    ConversationMessageId_UsersRemoved: '',
  });
  await storeAnswer(mustBeAccepted(answer, ConversationException));
  return answer.LocalConversation.StoreId;
}

/** A conversation that came with a message or with the headers has no members here yet. */
export async function fetchMissingMembers(ConversationId: number): Promise<void> {
  if (await LocalConversationUser.first((q) => q.where('ConversationId', '=', ConversationId))) return;
  await updateGroup(ConversationId);
}
