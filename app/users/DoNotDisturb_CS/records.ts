import { boolean, dateTime, integer, type RecordOf, record, text } from '#app/platform';

export const UserSettingRec = record('UserSettingRec', { UserId: integer, IsNotToBeDisturbed: boolean });

/** Whether a user gets alerts of one feature. */
export const UserFeatureSettingRec = record('UserFeatureSettingRec', {
  /** 0 until the setting has come from the server. */
  UserId: integer,
  FeatureCode: text,
  IsNotToBeDisturbed: boolean,
  /** The snooze period; null dates when there is none. */
  FromDateTimeUTC: dateTime,
  ToDateTimeUTC: dateTime,
});
export type UserFeatureSettingRec = RecordOf<typeof UserFeatureSettingRec>;
