import { forgetWriting } from '#app/chat/Chatting_MCS/drafts';
import { endAttachmentRuns } from '#app/chat/Chatting_MCW/attachments/batches';
import { forgetFeed } from '#app/feed/Feed_MCW/list/memory';

/** What a user saw and made, as far as it lies in memory. The store keeps what was not sent for the same user. */
export function forgetWork(): void {
  endAttachmentRuns();
  forgetWriting();
  forgetFeed();
}
