import { staticList } from '#app/platform';

/** The tabs of the planning's lists. Their identifiers stand in addresses: add at the end. */
export const ScreenViewType = staticList({
  inbox: { Label: 'Inbox' },
  available: { Label: 'Beschikbaar' },
  notAvailable: { Label: 'Niet beschikbaar' },
  relevant: { Label: 'Lopend' },
  toHandle: { Label: 'Te behandelen' },
  alreadyHandled: { Label: 'Behandeld' },
  requested: { Label: 'Aangevraagd' },
  archive: { Label: 'Archief' },
});
