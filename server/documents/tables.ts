// What the server keeps of the shared documents. `FileGUID` names the stored file too.
import { FileEditStrRec, FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import { longInteger, record, reference, text } from '#app/platform';
import { table } from '../core/database';

const { Id_List: _, ...description } = FileEditStrRec.fields;
const { FileTypeId, Description_SharedWith } = FileStrRec.fields;

export const Document = table(
  'Document',
  record('Document', { ...description, FileTypeId, Description_SharedWith }),
  { key: ['FileGUID'] },
);
export type Document = ReturnType<typeof Document.rec>;

/** The stores, channels and roles that a document is shared with; one for everyone has none. */
export const DocumentAudience = table(
  'DocumentAudience',
  record('DocumentAudience', { FileGUID: text, FileSharingOptionId: reference, EntityId: longInteger }),
  { key: ['FileSharingOptionId', 'EntityId', 'FileGUID'] },
);

export const FavouriteDocument = table(
  'FavouriteDocument',
  record('FavouriteDocument', { UserId: reference, FileGUID: text }),
  { key: ['UserId', 'FileGUID'] },
);
