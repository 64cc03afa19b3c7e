import { staticList } from '#app/platform';

export { ActionSheetCaller } from './actionSheets';

/** How far a chat message has come, for the whole message and for each recipient's copy. */
export const MessageStatus = staticList({
  /** Its attachment is not confirmed yet. */
  processing: { Label: 'Wordt verwerkt' },
  sent: { Label: 'Verzonden' },
  read: { Label: 'Gelezen' },
  delete: { Label: 'Verwijderd' },
});

/** How far a background upload has come. */
export const TempBlobStatus = staticList({
  reserved: { Label: 'Aangekondigd' },
  received: { Label: 'Ontvangen' },
  processed: { Label: 'Verwerkt' },
  failed: { Label: 'Mislukt' },
});
