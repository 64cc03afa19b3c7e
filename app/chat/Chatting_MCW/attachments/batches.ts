// Files that were sent off together and are not all with the server. They outlive their step and, kept in the phone's
// store, also the app. Nothing sends them again by itself: the user does.
import { reactive, shallowReactive } from 'vue';
import { type DateTime, logError, nullDateTime } from '#app/platform';
import { holdFile } from '#app/platform/phone/files';
import { type Transfer, transfers } from '#app/platform/phone/transfer';
import { queryOver } from '#app/platform/store/store';
import { inTurn } from '#app/platform/turns';
import { arrivedAmong } from '../../Chatting_MCS/queries';
import { LocalConversationUnsentFile } from '../../Chatting_MCS/tables';
import { FileStructureRec } from '../records';

/** With how far it has come, so that a second try sends nothing twice. */
export interface Attachment extends FileStructureRec {
  /** Its row in the phone's store. */
  Id?: string;
  GUID?: string;
  NamedOn?: DateTime;
  /** In bytes, for one that is lost; 0 when an older version of the app kept it. */
  Size?: number;
  GroupImageGUID?: string;
  /** What was typed in the compose bar, and leaves it when this file takes it along. */
  Draft?: string;
  Progress?: Pick<Transfer, 'sent' | 'total'>;
  IsSent?: boolean;
}
export interface Batch {
  ConversationId: number;
  files: Attachment[];
  isRunning: boolean;
}
export const newBatch = (ConversationId: number, files: Attachment[] = []): Batch =>
  reactive({ ConversationId, files, isRunning: false });

const batches = shallowReactive(new Set<Batch>());
export const batchesIn = (ConversationId: number): Batch[] =>
  [...batches].filter((batch) => batch.ConversationId === ConversationId);

/** As large as a photo gets: while more is written, everything else that the app reads and writes has to wait. */
const largestKept = 2_500_000;

/** Too large to be kept, and the app has ended since: only the user still has it. */
export const isLost = ({ FileContent }: Attachment): boolean => FileContent.size === 0;

/** The same file, lost before it was chosen again. A video gets another name each time, a changed document another size. */
export const lostBefore = (
  ConversationId: number,
  { FileName, FileContent }: Attachment,
): Batch | undefined =>
  batchesIn(ConversationId).find(
    ({ files: [file] }) => isLost(file) && (file.Size === FileContent.size || file.FileName === FileName),
  );

/** A phone whose store is full can still send. */
const ifPossible = (write: Promise<unknown>) => write.catch((error) => logError('unsent files', error));

/** From now on neither the step nor the app is needed for the user to find the files again. */
export async function keepBatch(batch: Batch): Promise<void> {
  batches.add(batch);
  for (const file of batch.files) file.Id ??= crypto.randomUUID();
  for (const [Place, file] of batch.files.entries()) {
    if (file.IsSent) continue;
    await ifPossible(keepFile(batch, file, Place));
    const lost = lostBefore(batch.ConversationId, file);
    if (lost) await forgetFile(lost.files[0].Id, lost);
  }
}

async function keepFile({ ConversationId }: Batch, file: Attachment, Place: number): Promise<void> {
  const { Id = '', GUID = '', NamedOn = nullDateTime, GroupImageGUID = '', FileContent } = file;
  const kept = FileContent.size <= largestKept ? FileContent : new Blob();
  const Content = new Uint8Array(await kept.arrayBuffer());
  const { FileName, MimeType, Message } = file;
  await LocalConversationUnsentFile.createOrUpdate({
    ...{ Id, ConversationId, Place, GroupImageGUID, GUID, NamedOn },
    ...{ FileName, MimeType, Message, Content, Size: FileContent.size },
  });
}

export async function nameFile(file: Attachment, GUID: string, NamedOn: DateTime): Promise<void> {
  Object.assign(file, { GUID, NamedOn });
  await ifPossible(LocalConversationUnsentFile.update({ GUID, NamedOn }, { Id: file.Id }));
}

/** It is with the server, or the user has taken it out. */
export async function forgetFile(Id = '', batch?: Batch): Promise<void> {
  for (const file of batch?.files ?? []) if (file.Id === Id) file.IsSent = true;
  if (batch?.files.every((file) => file.IsSent)) batches.delete(batch);
  await ifPossible(LocalConversationUnsentFile.delete({ Id }));
}

/** After the app's start, and after a sync: that may have brought the message of a file whose answer got lost. */
export const lookForUnsent = (ConversationId: number): Promise<void> =>
  inTurn('unsent files', async () => {
    const kept = await queryOver({ LocalConversationUnsentFile })
      .selectFrom('LocalConversationUnsentFile')
      .where('ConversationId', '=', ConversationId)
      .orderBy('Place')
      .select(['Id', 'GUID'])
      .execute();
    if (kept.length === 0) return;
    const arrived = await arrivedAmong(kept.map((row) => row.GUID));
    for (const { Id, GUID } of kept) {
      const batch = batchesIn(ConversationId).find(({ files }) => files.some((file) => file.Id === Id));
      if (arrived.has(GUID)) await forgetFile(Id, batch);
      else if (!batch) await restore(Id);
    }
  });

/** The app ended while it was under way. */
async function restore(Id: string): Promise<void> {
  const row = await LocalConversationUnsentFile.first((q) => q.where('Id', '=', Id));
  if (!row) return;
  const { GUID, NamedOn, Message, FileName, MimeType, ConversationId, Size } = row;
  const FileContent = new Blob([row.Content as Uint8Array<ArrayBuffer>], { type: MimeType });
  const { uri: Uri } = holdFile(FileContent, FileName);
  const picked = FileStructureRec({ Uri, FileName, MimeType, Message, FileContent });
  // one that is lost holds up no others
  const GroupImageGUID = isLost(picked) ? '' : row.GroupImageGUID;
  const file = { ...picked, Id, GUID, NamedOn, GroupImageGUID, Size };
  const group =
    GroupImageGUID &&
    batchesIn(ConversationId).find((batch) => batch.files[0].GroupImageGUID === GroupImageGUID);
  if (group) group.files.push(file);
  else batches.add(newBatch(ConversationId, [file]));
}

/** For a logout: what has not been sent stays unsent. */
export function endAttachmentRuns(): void {
  for (const transfer of transfers) transfer.abort();
  batches.clear();
}
