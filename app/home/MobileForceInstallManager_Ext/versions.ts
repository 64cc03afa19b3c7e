// Which versions of the app there are, and whether the installed one will do.
import { buildInfo } from '#app/platform/phone/buildInfo';
import { isOnline } from '#app/platform/phone/network';
import { platform } from '#app/platform/phone/platform';
import { LocalAppVersionsRec } from './records';
import { Server_VersionCheck } from './serverActions';
import { LocalAppVersions } from './tables';
import { isNewer } from './versionText';

export const installedVersion = async (): Promise<string> => (await buildInfo()).value?.Version ?? '';

/** Asks the server about the installed version and keeps the versions that it knows. Offline nothing is outdated. */
export async function Device_VersionCheck(): Promise<{ IsOutdated: boolean; MustUpdate: boolean }> {
  const DeviceVersion = await installedVersion();
  if (!isOnline()) return { IsOutdated: false, MustUpdate: false };
  const { IsOutdated, MustUpdate, RecentVersions } = await Server_VersionCheck({
    MobileEspaceName: 'Velaro',
    OperatingSystem: platform() === 'ios' ? 'ios' : 'android',
    Version: DeviceVersion,
  });
  const told = RecentVersions.map((version) =>
    LocalAppVersionsRec({
      Id: version.Id,
      VersionNumber: version.VersionNumber,
      VersionInteger: version.VersionInteger,
      MustInstallNewBuild: version.SystemFlagMustInstallNewBuil || version.UserFlagMustInstallNewBuild,
      IsLastVersion: version.IsLastVersion,
    }),
  );
  // nearly every start hears the same, and a write would hold up the questions of its first screen
  const known = await LocalAppVersions.rows();
  const isSame =
    known.length === told.length &&
    told.every((row) => known.some((one) => LocalAppVersionsRec.equal(one, row)));
  if (!isSame) await LocalAppVersions.replaceAll(told);
  return { IsOutdated, MustUpdate };
}

/** The newest version; installing it is mandatory when any version newer than the installed one is. */
export async function AppVersion_GetNewVersion(): Promise<LocalAppVersionsRec> {
  const installed = await installedVersion();
  const newer = (await LocalAppVersions.rows()).filter((row) => isNewer(row.VersionNumber, installed));
  newer.sort((a, b) => (isNewer(a.VersionNumber, b.VersionNumber) ? -1 : 1));
  if (newer.length === 0) return LocalAppVersionsRec();
  return { ...newer[0], MustInstallNewBuild: newer.some((row) => row.MustInstallNewBuild) };
}
