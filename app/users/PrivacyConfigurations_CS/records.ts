import { boolean, longInteger, type RecordOf, record, reference, text } from '#app/platform';

/** One user's own choice for a privacy configuration. */
export const PrivacyConfigUserRec = record('PrivacyConfigUserRec', {
  Id: longInteger,
  UserId: reference,
  PrivacyConfigTypeCode: text,
  IsEnabled: boolean,
});

/** A privacy configuration as it stands for the signed-in user. */
export const UserPrivacySettingRec = record('UserPrivacySettingRec', {
  /** 0 while the user has made no choice: then `DefaultValue` holds. */
  PrivacyConfigUserId: longInteger,
  PrivacyConfigTypeCode: text,
  Title: text,
  Description: text,
  DefaultValue: boolean,
  IsEnabled: boolean,
});
export type UserPrivacySettingRec = RecordOf<typeof UserPrivacySettingRec>;
