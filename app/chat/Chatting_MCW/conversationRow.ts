import { useSource } from '#app/platform/blocks/blocks';
import { GetLocalConversationById } from '../Chatting_MCS/queries';
import { LocalConversationRec } from '../Chatting_MCS/records';

/** One stored conversation; a record of defaults when the phone does not hold it. */
export const useConversationRow = (id: () => number, after?: () => unknown) =>
  useSource(
    LocalConversationRec(),
    async () => (await GetLocalConversationById(id())) ?? LocalConversationRec(),
    { after },
  );
