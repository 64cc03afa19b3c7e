import { binary, boolean, integer, list, outcome, serverModule, text } from '#app/platform';
import { LocalNotificationCounterRec, LocalPushNotificationTypeRec } from './records';

const action = serverModule('DOvuri_Lib', 10);

/** All push types of one application. */
export const SyncPushNotificationTypess = action(
  'SyncPushNotificationTypess',
  'k1Slgg_OjDONquTbxATPvw',
  { ApplicationalEntityId: integer },
  { LocalPushNotificationTypess: list(LocalPushNotificationTypeRec) },
);

/** The signed-in user's unread notifications in one module, counted by type. */
export const Notification_GetCountersByModuleTypeId = action(
  'Notification_GetCountersByModuleTypeId',
  'I8VKndYja9rMSf8arlUYnw',
  { ModuleTypeId: integer },
  { LocalNotificationCounter: list(LocalNotificationCounterRec) },
);

/** The content of a stored file. */
export const AzureBlobStorage_GetFile = action(
  'AzureBlobStorage_GetFile',
  'YciafQSaT0HiBXkbd_53iw',
  { FileURL: text },
  { Binary: binary, ...outcome },
);

/** An address at which a stored file can be read directly; "" when there is none. */
export const AzureBlobStorage_GetSASURI = action(
  'AzureBlobStorage_GetSASURI',
  'pV+YCvxbZaucOZdqGRhNEg',
  { URI: text },
  { SASURI: text },
);

/** An outside address, fetched by the server. `Timeout` counts seconds, `Arguments` is the query. */
export const GetRequest_Submit = action(
  'GetRequest_Submit',
  'ld+n1YKS_aCVCnDyoPMgOQ',
  { URL: text, Arguments: text, Timeout: integer, KeepAlive: boolean },
  { TextContent: text, BinaryContent: binary, BinaryContentType: text },
);
