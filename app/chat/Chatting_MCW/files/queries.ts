// The files of a conversation are its pictures and documents: those that have come and were not deleted.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import type { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { LocalConversationMessage } from '../../Chatting_MCS/tables';

type Messages = Parameters<NonNullable<Parameters<typeof LocalConversationMessage.rows>[0]>>[0];

const filesOf = (ConversationId: number, messages: Messages) =>
  messages
    .where('ConversationId', '=', ConversationId)
    .where('MessageTypeId', 'in', [MessageType.image, MessageType.document])
    .where('MessageStatusId', 'in', [MessageStatus.sent, MessageStatus.read]);
const newest = (count: number, files: Messages) =>
  files.orderBy('CreatedOn', 'desc').orderBy('Id', 'desc').limit(count);

export const CONST_SetMaxRecordsForFileListGalery = (): number => 18;

export const GetLocalConversationFilesCount = (ConversationId: number): Promise<number> =>
  LocalConversationMessage.count((q) => filesOf(ConversationId, q));

export const GetLocalConversationFiles = (ConversationId: number, MaxRecords: number) =>
  LocalConversationMessage.rows((q) => newest(MaxRecords, filesOf(ConversationId, q)));

/** Goes on after a file and not after a number of them: one may have been deleted meanwhile. */
export const GetMoreLocalConversationFiles = (last: LocalConversationMessageRec, MaxRecords: number) =>
  LocalConversationMessage.rows((q) =>
    newest(MaxRecords, filesOf(last.ConversationId, q))
      .where('CreatedOn', '<=', last.CreatedOn)
      .where((eb) => eb.or([eb('CreatedOn', '<', last.CreatedOn), eb('Id', '<', last.Id)])),
  );
