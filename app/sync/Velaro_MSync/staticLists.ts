import { staticList } from '#app/platform';

/** What the offline-sync engine runs; it knows a unit by its identifier as text. */
export const SyncUnit = staticList({
  chatMessages: { Label: 'Chatberichten', Description: 'Gesprekken en hun berichten' },
  allData: { Label: 'Alle gegevens', Description: 'Gebruiker, winkels, instellingen, chat en tellers' },
});

/** Kinds of data that are synced from where the last time ended. */
export const SyncSource = staticList({
  generalConfigurations: {},
  chatMessages: {},
  chatMeta: {},
  chatConversationHeaders: {},
});
