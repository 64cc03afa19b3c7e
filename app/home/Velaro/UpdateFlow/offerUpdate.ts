import { addressOf, navigateTo, Transition } from '#app/platform/navigation';
import { AppVersion_GetNewVersion } from '../../MobileForceInstallManager_Ext/versions';
import { holdForUpdate } from '../entry';

/** The start has found a newer version. One that must be installed holds up everything else. */
export async function offerUpdate(IsMandatory: boolean): Promise<void> {
  const { VersionNumber, VersionInteger } = await AppVersion_GetNewVersion();
  const offer = { IsUpdateFound: true, IsMandatory, VersionNumber, VersionInteger, IsFromSettings: false };
  const screen = addressOf('/Velaro/Update', offer);
  if (IsMandatory) holdForUpdate(screen);
  await navigateTo(screen, {}, { transition: Transition.fade, replace: true });
}
