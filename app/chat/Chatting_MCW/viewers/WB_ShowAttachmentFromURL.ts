import { attachmentButton } from './attachmentButton';

/** The file in a message. A picture has its height before it has loaded, so that the conversation stands still. */
export const WB_ShowAttachmentFromURL = attachmentButton('WB_ShowAttachmentFromURL', {
  picture: 'chat-picture',
  document: 'chat-document',
});
