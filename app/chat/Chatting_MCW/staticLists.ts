import { staticList } from '#app/platform';

/** What the information panel of a conversation shows. */
export const Conversation_ScreenView = staticList({
  conversation_ViewDetails: {},
  conversation_EditDetails: {},
  conversation_ListFiles: {},
  conversation_ViewFile: {},
  conversation_Search: {},
});
