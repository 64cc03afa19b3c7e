// The road to a new version of the app.
import { caught, logError } from '#app/platform';
import { openBrowser } from '#app/platform/phone/browser';
import { isOnline } from '#app/platform/phone/network';
import { AppVersion_GetNewVersion, Device_VersionCheck } from '../MobileForceInstallManager_Ext/versions';
import { AppUpdate_GetDownloadURL } from './serverActions';
import { AppUpdateIgnored, AppUpdateIgnoredRec } from './tables';

/**
 * Whether a newer version is there. Asked by the user it raises what goes wrong; at the start it stays silent then,
 * and about a version that the user has set aside.
 */
export async function AppUpdate_Check(isAskedByUser: boolean): Promise<{ IsOutdated: boolean }> {
  if (isAskedByUser) return { IsOutdated: (await Device_VersionCheck()).IsOutdated };
  if (!isOnline()) return { IsOutdated: false };
  try {
    const { IsOutdated, MustUpdate } = await Device_VersionCheck();
    if (!IsOutdated || MustUpdate) return { IsOutdated };
    return { IsOutdated: !(await AppUpdate_IsIgnored((await AppVersion_GetNewVersion()).VersionInteger)) };
  } catch (error) {
    logError('AppUpdate_Check', caught(error));
    return { IsOutdated: false };
  }
}

export async function AppUpdate_GoToDownload(isIOS: boolean): Promise<void> {
  const { URL } = await AppUpdate_GetDownloadURL({ isIOS });
  await openBrowser(URL, 'system');
}

/** Sets a version aside, in the place of one that was set aside before. */
export async function AppUpdate_SetIgnored(VersionNumber: string, VersionInteger: number): Promise<void> {
  const first = await AppUpdateIgnored.first();
  await AppUpdateIgnored.createOrUpdate(
    AppUpdateIgnoredRec({ Id: first?.Id, VersionNumber, VersionInteger }),
  );
}
export const AppUpdate_IsIgnored = async (VersionInteger: number): Promise<boolean> =>
  (await AppUpdateIgnored.count((q) => q.where('VersionInteger', '=', VersionInteger))) > 0;
export const AppUpdate_ResetIgnored = (): Promise<void> => AppUpdateIgnored.deleteAll();
