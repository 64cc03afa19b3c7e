// The general settings: texts, limits and lists that the app and the server read by code.
import { GeneralConfigurationListStrRec } from '#app/libraries/DOvuri_Lib/records';
import { typesOnWhiteList } from '#app/libraries/DOvuri_Lib/texts';
import { type DateTime, isNullDateTime } from '#app/platform';
import type { Accepted } from '../core/files';
import { GeneralConfiguration } from './tables';

/** A setting that nobody has made reads as empty, 0 or false. */
export const settingOf = async (code: string): Promise<GeneralConfigurationListStrRec> =>
  (await GeneralConfiguration.first((q) => q.where('Code', '=', code))) ?? GeneralConfigurationListStrRec();

/** Files as two settings allow them: their types, and their size in megabytes. */
export const acceptedBy = async (typesCode: string, sizeCode: string): Promise<Accepted> => ({
  types: typesOnWhiteList((await settingOf(typesCode)).TextValue),
  maxSize: (await settingOf(sizeCode)).NumberValue * 1024 * 1024,
});

/** What a phone lacks that synchronised at that time; the null date asks for everything. */
export const settingsSince = (lastSync: DateTime): Promise<GeneralConfigurationListStrRec[]> =>
  GeneralConfiguration.rows((q) =>
    isNullDateTime(lastSync) ? q.orderBy('Code') : q.where('UpdatedOn', '>', lastSync).orderBy('Code'),
  );
