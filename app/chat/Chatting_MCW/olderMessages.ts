import { onBeforeUnmount, ref } from 'vue';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { isNullDateTime, logError } from '#app/platform';
import { isOnline } from '#app/platform/phone/network';
import { onArrival, onSynced } from '../Chatting_MCS/arrivals';
import { gaplessFrom } from '../Chatting_MCS/pieces';

/**
 * For what is read from all messages of a conversation: a long past comes by and by, and each time `refresh` runs, as
 * when one is deleted. Answers whether more is on its way, so that nothing found does not mean nothing there.
 */
export function useOlderMessages(ConversationId: number, refresh: () => Promise<unknown>): () => boolean {
  const isPartlyHere = ref(false);
  async function look() {
    isPartlyHere.value = !isNullDateTime(await gaplessFrom(ConversationId));
  }
  const Handler_Synced = () => Promise.all([look(), refresh()]);
  const failed = (error: unknown) => logError('useOlderMessages', error);
  look().catch(failed);
  onBeforeUnmount(onSynced((id) => id === ConversationId && Handler_Synced().catch(failed)));
  onBeforeUnmount(
    onArrival(
      (messages) =>
        messages.some(
          (one) => one.ConversationId === ConversationId && one.MessageStatusId === MessageStatus.delete,
        ) && refresh().catch(failed),
    ),
  );
  return () => isPartlyHere.value && isOnline();
}
