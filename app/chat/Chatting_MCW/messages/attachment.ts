import type { ChatRec } from '../records';

/** The inputs of the blocks that show a message's file. */
export const attachmentOf = ({ FileURL, LQFileURL, FileName, MimeType, Size, ...message }: ChatRec) => ({
  FileURL,
  LQFileURL,
  FileName,
  MimeType,
  Size,
  MessageTypeId: message.ConversationMessageTypeId,
});
