import { staticList } from '#app/platform';

export const MessageType = staticList({
  text: { Label: 'Tekst', IsUserManaged: true },
  image: { Label: 'Foto', IsUserManaged: true },
  document: { Label: 'Document', IsUserManaged: true },
  video: { Label: 'Video', IsUserManaged: true },
  /** The server's own line about a conversation, such as who was added. */
  automatic: { Label: 'Automatisch bericht', IsUserManaged: false },
});

const unnamed = { Prefix: '', KovaName: '' };
export const ConversationType = staticList({
  oneOnOne: { Label: 'Gesprek', ...unnamed },
  group: { Label: 'Groep', ...unnamed },
  /** Everybody of a department; it follows the department by itself. */
  channel: { Label: 'Kanaal', ...unnamed },
});

/** The steps of starting a conversation. */
export const ConversationStartViewType = staticList({
  startConversation: { Label: 'Nieuw gesprek' },
  selectGroupMembers: { Label: 'Selecteer deelnemers' },
  selectGroupName: { Label: 'Nieuwe groep' },
});

// declared without members: nothing names any
export const MediaType = staticList({});
export const CleanUpType = staticList({});
