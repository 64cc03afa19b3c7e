// The ways back from the screens that belong to a conversation. They take the present screen's place in the history.
import { useConversationRow } from '#app/chat/Chatting_MCW/conversationRow';
import { navigateTo, Transition } from '#app/platform/screens/navigation';

export const toConversation = (LocalConversationId: number, transition: number) =>
  navigateTo(
    '/Velaro/ConversationDetail',
    { LocalConversationId, IsReturning: true },
    { transition, replace: true },
  );

export const toConversationList = (transition: number = Transition.none) =>
  navigateTo('/Velaro/ConversationList', {}, { transition, replace: true });

/** The store of the conversation that an address names, 0 until it is known. One that the phone lacks leads to the list. */
export function useOwnConversation(id: number): () => number {
  const found = useConversationRow(
    () => id,
    (): unknown => found.data.Id || toConversationList(),
  );
  return () => found.data.StoreId;
}
