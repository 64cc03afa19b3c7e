import { boolean, serverModule, text } from '#app/platform';

const action = serverModule('Chatting_MCW', 10);

/** Addresses that open a message's file and its small copy for some minutes. */
export const GetFileURLAzureAuth = action(
  'GetFileURLAzureAuth',
  'Tq4vNc0WmE7_sLb2HyXk8A',
  { FileURL: text, LQFileURL: text },
  { ImageURLLQ: text, ImageURL: text, IsURLBroken: boolean },
  {
    at: 'WBFlowFile/WB_ShowAttachmentFromURL',
    kind: 'DataAction',
    alsoAt: ['screenservices/Chatting_MCW/WBFlowFile/WB_ShowAttachmentGallery/DataActionGetFileURLAzureAuth'],
  },
);
