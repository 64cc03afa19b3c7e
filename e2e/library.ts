// The document library, as its roads and measures need it.
import type { Page } from 'playwright-core';
import { FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import { FileType } from '#app/documents/DocumentSharing_CS/staticLists';
import { GetFiles, Wrapper_SetFavourite } from '#app/documents/DocumentSharing_MCW/serverActions';
import { comeIn } from './people';
import { openTab } from './screen';

/** Signs Sanne in and opens the documents. */
export async function openLibrary(page: Page): Promise<void> {
  await comeIn(page, 'Sanne');
  await openTab(page, 'Documenten');
  await page.getByText('Gedeelde documenten').waitFor();
}

const subjects = [
  'Huisregels',
  'Lampen',
  'Etalage',
  'Kassa',
  'Schoonmaak',
  'Vloerkleden',
  'Retour',
  'Servies',
];

/** From now on the server shares so many documents: "Lampen 2", one in a hundred a favourite. */
export async function shareMany(page: Page, count: number): Promise<void> {
  const Files = Array.from({ length: count }, (_, i) =>
    FileStrRec({
      FileGUID: String(i + 1),
      FileName_Display: `${subjects[i % subjects.length]} ${i + 1}`,
      FileURL: `files/${i + 1}.pdf`,
      FileSize: 1000 * (i + 1),
      IsFavourite: i % 100 === 0,
      FileTypeId: FileType.sharedFile,
    }),
  );
  const outputs = GetFiles.outputs.write({ Files, FavoriteFiles: Files.filter((file) => file.IsFavourite) });
  await page.route(`**/${GetFiles.endpoint}`, (route) => route.fulfill({ json: { outputs } }));
  await page.route(`**/${Wrapper_SetFavourite.endpoint}`, (route) =>
    route.fulfill({ json: { outputs: {} } }),
  );
}
