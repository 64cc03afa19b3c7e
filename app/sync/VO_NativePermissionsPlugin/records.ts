import { boolean, type RecordOf, record, text } from '#app/platform';

/** One kind of notification, and whether the phone shows it for the app. */
export const NotificationTypeRec = record('NotificationTypeRec', {
  NotificationType: text,
  IsEnabled: boolean,
});
export type NotificationTypeRec = RecordOf<typeof NotificationTypeRec>;

export const ErrorRec = record('ErrorRec', { ErrorCode: text, ErrorMessage: text });

export const iOSNotificationTypesRec = record('iOSNotificationTypesRec', { Id: text });
export const iOSNotificationAuthorizationStatusRec = record('iOSNotificationAuthorizationStatusRec', {
  Id: text,
});
