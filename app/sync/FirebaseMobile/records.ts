// What the older push road exchanges with its plug-in, the server and the home module.
import {
  boolean,
  dateTime,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  staticListRec,
  text,
  wrapper,
} from '#app/platform';

/** One item of a notification's extra data. */
export const KeyValuePairRec = record('KeyValuePairRec', { Key: text, Value: text });

/** A notification that the user opened. */
export const NotificationDataRec = record('NotificationDataRec', {
  Title: text,
  Body: text,
  /** Address of the screen to open. */
  Deeplink: text,
  /** The user tapped it while the app was in the background. */
  AppInBackground: boolean,
  DataKeyValues: list(KeyValuePairRec),
});
export type NotificationDataRec = RecordOf<typeof NotificationDataRec>;

/** How an operation went: a failure until it says otherwise. */
export const General_ResponseRec = record('General_ResponseRec', {
  Success: boolean,
  ErrorCode: text,
  ErrorMessage: text,
});

const registration = {
  HasPermission: boolean,
  /** The push token. */
  RegistrationId: text,
  DeviceHardwareId: text,
  ApplicationId: text,
  General_Response: General_ResponseRec,
};
export const RegisterDevice_ResponseRec = record('RegisterDevice_ResponseRec', registration);
export type RegisterDevice_ResponseRec = RecordOf<typeof RegisterDevice_ResponseRec>;
export const InitCloudMessaging_ResponseRec = record('InitCloudMessaging_ResponseRec', {
  PermissionGranted: boolean,
  ...registration,
});
export type InitCloudMessaging_ResponseRec = RecordOf<typeof InitCloudMessaging_ResponseRec>;

export const GetBadge_ResponseRec = record('GetBadge_ResponseRec', {
  Bagde: integer,
  General_Response: General_ResponseRec,
});

/** A platform of the server's push service; its wrapper travels under a name of its own. */
export const DevicePlatformRec = staticListRec('DevicePlatformRec');
export const DevicePlatform2Record = wrapper('DevicePlatform', DevicePlatformRec, 'DevicePlatform2');

/** The user was asked whether notifications may be shown. */
export const AndroidPermissionsRec = record('AndroidPermissionsRec', {
  Id: longInteger,
  AlreadyAsked: boolean,
  AskedOn: dateTime,
});
