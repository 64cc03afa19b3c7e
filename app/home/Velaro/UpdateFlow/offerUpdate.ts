import { addressOf, navigateTo, Transition } from '#app/platform/screens/navigation';
import { AppVersion_GetNewVersion } from '../../MobileForceInstallManager_Ext/versions';
import { holdForUpdate } from '../entry/entry';

/** The start has found a newer version. */
export async function offerUpdate(IsMandatory: boolean): Promise<void> {
  const { VersionNumber, VersionInteger } = await AppVersion_GetNewVersion();
  const offer = { IsUpdateFound: true, IsMandatory, VersionNumber, VersionInteger, IsFromSettings: false };
  // at once: the start may be on its way to another screen
  if (IsMandatory) holdForUpdate(addressOf('/Velaro/Update', offer));
  await navigateTo('/Velaro/Update', offer, { transition: Transition.fade, replace: true });
}
