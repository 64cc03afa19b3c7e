// The ways back from the screens that belong to a conversation. They take the present screen's place in the history.
import { GetLocalConversationById } from '#app/chat/Chatting_MCS/queries';
import { useSource } from '#app/platform/blocks/blocks';
import { navigateTo, Transition } from '#app/platform/screens/navigation';

export const toConversation = (LocalConversationId: number, transition: number) =>
  navigateTo('/Velaro/ConversationDetail', { LocalConversationId }, { transition, replace: true });

export const toConversationList = (transition: number = Transition.none) =>
  navigateTo('/Velaro/ConversationList', {}, { transition, replace: true });

/** Whether the phone holds the conversation that an address names. Any other address leads to the list. */
export function useOwnConversation(id: number): () => boolean {
  const found = useSource(
    { isOwn: false },
    async () => ({ isOwn: Boolean(await GetLocalConversationById(id)) }),
    {
      after: (): unknown => found.data.isOwn || toConversationList(),
    },
  );
  return () => found.data.isOwn;
}
