// Every action sheet of the app: its texts and options in order. A feature adds its sheets here, at the end.
// The app copies them to the local table at each start; `WB_ActionSheet` shows one by its identifier.
import { staticList } from '#app/platform';

interface Sheet {
  Title: string;
  Subtitle?: string;
  /** Button 1, 2, … in this order. */
  options: string[];
  /** Comes after the options and takes the next number. */
  DestructiveButton?: string;
  CancelButton?: string;
}

const sheet = ({
  Title,
  Subtitle = '',
  options,
  DestructiveButton = '',
  CancelButton = 'Annuleren',
}: Sheet) => {
  const labels = JSON.stringify(options.map((Label) => ({ Label })));
  return {
    Title,
    Subtitle,
    DestructiveButton,
    CancelButton,
    iOSButtonLabels: labels,
    AndroidButtonLabels: labels,
  };
};

export const ActionSheetCaller = staticList({
  videoOptions: sheet({ Title: 'Video toevoegen', options: ['Video opnemen', 'Video kiezen'] }),
  avatarOptions: sheet({
    Title: 'Profielfoto',
    options: ['Foto maken', 'Foto kiezen'],
    DestructiveButton: 'Foto verwijderen',
  }),
  postUploadPictureOptions: sheet({ Title: 'Afbeelding toevoegen', options: ['Foto maken', 'Foto kiezen'] }),
  postEditOptionsWithDraft: sheet({
    Title: 'Bericht sluiten',
    options: ['Opslaan als concept'],
    DestructiveButton: 'Concept verwijderen',
  }),
  postEditOptionsWithoutDraft: sheet({
    Title: 'Bericht sluiten',
    options: ['Sluiten zonder opslaan', 'Opslaan'],
  }),
});
