import { boolean, dateTime, integer, longInteger, type RecordOf, record, text } from '#app/platform';

export const UserStatusRec = record('UserStatusRec', { UserId: integer, IsOnline: boolean });
export type UserStatusRec = RecordOf<typeof UserStatusRec>;
export const UserIdRec = record('UserIdRec', { UserId: integer });

/** When a user was last reported online from one application; only the server keeps it. */
export const UserOnlineDateTimeRec = record('UserOnlineDateTimeRec', {
  Id: longInteger,
  UserId: integer,
  ApplicationId: text,
  LastOnlineDateTime: dateTime,
});
