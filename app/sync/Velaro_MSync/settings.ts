// The phone's copy of the general settings.
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { type DateTime, isNullDateTime, nullDateTime } from '#app/platform';
import { queryOver, transaction } from '#app/platform/store/store';
import { LastSynchronisationDateTime_CreateOrUpdate } from './markers';
import { GeneralConfiguration_GetAll } from './serverActions';
import { SyncSource } from './staticLists';

/** Fetches what changed since then; the null date replaces all settings. */
export async function Sync_LocalGeneralSettings(LastSynchronizationDateTime: DateTime): Promise<void> {
  const { GeneralConfigurationStrList } = await GeneralConfiguration_GetAll({ LastSynchronizationDateTime });
  // the phone numbers its rows itself
  const settings = GeneralConfigurationStrList.map((one) => LocalGeneralSettingRec({ ...one, Id: 0 }));
  if (isNullDateTime(LastSynchronizationDateTime)) return LocalGeneralSetting.replaceAll(settings);
  const codes = settings.map(({ Code }) => Code);
  await transaction(async (within) => {
    await queryOver({ LocalGeneralSetting }, within)
      .deleteFrom('LocalGeneralSetting')
      .where('Code', 'in', codes)
      .execute();
    await LocalGeneralSetting.createOrUpdateAll(settings, within);
  });
}

/** Every application has the same settings. Callers give the present time, so the whole table is fetched. */
export async function SyncWrapper_ApplicationalConfig(
  _ApplicationName: string,
  LastSyncDateTime: DateTime,
): Promise<void> {
  await Sync_LocalGeneralSettings(nullDateTime);
  await LastSynchronisationDateTime_CreateOrUpdate({
    SyncSourceId: SyncSource.generalConfigurations,
    LastSyncDateTime,
  });
}
