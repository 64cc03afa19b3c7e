// The documents of the demonstration. Lotte of the head office shares them; Sanne has marked two.
import { readFile } from 'node:fs/promises';
import { FileSharingOption } from '#app/documents/DocumentSharing_CS/staticLists';
import { demoStores, demoUsers } from '../users/demo';
import { pdfOf } from './demoPdf';
import { setFavourite } from './documents';
import { shareDocument } from './sharing';

const { lotte, sanne } = demoUsers;

/**
 * Each title becomes both the file's name and the heading. `pdfOf` does not wrap, so an entry must
 * fit on one line. It writes Latin-1: the "ë" of "tweeën" comes out well, a curly quote would not.
 */
const pdfs: Record<string, string[]> = {
  'Huisregels 2026': [
    'Fijn dat je bij VORA werkt. Zo houden we het samen prettig.',
    '',
    '1. Kom je later? Bel de winkel, dan weet je team het.',
    '2. Draag je naamkaartje, zodat klanten je kunnen aanspreken.',
    '3. Eigen aankopen rekent een collega met je af.',
    "4. Foto's van klanten maken we niet.",
  ],
  'Veilig tillen': [
    'Een kast tillen doe je met zijn tweeën. Altijd.',
    '',
    'Zet je voeten uit elkaar en buig je knieën, niet je rug.',
    'Houd de doos dicht tegen je aan en draai met je voeten.',
    'Meer dan 23 kilo? Pak de steekwagen of de heftafel.',
  ],
  'Openen en sluiten': [
    'Openen',
    '- Alarm uit, verlichting aan, ook in de woonkamers.',
    "- Kassa's tellen en de deuren van het slot.",
    '',
    'Sluiten',
    '- Loop alle woonkamers na en blaas de kaarsen uit.',
    "- Kassa's tellen, verlichting uit, alarm aan.",
  ],
  Retourformulier: [
    'Artikel: ........................................',
    'Bonnummer: ......................................',
    'Reden van de klant: .............................',
    '',
    'Doe het formulier bij het artikel en zet het in het magazijn.',
  ],
};
/**
 * The columns are lined up with spaces, which holds only in a typeface of fixed width.
 */
const cleaning = `Schoonmaakrooster

maandag     showroom stofzuigen
woensdag    spiegels en vitrines
vrijdag     planten water geven, kantine
zaterdag    ingang en kassa's
`;
/**
 * The ids in Id_List belong to the kind that the option names, here stores.
 */
const zeistOnly = {
  FileSharingOptionId: FileSharingOption.store,
  Id_List: [demoStores.zeist],
  Description_SharedWith: 'VORA Zeist Slotlaan',
};

/**
 * Found from this module's own place, so it does not matter where the server was started.
 */
const picture = (name: string) => readFile(new URL(`../demo/art/${name}.jpg`, import.meta.url));

/**
 * The demo users must exist first, as Lotte shares and Sanne marks. This makes eight documents:
 * four PDFs, the rota, two pictures and the key plan. A test counts them, so a document more or
 * less changes that number too.
 */
export async function makeDemoDocuments() {
  for (const [title, lines] of Object.entries(pdfs)) {
    const id = await shareDocument(lotte, `${title}.pdf`, pdfOf(title, lines));
    // The title is compared as text. Renaming the document above without changing it here would
    // cost Sanne a favourite.
    if (title === 'Openen en sluiten') await setFavourite(sanne, id, true);
  }
  const rota = await shareDocument(lotte, 'Schoonmaakrooster.txt', Buffer.from(cleaning));
  await setFavourite(sanne, rota, true);
  await shareDocument(lotte, 'Etalage voorjaar.jpg', await picture('demo-5'));
  await shareDocument(lotte, 'Gedekte tafel.jpg', await picture('demo-2'));
  const keys = pdfOf('Sleutelplan Zeist', ['Magazijn: haak 3', 'Vitrines: haak 7', 'Reserve: bij Peter']);
  // The one document here that names its audience: the others leave that argument out.
  await shareDocument(lotte, 'Sleutelplan Zeist.pdf', keys, zeistOnly);
}
