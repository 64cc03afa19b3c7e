import { currentUserId } from '#app/platform';
import { useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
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
