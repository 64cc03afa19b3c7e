import { onBeforeUnmount } from 'vue';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId } from '#app/platform';
import { useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { onArrival } from '../../Chatting_MCS/arrivals';
import { GetLocalConversationMessageById } from '../../Chatting_MCS/queries';
import { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import type { FileShowStructRec } from '../records';

export const fileShownBy = (message: LocalConversationMessageRec): FileShowStructRec => ({
  FileURL: message.FileURL,
  FileURLLQ: message.LQFileURL,
  MIME: message.MimeType,
  FileName: message.FileName,
  MessageStatusId: message.MessageStatusId,
  Size: Math.trunc(message.Size),
  ConversationMessageTypeId: message.MessageTypeId,
});

/** Only its sender deletes a file, and the server must hear of it. */
export const mayDeleteNow = ({ CreatedBy }: LocalConversationMessageRec): boolean =>
  CreatedBy === currentUserId() && isOnline();

/** One stored message; a record of defaults when the phone has none of that name. */
export const useMessage = (id: () => string, after?: () => unknown) =>
  useSource(
    LocalConversationMessageRec(),
    async () => (await GetLocalConversationMessageById(id())) ?? LocalConversationMessageRec(),
    { after },
  );

/** Somebody else has deleted the file that is open: their deletion counts for who is looking at it too. */
export function whenTakenBack(id: () => string, close: () => unknown): void {
  const isTakenBack = ({ Id, CreatedBy, MessageStatusId }: LocalConversationMessageRec) =>
    Id === id() && MessageStatusId === MessageStatus.delete && CreatedBy !== currentUserId();
  onBeforeUnmount(onArrival((messages) => messages.some(isTakenBack) && close()));
}
