import { localTable } from '#app/platform/store/store';
import {
  LastSynchronizationDateTimeRec,
  LocalGeneralSettingRec,
  LocalPushNotificationTypeRec,
} from './records';

/** Written by the sync module only; every other module reads it by `Code`. */
export const LocalGeneralSetting = localTable('LocalGeneralSetting', LocalGeneralSettingRec, {
  numbered: true,
  indexes: [['Code']],
});

export const LocalPushNotificationType = localTable(
  'LocalPushNotificationType',
  LocalPushNotificationTypeRec,
);

export const LastSynchronizationDateTime = localTable(
  'LastSynchronizationDateTime',
  LastSynchronizationDateTimeRec,
  { numbered: true },
);
