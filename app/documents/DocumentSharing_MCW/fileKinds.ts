// What a file is, for people: by the end of its name.
import { Document_GetExtensionByFileName } from '#app/libraries/DOvuri_Lib/files';

interface FileKind {
  /** On the tile before the name; it also names the tile's colour. */
  short: string;
  name: string;
}
const word = { short: 'DOC', name: 'Word' };
const excel = { short: 'XLS', name: 'Excel' };
const powerPoint = { short: 'PPT', name: 'PowerPoint' };
const photo = { short: 'JPG', name: 'Foto' };
const kinds: Record<string, FileKind | undefined> = {
  pdf: { short: 'PDF', name: 'PDF' },
  doc: word,
  docx: word,
  xls: excel,
  xlsx: excel,
  ppt: powerPoint,
  pptx: powerPoint,
  jpg: photo,
  jpeg: photo,
  png: { short: 'PNG', name: 'Afbeelding' },
  txt: { short: 'TXT', name: 'Tekst' },
};
const unknown = { short: '…', name: 'Bestand' };

export const fileKind = (fileName: string): FileKind =>
  kinds[Document_GetExtensionByFileName(fileName).toLowerCase()] ?? unknown;
