// Whom a document is shared with: everyone, or the people of some stores, channels or roles.
import { parse } from 'node:path';
import type { ExpressionBuilder } from 'kysely';
import type { FileEditStrRec } from '#app/documents/DocumentSharing_CS/records';
import { FileSharingOption, FileType } from '#app/documents/DocumentSharing_CS/staticLists';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { nullDateTime } from '#app/platform';
import { Member } from '../chat/tables';
import { queryOver, transaction } from '../core/database';
import { mayRead, storeFile } from '../core/files';
import { acceptedFiles } from '../libraries/uploads';
import { User_Role, UserStore } from '../users/tables';
import { Document, DocumentAudience } from './tables';

const { everyone, store, channel, role } = FileSharingOption;

/** A condition: the visible documents that are shared with this user. */
function isSharedWith(userId: number) {
  const db = queryOver({ DocumentAudience, UserStore, Member, User_Role });
  const stores = db.selectFrom('UserStore').where('UserId', '=', userId).select('StoreId');
  const channels = db
    .selectFrom('ConversationUser')
    .where('UserId', '=', userId)
    .where('LeftOn', '=', nullDateTime)
    .select('ConversationId');
  const roles = db.selectFrom('User_Role').where('User_Id', '=', userId).select('Role_Id');
  const sharedBy = (option: number, ids: typeof stores | typeof channels | typeof roles) =>
    db
      .selectFrom('DocumentAudience')
      .where('FileSharingOptionId', '=', option)
      .where('EntityId', 'in', ids)
      .select('FileGUID');
  return (eb: ExpressionBuilder<{ Document: Document }, 'Document'>) =>
    eb.and([
      eb('IsVisible', '=', true),
      eb.or([
        eb('FileSharingOptionId', '=', everyone),
        eb('FileGUID', 'in', sharedBy(store, stores)),
        eb('FileGUID', 'in', sharedBy(channel, channels)),
        eb('FileGUID', 'in', sharedBy(role, roles)),
      ]),
    ]);
}

/** Everything that is shared with a user, by name. */
export const documentsFor = async (userId: number): Promise<Document[]> =>
  (await Document.rows((q) => q.where(isSharedWith(userId)))).sort(
    byName(({ FileName_Display }) => FileName_Display),
  );

/** One of those; undefined when it is gone or was never shared with the user. */
export const documentFor = (userId: number, FileGUID: string): Promise<Document | undefined> =>
  Document.first((q) => q.where('FileGUID', '=', FileGUID).where(isSharedWith(userId)));

mayRead('document', async (file, { userId }) => !!(await documentFor(userId, file.Id)));

/** Whom the sharer chose, also in words. */
type Audience = Pick<FileEditStrRec, 'FileSharingOptionId' | 'Id_List'> &
  Pick<Document, 'Description_SharedWith'>;
const withEveryone: Audience = {
  FileSharingOptionId: everyone,
  Id_List: [],
  Description_SharedWith: 'Iedereen',
};

/** Stores a file and shares it; answers its identifier. People see its name without the extension. */
export async function shareDocument(
  userId: number,
  fileName: string,
  content: Uint8Array,
  { Id_List, ...audience }: Audience = withEveryone,
): Promise<string> {
  const accepted = [...(await acceptedFiles()), { types: ['text/plain'], maxSize: 1_000_000 }];
  const file = await storeFile([content], { Name: fileName, Kind: 'document', UserId: userId }, accepted);
  const FileGUID = file.Id;
  const { name, ext } = parse(file.Name);
  await transaction(async (within) => {
    await Document.create(
      {
        FileGUID,
        FileName_Display: name,
        FileName_Original: file.Name,
        Extension: ext.slice(1),
        MimeType: file.MimeType,
        FileSize: file.Size,
        IsVisible: true,
        FileTypeId: FileType.sharedFile,
        ...audience,
      },
      within,
    );
    const { FileSharingOptionId } = audience;
    const rows = Id_List.map((EntityId) => ({ FileGUID, FileSharingOptionId, EntityId }));
    await DocumentAudience.createOrUpdateAll(rows, within);
  });
  return FileGUID;
}
