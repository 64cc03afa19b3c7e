import { boolean, longInteger, serverModule, text } from '#app/platform';

const action = serverModule('Velaro', 30);
const ofConversation = { at: 'ConversationFlow/ConversationDetail', kind: 'DataAction' } as const;

/** How the other one of two can be reached; the phone number only when they show it. */
export const GetUserStatus = action(
  'GetUserStatus',
  'p2LcVs7nQ4_dXe9RkGt1Hw',
  { LocalConversationId: longInteger },
  { IsOnline: boolean, OutOfOffice_Text: text, PhoneNumber: text },
  ofConversation,
);

/** Whether the store of the conversation lets its staff send videos. */
export const GetIsVideoSharingEnabled = action(
  'GetIsVideoSharingEnabled',
  'Jd6wBm0yT3+uNa8FzCq5Ug',
  { LocalConversationId: longInteger },
  { IsVideoSharingEnabled: boolean },
  ofConversation,
);
