// The general settings, read by code. A setting that the server has not delivered reads as empty, 0 or false.
import { formatDateTime, isNullDateTime, PhoneFull } from '#app/platform';
import { isPhoneFull } from '#app/platform/store/phoneFull';
import { LocalGeneralSettingRec } from './records';
import { ValueType } from './staticLists';
import { LocalGeneralSetting } from './tables';

export const LocalGeneralSetting_GetByCode = async (Code: string): Promise<LocalGeneralSettingRec> =>
  (await LocalGeneralSetting.first((q) => q.where('Code', '=', Code).orderBy('Id'))) ??
  LocalGeneralSettingRec();

/** On a full phone that is the reason, and trying again later does not help. */
export const LocalGeneralSetting_GetGenericErrorMessage = async (): Promise<string> =>
  isPhoneFull()
    ? new PhoneFull().message
    : (await LocalGeneralSetting_GetByCode('GENERICERRORMESSAGE')).TextValue;

export const LocalGeneralSetting_GetGenericCommsErrorMessage = async (): Promise<string> =>
  (await LocalGeneralSetting_GetByCode('GENERICCOMMERRORMSG')).TextValue;

/** The value as the diagnostics screen shows it. */
export function LocalGeneralSetting_FormatValue(Setting: LocalGeneralSettingRec): string {
  switch (Setting.ValueTypeId) {
    case ValueType.number:
      return Setting.NumberValue.toLocaleString('nl-NL', { maximumFractionDigits: 5 });
    case ValueType.dateTime:
      return isNullDateTime(Setting.DateTimeValue)
        ? ''
        : formatDateTime(Setting.DateTimeValue, 'dd-MM-yyyy HH:mm');
    case ValueType.boolean:
      return Setting.BooleanValue ? 'Ja' : 'Nee';
    default:
      return Setting.TextValue;
  }
}
