/*
 * Declares the server calls of this library. One builder, bound to the module, turns each
 * declaration into an async function that takes an object of the named inputs and gives an object
 * of the named outputs. The upload, white list and sync code call these functions, and the record
 * types come from `records`.
 */
import { integer, list, longInteger, serverModule, text } from '#app/platform';
import { ModuleTypeIdentifierRecord, NotificationStrRec, TextRecord } from './records';

const action = serverModule('DOvuri_Pat', 10);

/** Reserves the name under which one file may be uploaded. */
export const TempBlob_GenerateGUID = action(
  'TempBlob_GenerateGUID',
  'v1GuFzoWRE0gIdDcXFS3Dw',
  { FileName: text },
  { GUID: text },
);
/**
 * `URL_Get` puts this name first in the path of the upload address.
 */
export const Espace_GetNameWrapper = action(
  'Espace_GetNameWrapper',
  'MEvRseBOZN8pk6uxkj6SWg',
  {},
  { eSpaceName: text },
);

export const GetMaxImages = action('GetMaxImages', '9BceFwArhGQDSCl9jEvMcQ', {}, { MaxImages: integer });
export const GetWhiteListStoreFromSiteProperties = action(
  'GetWhiteListStoreFromSiteProperties',
  '1wmZtsfKHlTGU_A2NIm8VA',
  {},
  { WhiteListStore: text },
);
/**
 * Each piece comes back inside a `TextRecord`, so a caller reads it as `Text.Value`.
 */
export const String_Split = action(
  'String_Split',
  'n3rroTc2H_FjPD7IXI2PXQ',
  { Text: text, Delimiters: text },
  { List: list(TextRecord) },
);

export const ServerDataSync = action('ServerDataSync', 'SnHEsMVTuTHmpdlTypWAow', { SyncUnit: text }, {});

/**
 * Shared by the two calls below; only the list itself adds the kind `DataAction`.
 */
const ofNotificationList = { at: 'CustomBlocks/WB_NotificationList' };
/** The first `MaxRecords` notifications of the signed-in user, newest first. */
export const GetNotificationsByUserId = action(
  'GetNotificationsByUserId',
  'gp368Fl5NtMGd2RSJLnPlQ',
  { MaxRecords: integer, ModuleTypeIdList: list(ModuleTypeIdentifierRecord) },
  { NotificationStrList: list(NotificationStrRec) },
  { ...ofNotificationList, kind: 'DataAction' },
);
export const Notification_GetTotalByUserIdAndModuleTypeId = action(
  'Notification_GetTotalByUserIdAndModuleTypeId',
  'LwvtWDLhqcuVGLCFr9ItVw',
  { ModuleTypeIdList: list(ModuleTypeIdentifierRecord) },
  { Total: longInteger },
  ofNotificationList,
);
