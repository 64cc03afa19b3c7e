// The road to a new version of the app.
import { CommunicationFailure, caught, currentUserId, logError, UserException } from '#app/platform';
import { openBrowser } from '#app/platform/phone/browser';
import { isOnline } from '#app/platform/phone/network';
import { isFirstVisit } from '#app/platform/store/firstVisit';
import { AppVersion_GetNewVersion, Device_VersionCheck } from '../MobileForceInstallManager_Ext/versions';
import { AppUpdate_GetDownloadURL } from './serverActions';
import { AppUpdateIgnored, AppUpdateIgnoredRec } from './tables';

/** The longest that a start waits for the server's word. A user's start waits only when the phone knows of a version. */
const patience = 1000;
const pause = (milliseconds: number) => new Promise<undefined>((done) => setTimeout(done, milliseconds));

/** Whether the start must offer a version: by the server's word, or else by the versions that the phone knows. */
async function isDue(checked?: { IsOutdated: boolean; MustUpdate: boolean }): Promise<boolean> {
  const known = await AppVersion_GetNewVersion();
  const { IsOutdated, MustUpdate } = checked ?? {
    IsOutdated: known.VersionNumber !== '',
    MustUpdate: known.MustInstallNewBuild,
  };
  return IsOutdated && (MustUpdate || !(await AppUpdate_IsIgnored(known.VersionInteger)));
}

/**
 * Whether a newer version is there. Asked by the user it raises what goes wrong; at the start it stays silent then,
 * and about a version that the user has set aside. `mustUpdateAfterAll` runs when the server's word comes after the start
 * has gone on, and is that a version must be installed.
 */
export async function AppUpdate_Check(
  isAskedByUser: boolean,
  mustUpdateAfterAll?: () => Promise<void>,
): Promise<{ IsOutdated: boolean }> {
  if (isAskedByUser) return checkForUser();
  // a browser that has just been given the app has the newest
  if (!isOnline() || (await isFirstVisit())) return { IsOutdated: false };
  try {
    const checking = Device_VersionCheck();
    checking.catch(() => {}); // it may fail before anybody waits for it
    const waits = (await isDue()) || !currentUserId();
    const checked = waits && (await Promise.race([checking, pause(patience)]));
    if (checked) return { IsOutdated: await isDue(checked) };
    checking
      .then(({ IsOutdated, MustUpdate }) => (IsOutdated && MustUpdate ? mustUpdateAfterAll?.() : undefined))
      .catch((error) => logError('AppUpdate_Check', error));
    return { IsOutdated: waits && (await isDue()) };
  } catch (error) {
    logError('AppUpdate_Check', caught(error));
    return { IsOutdated: false };
  }
}

async function checkForUser(): Promise<{ IsOutdated: boolean }> {
  try {
    if (!isOnline()) throw new CommunicationFailure('offline');
    return { IsOutdated: (await Device_VersionCheck()).IsOutdated };
  } catch (error) {
    if (!(error instanceof CommunicationFailure)) throw error;
    throw new UserException(
      'Velaro_Update_MCW.CheckException',
      'Zonder verbinding is niet te zien of er een update is.',
    );
  }
}

export async function AppUpdate_GoToDownload(isIOS: boolean): Promise<void> {
  const address = AppUpdate_GetDownloadURL({ isIOS }).then(({ URL }) => URL);
  const opening = openBrowser(address, 'system');
  await address;
  await opening;
}

/** Sets a version aside, in the place of one that was set aside before. */
export async function AppUpdate_SetIgnored({
  VersionNumber,
  VersionInteger,
}: Pick<AppUpdateIgnoredRec, 'VersionNumber' | 'VersionInteger'>): Promise<void> {
  const first = await AppUpdateIgnored.first();
  await AppUpdateIgnored.createOrUpdate(
    AppUpdateIgnoredRec({ Id: first?.Id, VersionNumber, VersionInteger }),
  );
}
export const AppUpdate_IsIgnored = async (VersionInteger: number): Promise<boolean> =>
  (await AppUpdateIgnored.count((q) => q.where('VersionInteger', '=', VersionInteger))) > 0;
export const AppUpdate_ResetIgnored = (): Promise<void> => AppUpdateIgnored.deleteAll();
