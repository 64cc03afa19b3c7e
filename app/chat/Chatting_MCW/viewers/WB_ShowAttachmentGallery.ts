import { attachmentButton } from './attachmentButton';

/** The file of a message as a square tile. */
export const WB_ShowAttachmentGallery = attachmentButton('WB_ShowAttachmentGallery', {
  picture: 'chat-tile',
  document: 'chat-tile chat-document-card',
});
