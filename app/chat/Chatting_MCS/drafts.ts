import type { LocalConversationDraftMessageRec } from './records';
import { LocalConversationDraftMessage } from './tables';

/** Keeps what stands in the compose bar of a conversation. */
export const LocalConversationDraft_CreateOrUpdate = (
  LocalConversationDraftRec: LocalConversationDraftMessageRec,
): Promise<void> => LocalConversationDraftMessage.createOrUpdate(LocalConversationDraftRec);

export async function LocalConversationDraft_Delete(LocalConversationDraftId: number): Promise<void> {
  await LocalConversationDraftMessage.delete({ Id: LocalConversationDraftId });
}
