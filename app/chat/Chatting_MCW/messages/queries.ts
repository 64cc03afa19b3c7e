// What the message list reads from the phone's tables.
import { identifierOf } from '#app/libraries/DOvuri_Lib/texts';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId, type DateTime, dateOf } from '#app/platform';
import { refersTo } from '#app/platform/store/sql/tables';
import { queryOver } from '#app/platform/store/store';
import { LocalConversationMessageRec, type LocalConversationSentTextRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { LocalConversationMessage, LocalConversationMessageUser } from '../../Chatting_MCS/tables';
import type { ChatRec } from '../records';

export const chatRecOf = (row: LocalConversationMessageRec): ChatRec => ({
  ConversationMessageId: row.Id,
  ConversationMessageCreatedBy: row.CreatedBy,
  ConversationMessageCreatedOn: row.CreatedOn,
  LocalConversationMessageMessageStatusId: row.MessageStatusId,
  Message: row.Message,
  ConversationMessageCreatedOnDate: dateOf(row.CreatedOn),
  CreatedByUserDisplayName: row.CreatedByUserDisplayName,
  ConversationMessageTypeId: row.MessageTypeId,
  FileURL: row.FileURL,
  LQFileURL: row.LQFileURL,
  FileName: row.FileName,
  MimeType: row.MimeType,
  Size: row.Size,
  ReplyMsgGuid: row.ReplyMsgGUID,
  ReplyMsgDescription: row.ReplyMsgDescription,
  ReplyMsgFileURL: row.ReplyMsgFileURL,
  ReplyMsgUser: row.ReplyMsgUser,
  ReplyMsgMessageTypeId: identifierOf(row.ReplyMsgMessageType),
  ReplyMsgFilename: row.ReplyMsgFilename,
  GroupImageGUID: row.GroupImageGUID,
});

/** A text on its way as the message that it will be. */
export const chatRecOfText = (text: LocalConversationSentTextRec): ChatRec =>
  chatRecOf(
    LocalConversationMessageRec({
      ...text,
      Id: text.GUID,
      CreatedBy: currentUserId(),
      MessageTypeId: MessageType.text,
      MessageStatusId: MessageStatus.processing,
    }),
  );

const inConversation = (ConversationId: number) => refersTo('ConversationId', ConversationId);

/** Newest first; with `below`, those that come before that message. */
export const GetLocalConversationMessagesByConversationId = (
  ConversationId: number,
  MaxRecords: number,
  below?: ChatRec,
) =>
  LocalConversationMessage.rows((q) => {
    const newest = q
      .where(inConversation(ConversationId))
      .orderBy('CreatedOn', 'desc')
      .orderBy('Id', 'desc')
      .limit(MaxRecords);
    if (!below) return newest;
    return newest.where((eb) =>
      eb(
        eb.refTuple('CreatedOn', 'Id'),
        '<',
        eb.tuple(below.ConversationMessageCreatedOn, below.ConversationMessageId),
      ),
    );
  });

/**
 * What comes before a picture, down to the first of those that were sent together with it. One that failed may have
 * been sent again days later, with much in between.
 */
export const GetRestOfGroup = (last: LocalConversationMessageRec, MaxRecords: number) =>
  LocalConversationMessage.rows((q) =>
    q
      .where(inConversation(last.ConversationId))
      .where((eb) => eb(eb.refTuple('CreatedOn', 'Id'), '<', eb.tuple(last.CreatedOn, last.Id)))
      .where('CreatedOn', '>=', (eb) =>
        eb
          .selectFrom('LocalConversationMessage as first')
          .where('first.GroupImageGUID', '=', last.GroupImageGUID)
          .select(({ fn }) => fn.min('first.CreatedOn').as('CreatedOn')),
      )
      .orderBy('CreatedOn', 'desc')
      .orderBy('Id', 'desc')
      .limit(MaxRecords),
  );

/** From that moment on, so that a second message of the same moment is among them. */
export const GetNewerMessages = (ConversationId: number, since: DateTime) =>
  LocalConversationMessage.rows((q) =>
    q.where(inConversation(ConversationId)).where('CreatedOn', '>=', since),
  );

export const messagesAmong = async (ids: string[]) =>
  ids.length === 0 ? [] : LocalConversationMessage.rows((q) => q.where('Id', 'in', ids));

/** How many there are from a moment on. */
export const GetLocalConversationMessagesByConversationIdTotal = (ConversationId: number, since: DateTime) =>
  LocalConversationMessage.count((q) =>
    q.where(inConversation(ConversationId)).where('CreatedOn', '>=', since),
  );

export const GetUnreadMessages = (ConversationId: number): Promise<number> =>
  LocalConversationMessage.count((q) =>
    q
      .where(inConversation(ConversationId))
      .where('MessageStatusId', '=', MessageStatus.sent)
      .where('CreatedBy', '<>', currentUserId())
      .where('MessageTypeId', '<>', MessageType.automatic),
  );

/** Those of these messages that are read: by their own status, or by every one of their recipients. */
export async function readAmong(ids: string[]): Promise<string[]> {
  if (ids.length === 0) return [];
  const rows = await queryOver({ LocalConversationMessage, LocalConversationMessageUser })
    .selectFrom('LocalConversationMessage as m')
    .leftJoin('LocalConversationMessageUser as r', 'r.LocalConversationMessageId', 'm.Id')
    .where('m.Id', 'in', ids)
    .groupBy('m.Id')
    .having((eb) =>
      eb.or([
        eb('m.MessageStatusId', '=', MessageStatus.read),
        eb(eb.fn.min('r.MessageStatusId'), '=', MessageStatus.read),
      ]),
    )
    .select('m.Id')
    .execute();
  return rows.map((row) => row.Id);
}

/** Pictures that are neither deleted nor still waited for. */
const present = [MessageStatus.sent, MessageStatus.read];

/** Those that were sent together, in their order; a limit of 0 means all. */
export const GetLocalConversationMessagesByGroupImageGUID = (GroupImageGUID: string, limit = 0) =>
  LocalConversationMessage.rows((q) =>
    q
      .where('GroupImageGUID', '=', GroupImageGUID)
      .where('MessageStatusId', 'in', present)
      .orderBy('CreatedOn')
      .limit(limit || -1),
  );

/** How many of them are left. */
export const GetTotalMsgByGroupImageGuid = (GroupImageGUID: string): Promise<number> =>
  LocalConversationMessage.count((q) =>
    q.where('GroupImageGUID', '=', GroupImageGUID).where('MessageStatusId', 'in', present),
  );
