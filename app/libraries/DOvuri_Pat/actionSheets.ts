// Every action sheet of the app: its texts and options in order. A feature adds its sheets here, at the end.
// The app copies them to the local table at each start; `WB_ActionSheet` shows one by its identifier.
import { staticList } from '#app/platform';

/**
 * What a sheet is written with. A button is known to its caller by number alone, so the order of
 * `options` is part of the meaning: 2 deletes the draft in `postEditOptionsWithDraft`, but saves
 * in `postEditOptionsWithoutDraft`. An option put in before others shifts every number after it,
 * that of the destructive button included.
 */
interface Sheet {
  Title: string;
  Subtitle?: string;
  /** Button 1, 2, … in this order. */
  options: string[];
  /** Comes after the options and takes the next number. */
  DestructiveButton?: string;
  /**
   * The text of the button that closes the sheet without a choice. No sheet below sets it, so each
   * gets the default "Annuleren".
   */
  CancelButton?: string;
}

/**
 * Turns a sheet into a record in which every field is filled: a part that was left out becomes "",
 * never undefined. With two options, as in `avatarOptions`, the destructive button is number 3;
 * with none, as in `chatLeave`, it is number 1.
 */
const sheet = ({
  Title,
  Subtitle = '',
  options,
  DestructiveButton = '',
  CancelButton = 'Annuleren',
}: Sheet) => {
  // The record holds the labels as JSON text, such as [{"Label":"Foto maken"},{"Label":"Foto
  // kiezen"}], and "[]" when there are no options. iOS and Android get the same string, so a
  // button number means the same on both.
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

/**
 * Labels that several chat sheets share, so that one action reads the same everywhere. Names and
 * texts are matched by position: move one only together with the other, or a button gets the label
 * of another action.
 */
const [reply, info, download, downloadAll] = [
  'Beantwoorden',
  'Berichtinfo',
  'Downloaden',
  'Alles downloaden',
];
/**
 * `chatAttachment` puts "Video" behind these as button 4 and `chatAttachmentNoVideo` takes them as
 * they are, so 1 to 3 mean the same in both. Something added here would move "Video" to another
 * number.
 */
const attachments = ['Foto maken', "Foto's kiezen", 'Document kiezen'];

/**
 * A key gives the number that a block takes as its `ActionSheetCallerId`, and `rows` holds the
 * records for the local table. Variants of one sheet need not number alike: "Downloaden" is button
 * 2 in `chatOwnFile`, but 1 in `chatOwnFileAfterLeaving`, where "Beantwoorden" is gone. Whoever
 * switches between variants must read the answer by the variant that was shown.
 */
export const ActionSheetCaller = staticList({
  videoOptions: sheet({ Title: 'Video toevoegen', options: ['Video opnemen', 'Video kiezen'] }),
  avatarOptions: sheet({
    Title: 'Profielfoto',
    options: ['Foto maken', 'Foto kiezen'],
    DestructiveButton: 'Foto verwijderen',
  }),
  profilePhotoOptions: sheet({ Title: 'Profielfoto', options: ['Foto maken', 'Foto kiezen'] }),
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
  postOptions: sheet({ Title: 'Bericht', options: ['Wijzigen'], DestructiveButton: 'Verwijderen' }),
  postPlaceOptions: sheet({ Title: 'Bericht', options: ['Bekijken en plaatsen'] }),
  postCommentOptions: sheet({ Title: 'Reactie', options: [], DestructiveButton: 'Verwijderen' }),
  chatOwnText: sheet({ Title: 'Bericht', options: [reply, info], DestructiveButton: 'Verwijderen' }),
  chatOwnFile: sheet({
    Title: 'Bericht',
    options: [reply, download, info],
    DestructiveButton: 'Verwijderen',
  }),
  chatOwnImageGroup: sheet({
    Title: "Foto's",
    options: [reply, downloadAll, info],
    DestructiveButton: 'Alles verwijderen',
  }),
  chatText: sheet({ Title: 'Bericht', options: [reply] }),
  chatFile: sheet({ Title: 'Bericht', options: [reply, download] }),
  chatImageGroup: sheet({ Title: "Foto's", options: [reply, downloadAll] }),
  chatGalleryOwn: sheet({ Title: 'Bestand', options: [download, info], DestructiveButton: 'Verwijderen' }),
  chatGalleryOther: sheet({ Title: 'Bestand', options: [download] }),
  chatAttachment: sheet({ Title: 'Bijlage toevoegen', options: [...attachments, 'Video'] }),
  chatAttachmentNoVideo: sheet({ Title: 'Bijlage toevoegen', options: attachments }),
  chatLeave: sheet({
    Title: 'Groep verlaten?',
    Subtitle: 'Je krijgt geen nieuwe berichten meer uit deze groep.',
    options: [],
    DestructiveButton: 'Groep verlaten',
  }),
  chatDeleteConversation: sheet({
    Title: 'Gesprek verwijderen?',
    Subtitle: 'De berichten verdwijnen alleen bij jou.',
    options: [],
    DestructiveButton: 'Gesprek verwijderen',
  }),
  chatDeleteFile: sheet({
    Title: 'Bestand verwijderen?',
    Subtitle: 'Het verdwijnt voor iedereen in dit gesprek.',
    options: [],
    DestructiveButton: 'Bestand verwijderen',
  }),
  withdrawLeaveRequest: sheet({
    Title: 'Verlofaanvraag intrekken?',
    Subtitle: 'Je leidinggevende behandelt je aanvraag dan niet meer.',
    options: [],
    DestructiveButton: 'Intrekken',
  }),
  withdrawAvailability: sheet({
    Title: 'Extra beschikbaarheid intrekken?',
    Subtitle: 'De winkel rekent dan niet meer op je voor dit moment.',
    options: [],
    DestructiveButton: 'Intrekken',
  }),
  withdrawShiftRequest: sheet({
    Title: 'Verzoek intrekken?',
    Subtitle: 'Je werkt de dienst dan zelf. Je collega’s krijgen bericht.',
    options: [],
    DestructiveButton: 'Intrekken',
  }),
  sendToColleagues: sheet({
    Title: 'Verzoek versturen?',
    Subtitle: 'De gekozen collega’s krijgen een melding.',
    options: ['Versturen'],
  }),
  managerApprove: sheet({
    Title: 'Overname goedkeuren?',
    Subtitle: 'De gekozen collega neemt de dienst over.',
    options: ['Goedkeuren'],
  }),
  managerReject: sheet({
    Title: 'Overname afwijzen?',
    Subtitle: 'De dienst blijft dan bij de aanvrager.',
    options: [],
    DestructiveButton: 'Afwijzen',
  }),
  rejectTakeOver: sheet({
    Title: 'Ben je niet beschikbaar?',
    Subtitle: 'Je collega krijgt bericht dat je deze dienst niet overneemt.',
    options: [],
    DestructiveButton: 'Niet beschikbaar',
  }),
  chatGroupPicture: sheet({
    Title: 'Groepsfoto',
    options: ['Foto maken', 'Foto kiezen'],
    DestructiveButton: 'Foto verwijderen',
  }),
  chatOwnTextAfterLeaving: sheet({ Title: 'Bericht', options: [info] }),
  chatOwnFileAfterLeaving: sheet({ Title: 'Bericht', options: [download, info] }),
  chatOwnImageGroupAfterLeaving: sheet({ Title: "Foto's", options: [downloadAll, info] }),
  chatOwnTextUnanswerable: sheet({ Title: 'Bericht', options: [info], DestructiveButton: 'Verwijderen' }),
  chatOwnImageGroupUnanswerable: sheet({
    Title: "Foto's",
    options: [downloadAll, info],
    DestructiveButton: 'Alles verwijderen',
  }),
  chatImageGroupUnanswerable: sheet({ Title: "Foto's", options: [downloadAll] }),
  postEditOptionsNewWithoutDraft: sheet({
    Title: 'Bericht sluiten',
    options: ['Sluiten zonder plaatsen', 'Plaatsen'],
  }),
});
