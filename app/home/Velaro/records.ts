import {
  boolean,
  currentDateTime,
  date,
  dateTime,
  fileContent,
  integer,
  longInteger,
  type RecordOf,
  record,
  reference,
  staticListRec,
  text,
} from '#app/platform';

/** One badge number per item of the bottom bar and store. */
export const LocalMenuCounterRec = record('LocalMenuCounterRec', {
  MenuItemId: integer,
  LastSyncDate: date,
  Counter: longInteger,
  IsActive: boolean,
  StoreId: reference,
});
export type LocalMenuCounterRec = RecordOf<typeof LocalMenuCounterRec>;

/** The signed-in session; the token stays empty where the sign-in plug-in keeps it. */
export const LocalUserInfoRec = record('LocalUserInfoRec', {
  Id: longInteger,
  AccessToken: text,
  PasswordExpiringDateTime: dateTime,
});
export type LocalUserInfoRec = RecordOf<typeof LocalUserInfoRec>;

/** The mark that the user was asked to allow notifications. */
export const AndroidPermissionsRec = record('AndroidPermissionsRec', {
  Id: longInteger,
  AlreadyAsked: boolean,
  AskedOn: currentDateTime,
});
export type AndroidPermissionsRec = RecordOf<typeof AndroidPermissionsRec>;

export const MenuItemRec = staticListRec('MenuItemRec');

/** A file or video that was chosen for sending in a conversation. */
export const FileUploadDataStrRec = record('FileUploadDataStrRec', {
  LocalConversationId: longInteger,
  FileName: text,
  MimeType: text,
  FileURI: text,
  FileSize: longInteger,
  HasValidationSizeFailed: boolean,
  HasValidationMimeTypeFailed: boolean,
  MaxImageSize: integer,
  FileContent: fileContent,
});
export type FileUploadDataStrRec = RecordOf<typeof FileUploadDataStrRec>;

/** What one start of the push registration found. */
export const InitFCMResponseRec = record('InitFCMResponseRec', {
  HasPermissions: boolean,
  ApplicationId: text,
  HardwareId: text,
  Token: text,
});
export type InitFCMResponseRec = RecordOf<typeof InitFCMResponseRec>;

/** What the conversation screen measures of its first load. */
export const ConversationDetail_OnAfterFetch_GetLocalConversatiRec = record(
  'ConversationDetail_OnAfterFetch_GetLocalConversatiRec',
  { UserId: integer, StoreId: longInteger, MonitoringGUID: text },
);
