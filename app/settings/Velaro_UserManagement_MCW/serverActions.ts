/*
 * Declares the server calls behind the settings pages: the photo, privacy, muting per feature, and
 * do not disturb with its out-of-office message. One helper, bound to the server module, turns a
 * name, a fixed key, the shapes of inputs and outputs and some options into a callable action. The
 * calls that change something include the common outcome in their answer, by which a caller tells
 * acceptance from refusal. The record shapes come from the modules that own them, so a change of a
 * record there also changes what is read here.
 */
import {
  binary,
  boolean,
  dateTime,
  decimal,
  integer,
  list,
  longInteger,
  outcome,
  serverModule,
  text,
} from '#app/platform';
import { UserFeatureSettingRec } from '#app/users/DoNotDisturb_CS/records';
import { OutOfOfficeNotificationRec } from '#app/users/OutofOffice_CS/records';
import { UserPrivacySettingRec } from '#app/users/PrivacyConfigurations_CS/records';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';

/**
 * The test of the switches tells changes from reads by 'ActionWrapper_' in the path, so the
 * Wrapper_ prefix of a name matters there too.
 */
const action = serverModule('Velaro_UserManagement_MCW', 40);
/**
 * Shared by the three mute and unmute calls and spread into Wrapper_SetDnDandOoO; a field added
 * here is sent by all four.
 */
const feature = { ApplicationId: text, FeatureCode: text };

/** Answers the user as the server holds one now. */
export const Wrapper_ChangeUserPicture = action(
  'Wrapper_ChangeUserPicture',
  'YykIqbCtT0_JSoSEiEcVgw',
  { ImageBinary: binary, MimeType: text, FileSize: decimal, FileName: text },
  { ...outcome, LocalUser_KOVA_rec: LocalUser_KOVARec },
  { at: 'ProfileManagementFlow/WB_ProfilePhoto_ShowEdit' },
);

/**
 * Has no outcome among its outputs, so an answer without settings is simply an empty list and
 * carries no message.
 */
export const GetPrivacySettings = action(
  'GetPrivacySettings',
  'xe44nsk-BNk-ZYK9V9-Z5Q',
  { ApplicationId: text },
  { UserPrivacySettings: list(UserPrivacySettingRec) },
  { at: 'PrivacyConfigurationsFlow/WB_PrivacyConfigurations_Settings', kind: 'DataAction' },
);

/**
 * The id of the setting travels under two names: sent as PrivacyConfigUserId, answered as
 * PrivacyConfigUserId_Out.
 */
export const Wrapper_PrivacyConfigUser_ChangeSetting = action(
  'Wrapper_PrivacyConfigUser_ChangeSetting',
  '8bCo11otk1YllBlaZeMdog',
  {
    PrivacyConfigUserId: longInteger,
    PrivacyConfigTypeCode: text,
    IsEnabled: boolean,
    ApplicationCode: text,
  },
  { ...outcome, PrivacyConfigUserId_Out: longInteger },
  { at: 'PrivacyConfigurationsFlow/WB_PrivacyConfigItem' },
);

/** Always all six, also those that the user has never set. */
export const GetAllFeatureSetting = action(
  'GetAllFeatureSetting',
  'qXerPSHZhOwp-VuxUfh-ZQ',
  { ApplicationId: text },
  {
    ...outcome,
    UserFeatureSetting_ALL: UserFeatureSettingRec,
    UserFeatureSetting_Group: UserFeatureSettingRec,
    UserFeatureSetting_1On1: UserFeatureSettingRec,
    UserFeatureSetting_Channel: UserFeatureSettingRec,
    UserFeatureSetting_Planning: UserFeatureSettingRec,
    UserFeatureSetting_Reaction: UserFeatureSettingRec,
    OutOfOfficeText: text,
  },
  { at: 'AlertsAndDoNotDisturb/WB_AlertsAndNotDisturb_Settings', kind: 'DataAction' },
);

/**
 * The position is not an input: unmuting and muting are two actions, and a switch has to choose
 * between them.
 */
export const Wrapper_DoNotDisturb_FeatureUnMute = action(
  'Wrapper_DoNotDisturb_FeatureUnMute',
  '9Yf8zYK92Ey2r8C_Rzu08g',
  feature,
  outcome,
  { at: 'Pattern/WB_AlertFeature' },
);

/**
 * The counterpart of the unmute call, with the same inputs. It takes no duration; a mute with a
 * duration goes through Wrapper_SetDnDandOoO.
 */
export const Wrapper_DoNotDisturb_FeaturePermanentMute = action(
  'Wrapper_DoNotDisturb_FeaturePermanentMute',
  'lhLZQqjnSxh33ZISxggtiA',
  feature,
  outcome,
  { at: 'Pattern/WB_AlertFeature' },
);

/**
 * Answers the bare outcome, without the window or the text that remain, so a caller cannot read
 * the new state from it.
 */
export const Wrapper_DoNotDisturb_UnmuteAndClearOutOfOffice = action(
  'Wrapper_DoNotDisturb_UnmuteAndClearOutOfOffice',
  'It_dFFRbsbf7l5LhzAv-nw',
  feature,
  outcome,
  { at: 'AlertsAndDoNotDisturb/WB_NotDisturb' },
);

/** The messages to choose from, the user's present one selected. */
export const GetOutOfOfficeNotification = action(
  'GetOutOfOfficeNotification',
  'HbD7kgu3KENk2xG9-G-aEw',
  { ApplicationId: text },
  { OutOfOfficeNotifications: list(OutOfOfficeNotificationRec), IsSwitchedOn: boolean },
  { at: 'AlertsAndDoNotDisturb/WB_DoNotDisturb', kind: 'DataAction' },
);

/** Answers the window that the server has set. */
export const Wrapper_SetDnDandOoO = action(
  'Wrapper_SetDnDandOoO',
  'Kvtv6L2EyZ1nHHTj5fSaWw',
  {
    ...feature,
    OutOfOfficeSwitchedOn: boolean,
    OutOfOfficeMessageTypeId: integer,
    OutOfOfficeManualText: text,
    SelectedDuration: text,
  },
  { ...outcome, SnoozeFromDateTimeUTC: dateTime, SnoozeUntilDateTimeUTC: dateTime },
  { at: 'AlertsAndDoNotDisturb/WB_DoNotDisturb' },
);

/**
 * Declared without options, unlike the others, and without an outcome: the label is all that a
 * caller has to go by.
 */
export const OutOfOfficeMessageType_GetLabelById = action(
  'OutOfOfficeMessageType_GetLabelById',
  'McNf1f7LIrbqxCIdRczZOg',
  { MessageTypeId: integer },
  { Label: text },
);
