// What the attachment step starts from.
import type { ChosenFileRec } from '#app/libraries/DOvuri_Pat/records';
import { readFile } from '#app/platform/phone/files';
import { FileStructureRec } from '../records';
import { flawOf } from './checks';

/** The picked files with their content, and a line for the user about each that is left out. */
export async function loadFiles(picked: (ChosenFileRec & { content?: Blob })[]) {
  const files: FileStructureRec[] = [];
  const flaws: string[] = [];
  for (const { Uri, Name: FileName, MimeType, content } of picked) {
    const FileContent = (await readFile(Uri)).value?.content ?? content;
    const file = FileStructureRec({ Uri, FileName, MimeType, FileContent });
    const flaw = FileContent ? await flawOf(file) : `“${FileName}” staat niet meer op dit toestel.`;
    if (flaw) flaws.push(flaw);
    else files.push(file);
  }
  return { files, flaws: flaws.join('\n') };
}
