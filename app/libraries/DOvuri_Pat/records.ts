import { FileRec as CapturedFileRec } from '#app/media/TheRecorder_Lib/records';
// Records of the shared blocks: uploads, picked files, action sheets, the notification list.
import {
  binary,
  boolean,
  dateTime,
  decimal,
  fileContent,
  integer,
  longInteger,
  type RecordOf,
  record,
  staticListRec,
  text,
  wire,
  wrapper,
} from '#app/platform';

export {
  HTTPHeaderRec,
  HTTPRequestRec,
  LongIntegerRecord,
  ModuleTypeIdentifierRecord,
  URLQueryParameterRec,
} from '#app/libraries/DOvuri_Lib/records';

export const MessageStatusRec = staticListRec('MessageStatusRec');
export type MessageStatusRec = RecordOf<typeof MessageStatusRec>;

/** A row of the notification list; the shared library's record of the same name is a decoded push. */
export const NotificationStrRec = record('NotificationStrRec', {
  Id: longInteger,
  Message: text,
  CreatedOn: dateTime,
  /** The screen that a tap on the row opens. */
  URL: text,
  NotificationTypeLabel: text,
  IsRead: boolean,
  /** Filled, with the picture, when rows of this type show who it is about. */
  UserName: text,
  UserAvatar: binary,
});
export type NotificationStrRec = RecordOf<typeof NotificationStrRec>;

export const TempBlobStatusRec = staticListRec('TempBlobStatusRec');
export type TempBlobStatusRec = RecordOf<typeof TempBlobStatusRec>;

/** A file that came with a background upload, as the server keeps it until a feature has taken it. */
export const TempBlobRec = record('TempBlobRec', {
  Id: longInteger,
  FileURI: text,
  FileName: text,
  EntityId: longInteger,
  MIMEType: text,
  GUID: text,
  ApplicationalEntityId: integer,
  TempBlobStatusId: integer,
  SkipPushNotification: boolean,
  CreatedBy: integer,
  CreatedOn: dateTime,
  UpdatedBy: integer,
  UpdatedOn: dateTime,
});
export type TempBlobRec = RecordOf<typeof TempBlobRec>;

export const TempBlobBinaryRec = record('TempBlobBinaryRec', {
  TempBlobId: longInteger,
  FileContent: binary,
});
export type TempBlobBinaryRec = RecordOf<typeof TempBlobBinaryRec>;

/** A pair of the caller's own that travels with an upload. */
export const Upload_StructRec = record('Upload_StructRec', { Key: text, Value: text });
export type Upload_StructRec = RecordOf<typeof Upload_StructRec>;

export const FileStructRec = record('FileStructRec', {
  FileContent: fileContent,
  FileName: text,
  MimeType: text,
});
export type FileStructRec = RecordOf<typeof FileStructRec>;

export const VideoFileStructRec = record('VideoFileStructRec', {
  FileContent: fileContent,
  FileName: text,
  MimeType: text,
  Size: decimal,
  LocalFileURI: text,
});
export type VideoFileStructRec = RecordOf<typeof VideoFileStructRec>;

/** A file as the phone's file chooser reports it. */
export const ChosenFileRec = record('File', {
  Uri: wire('uri', text),
  Name: wire('name', text),
  MimeType: wire('mimeType', text),
});
export type ChosenFileRec = RecordOf<typeof ChosenFileRec>;

// three records are called File: the rows of the second and third carry a digit on the wire
export const File2Record = wrapper('File', ChosenFileRec, 'File2');
export const File3Record = wrapper('File', CapturedFileRec, 'File3');

/** One piece of a split text. */
export const TextRecord = wrapper('Text', record('Text', { Value: text }));
export type TextRecord = RecordOf<typeof TextRecord>;

export const Text1Record = record('Text1Record', { Text: text });
export type Text1Record = RecordOf<typeof Text1Record>;

/** One option of an action sheet, as its label lists hold it. */
export const ButtonRec = record('ButtonRec', { Label: text });
export type ButtonRec = RecordOf<typeof ButtonRec>;

const sheetTexts = {
  Title: text,
  Subtitle: text,
  /** "" when the sheet has none. */
  DestructiveButton: text,
  CancelButton: text,
  /** The options as a JSON list of `ButtonRec`. */
  iOSButtonLabels: text,
  AndroidButtonLabels: text,
};

export const ActionSheetCallerRec = staticListRec('ActionSheetCallerRec', sheetTexts);
export type ActionSheetCallerRec = RecordOf<typeof ActionSheetCallerRec>;

export const LocalActionSheetCallerRec = record('LocalActionSheetCallerRec', { Id: integer, ...sheetTexts });
export type LocalActionSheetCallerRec = RecordOf<typeof LocalActionSheetCallerRec>;
