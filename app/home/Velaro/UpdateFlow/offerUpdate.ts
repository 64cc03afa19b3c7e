import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { AppVersion_GetNewVersion } from '../../MobileForceInstallManager_Ext/versions';

/** The start has found a newer version. */
export async function offerUpdate(IsMandatory: boolean): Promise<void> {
  const { VersionNumber, VersionInteger } = await AppVersion_GetNewVersion();
  const offer = { IsUpdateFound: true, IsMandatory, VersionNumber, VersionInteger, IsFromSettings: false };
  await navigateTo('/Velaro/Update', offer, { transition: Transition.fade, replace: true });
}
