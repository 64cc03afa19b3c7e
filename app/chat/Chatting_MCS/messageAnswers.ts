// Messages and their recipients only go forward, so the order in which answers about them come does not matter.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { queryOver, type Within } from '#app/platform/store/store';
import { inParts, writeChanged } from './changedRows';
import { forgetLoosePictures } from './pictures';
import type { LocalConversationMessageRec, LocalConversationMessageUserRec } from './records';
import { MessageType } from './staticLists';
import { LocalConversationMessage, LocalConversationMessageUser } from './tables';
import { CONST_GetRemoveMesage } from './texts';

const { processing, delete: deleted } = MessageStatus;

export async function storeMessages(
  messages: LocalConversationMessageRec[],
  recipients: LocalConversationMessageUserRec[],
  within: Within,
) {
  const standing = await writeChanged(LocalConversationMessage, messages, within, mergeMessage);
  const idsOf = (isDeleted: boolean) =>
    standing.filter((row) => (row.MessageStatusId === deleted) === isDeleted).map((row) => row.Id);
  for (const ids of inParts(idsOf(true))) await removeTraces(ids, within);
  const present = new Set(idsOf(false));
  await storeRecipients(
    recipients.filter((row) => present.has(row.LocalConversationMessageId)),
    within,
  );
}

/** A deleted message has no recipients and no picture, and its words no longer stand in the answers to it. */
async function removeTraces(ids: string[], within: Within) {
  const db = queryOver({ LocalConversationMessage, LocalConversationMessageUser }, within);
  const quote = {
    ReplyMsgDescription: CONST_GetRemoveMesage(),
    ReplyMsgFileURL: '',
    ReplyMsgMessageType: String(MessageType.text),
    ReplyMsgFilename: '',
  };
  await db
    .deleteFrom('LocalConversationMessageUser')
    .where('LocalConversationMessageId', 'in', ids)
    .execute();
  await db
    .updateTable('LocalConversationMessage')
    .set(quote)
    .where('ReplyMsgGUID', 'in', ids)
    .where('ReplyMsgDescription', '<>', quote.ReplyMsgDescription)
    .execute();
  await forgetLoosePictures(within);
}

/** Who has read a message once has read it. */
export const storeRecipients = (rows: LocalConversationMessageUserRec[], within: Within) =>
  writeChanged(LocalConversationMessageUser, rows, within, (row, old) =>
    row.MessageStatusId < old.MessageStatusId ? old : row,
  );

/** Processing, sent, read, deleted. */
function mergeMessage(row: LocalConversationMessageRec, old: LocalConversationMessageRec) {
  const isBehind = row.MessageStatusId < old.MessageStatusId;
  // its text, or its file, is out of date too
  if (isBehind && (old.MessageStatusId === deleted || row.MessageStatusId === processing)) return old;
  const MessageStatusId = Math.max(row.MessageStatusId, old.MessageStatusId);
  const hasOlderQuote = row.ReplyMsgGUID !== '' && stageOfQuote(row) < stageOfQuote(old);
  return { ...row, ...(hasOlderQuote && quoteIn(old)), MessageStatusId, IsSynced: old.IsSynced };
}

/** What is quoted goes forward too: its file comes, and then it may be deleted. */
const stageOfQuote = ({ ReplyMsgDescription, ReplyMsgFileURL }: LocalConversationMessageRec): number =>
  ReplyMsgDescription === CONST_GetRemoveMesage() ? 2 : Number(ReplyMsgFileURL !== '');

const quoteIn = (message: LocalConversationMessageRec) => {
  const { ReplyMsgDescription, ReplyMsgFileURL, ReplyMsgMessageType, ReplyMsgFilename } = message;
  return { ReplyMsgDescription, ReplyMsgFileURL, ReplyMsgMessageType, ReplyMsgFilename };
};
