import { boolean, integer, type RecordOf, record, reference, staticListRec, text } from '#app/platform';

export const OutOfOfficeMessageTypeRec = staticListRec('OutOfOfficeMessageTypeRec');

/** One message that the settings offer. */
export const OutOfOfficeNotificationRec = record('OutOfOfficeNotificationRec', {
  OutOfOfficeMessageTypeId: reference,
  Label: text,
  /** The user's own text, with the type `manual`. */
  ManualText: text,
  IsSelected: boolean,
});
export type OutOfOfficeNotificationRec = RecordOf<typeof OutOfOfficeNotificationRec>;

/** What colleagues read with this user's name. */
export const UserOutOfOfficeMessageRec = record('UserOutOfOfficeMessageRec', {
  UserId: integer,
  OutOfOfficeMessage: text,
});
export type UserOutOfOfficeMessageRec = RecordOf<typeof UserOutOfOfficeMessageRec>;

export const UserIdRec = record('UserIdRec', { UserId: integer });
/** The server's own shape of such a message. */
export const OutOfOfficeUserMessageRec = record('OutOfOfficeUserMessageRec', {
  UserId: integer,
  Message: text,
});
