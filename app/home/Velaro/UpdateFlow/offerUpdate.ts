import { addressOf, navigateTo, Transition } from '#app/platform/screens/navigation';
import { AppVersion_GetNewVersion } from '../../MobileForceInstallManager_Ext/versions';
import { holdForUpdate } from '../entry/entry';

interface Found {
  IsUpdateFound: boolean;
  IsMandatory: boolean;
  VersionNumber: string;
  VersionInteger: number;
}
let found: Found | undefined;
/** What the last check in this run of the app has found; nothing before the first. */
export const lastFound = () => found;

/** Opens the screen that tells what a check has found. */
export async function showFound(what: Found, IsFromSettings: boolean, transition: number) {
  found = what;
  const told = { ...what, IsFromSettings };
  // at once: the start may be on its way to another screen
  if (what.IsMandatory) holdForUpdate(addressOf('/Velaro/Update', told));
  await navigateTo('/Velaro/Update', told, { transition, replace: true, isFromOutside: true });
}

/** The start has found a newer version. */
export async function offerUpdate(IsMandatory: boolean): Promise<void> {
  const { VersionNumber, VersionInteger } = await AppVersion_GetNewVersion();
  const offer = { IsUpdateFound: true, IsMandatory, VersionNumber, VersionInteger };
  await showFound(offer, false, Transition.fade);
}
