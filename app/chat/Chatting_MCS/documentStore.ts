// Result shapes of the document store that the chat server may keep messages in. Its member names are short;
// the phone never receives these results.
import { dateTime, decimal, integer, list, longInteger, record, text, wire, wrapper } from '#app/platform';

// what the `_id` of a result holds
export const Text2Record = record('Text2Record', { mId: text });
/**
 * The member `mrId` is text here but an integer in UserIdentifierTextRecord, so the two shapes
 * cannot stand in for each other.
 */
export const Text1Record = record('Text1Record', { mrId: text });
export const TextRecord = wrapper('Text', record('Text', { Value: text }));
export const LongInteger1Record = record('LongInteger1Record', { cId: longInteger });
export const UserIdentifier1Record = record('UserIdentifier1Record', { msId: integer });
/**
 * A key of two parts, the receiving user and the message, for results that are told apart by both.
 */
export const UserIdentifierTextRecord = record('UserIdentifierTextRecord', { mrId: integer, mId: text });
export const GroupBy_CreatedByRec = record('GroupBy_CreatedByRec', {
  StoreId: longInteger,
  CreatedBy: integer,
});

/**
 * Spread into the read receipt shapes that carry a status, so that its short name is written in
 * one place.
 */
const status = { MessageStatusId: wire('sId', integer) };

/**
 * `wire` pairs the name used in code with the short one in the result. Id is a record and not
 * plain text: the text itself is in `Id.mId`.
 */
export const ReadReceipt_ReturnRec = record('ReadReceipt_ReturnRec', {
  Id: wire('_id', Text2Record),
  ConversationId: wire('cId', longInteger),
  ...status,
  MessageSenderUserId: wire('msId', integer),
  MessageReceiverUserId: wire('mrId', integer),
});
/**
 * Message and receiver have no members of their own here; both are inside Id, as `mId` and `mrId`.
 */
export const ReadReceiptPerMessageUser_ReturnRec = record('ReadReceiptPerMessageUser_ReturnRec', {
  Id: wire('_id', UserIdentifierTextRecord),
  ...status,
});
export const ReadReceipt_Status_ReturnRec = record('ReadReceipt_Status_ReturnRec', {
  Id: wire('_id', Text2Record),
  ...status,
});
export const ReadReceiptPerUser_ReturnRec = record('ReadReceiptPerUser_ReturnRec', {
  Id: wire('_id', Text1Record),
  ...status,
});
/**
 * Id has no `wire` here and is a plain number, not a record as in the receipts above.
 */
export const ReadReceiptPerSender_ReturnRec = record('ReadReceiptPerSender_ReturnRec', { Id: longInteger });
export const ReadReceiptRec = record('ReadReceiptRec', { Id: longInteger });
/**
 * The conversation's number is one level down, in `Id.cId`, while the message's own identifier is
 * the plain member `mId`.
 */
export const Conversations_ReturnRec = record('Conversations_ReturnRec', {
  Id: wire('_id', LongInteger1Record),
  ConversationMessageGUID: wire('mId', text),
  Message: wire('mes', text),
  MessageTypeId: wire('tId', integer),
  AttachmentFilename: wire('attNam', text),
  CreatedBy: wire('cBy', integer),
  CreatedByUserName: wire('cUn', text),
  CreatedOn: wire('cOn', dateTime),
});
/**
 * Has to be defined before MessageAttachment_ReturnRec, which takes it as the type of its `att`
 * member as soon as the module loads.
 */
export const CleanUpAttachments_ReturnRec = record('CleanUpAttachments_ReturnRec', {
  GUID: wire('guid', text),
  GUID_LQ: wire('lqGuid', text),
  CreatedOn: wire('cOn', dateTime),
  FileName: wire('nam', text),
});
export const MessageAttachment_ReturnRec = record('MessageAttachment_ReturnRec', {
  ConversationId: wire('cId', longInteger),
  MessageTypeId: wire('tId', integer),
  CleanUpAttachments_Return: wire('att', CleanUpAttachments_ReturnRec),
});
/**
 * Here `_id` is plain text, and the user stands beside it in `uId`.
 */
export const DocumentId_WithUserPartition_ReturnRec = record('DocumentId_WithUserPartition_ReturnRec', {
  UserId: wire('uId', integer),
  Id: wire('_id', text),
});
export const UnreadMessages_ReturnRec = record('UnreadMessages_ReturnRec', {
  Id: wire('_id', LongInteger1Record),
  UnreadMessages: wire('unr', integer),
});
/**
 * The key is a pair of store and creator, read as `GroupBy_IntegerRec.StoreId` and
 * `GroupBy_IntegerRec.CreatedBy`, whatever the member's name suggests.
 */
export const ReadingWritingMessagesRec = record('ReadingWritingMessagesRec', {
  GroupBy_IntegerRec: wire('_id', GroupBy_CreatedByRec),
  MinConversationDateTime: dateTime,
});
export const DocumentIdBatchRec = record('DocumentIdBatchRec', { DocumentList: list(text) });

export const MessageRec = record('MessageRec', { Id: longInteger });
export const IntegerRecord = record('IntegerRecord', { Count: integer });
/**
 * Count is a list of records and not a number: for a result with `Count: [{ Count: 12 }]` the
 * number is `Count[0].Count`. An empty list has no first element, so a reader has to allow for
 * that.
 */
export const PaginatedMessages_ReturnRec = record('PaginatedMessages_ReturnRec', {
  Results: list(MessageRec),
  Count: list(IntegerRecord),
});

/** The attachment of a message as the store keeps it. */
export const ConversationMessageAttachmentStrRec = record('ConversationMessageAttachmentStrRec', {
  ConversationMessageAttachmentGUID: wire('id', text),
  FileURL: wire('url', text),
  LQFileURL: wire('lqUrl', text),
  FileName: wire('nam', text),
  MimeType: wire('mTp', text),
  Size: wire('siz', decimal),
  GUID: wire('guid', text),
  LQGUID: wire('lqGuid', text),
  CreatedBy: wire('cBy', integer),
  CreatedOn: wire('cOn', dateTime),
  UpdatedBy: wire('uBy', integer),
  UpdatedOn: wire('uOn', dateTime),
});
