// What the module itself and its message list ask of the server.
import { boolean, integer, longInteger, outcome, serverModule, text } from '#app/platform';

const action = serverModule('Chatting_MCW', 10);

/** A signed address of a file in one of the caller's conversations; "" for any other. */
export const AzureBlobStorage_GetImageAuthorizedURL = action(
  'AzureBlobStorage_GetImageAuthorizedURL',
  'q7DnXw2LkR0_vHs5TbYe9A',
  { URL: text },
  { AuthenticatedURL: text },
  { alsoAt: ['screenservices/Chatting_MCW/MainFlow/WB_Chat/ActionAzureBlobStorage_GetImageAuthorizedURL'] },
);

/** With `SingleLine` a point also stands for the end of a line. */
export const Regex_Replace = action(
  'Regex_Replace',
  'Zc4mJp8uS1-aKf6WxNd3Rg',
  { Text: text, Pattern: text, Replace: text, IgnoreCase: boolean, MultiLine: boolean, SingleLine: boolean },
  { Result: text },
);

/** The picture of a group, or the photo of the other one of two; "" without one. */
export const Wrapper_GetIConversationImageURL = action(
  'Wrapper_GetIConversationImageURL',
  'hB9tVe3yM6_oCq1ZrLu7Kw',
  { ConversationId: longInteger, ConversationTypeId: integer },
  { ...outcome, ImageURL: text },
);

const ofMessageList = { at: 'MainFlow/WB_Chat' };

export const ConversationUserLastAction_GetIsHealedByConvId = action(
  'ConversationUserLastAction_GetIsHealedByConvId',
  'Ue5sGk0xP2+jYw8NfDc4mQ',
  { ConversationId: longInteger },
  { IsHealed: boolean },
  ofMessageList,
);

/** A page that offers a file, or with `gGUID` the pictures that were sent together, to the phone's browser. */
export const Download_GetChatDownloadPreviewLink = action(
  'Download_GetChatDownloadPreviewLink',
  'n3WaRz7cF9_iLt2QvXh6Bg',
  {
    FileURL: text,
    FileName: text,
    MimeType: text,
    IsImage: boolean,
    BaseDeeplink: text,
    LocalConversationId: longInteger,
    gGUID: text,
  },
  { FilePreviewDownloadURL: text },
  ofMessageList,
);

/** Whether the user sees and shows read marks in conversations of two. */
export const GetPrivacySetting_1on1MessageStatus = action(
  'GetPrivacySetting_1on1MessageStatus',
  'y8KoTd1bH4-eMs0JpAw5Vg',
  {},
  { Server_ShowMessageStatus: boolean },
  { ...ofMessageList, kind: 'DataAction' },
);
