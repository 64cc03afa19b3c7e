import { staticList } from '#app/platform';

/** The items of the bottom bar, in their order. */
export const MenuItem = staticList({
  feed: { Label: 'Nieuws' },
  conversations: { Label: 'Chat' },
  planning: { Label: 'Planning' },
  documents: { Label: 'Documenten' },
  settings: { Label: 'Instellingen' },
});
