// Which versions of the app there are, and whether a phone's will do.
import { Server_VersionCheck } from '#app/home/MobileForceInstallManager_Ext/serverActions';
import { isNewer } from '#app/home/MobileForceInstallManager_Ext/versionText';
import { AppUpdate_GetDownloadURL } from '#app/home/Velaro_Update_MCW/serverActions';
import { anyone, serve } from '../core/actions';
import { App_VersionNumber } from './tables';

/** The phone platforms as the versions are filed. */
export const deviceTypes = { android: 1, ios: 2 } as const;

serve(Server_VersionCheck, anyone, async ({ OperatingSystem, Version }) => {
  // Anything but 'ios' is looked up as Android, an unknown system included.
  const Device_Type = OperatingSystem === 'ios' ? deviceTypes.ios : deviceTypes.android;
  // The twenty released last, by id. An older release has no say in what follows.
  const RecentVersions = await App_VersionNumber.rows((q) =>
    q.where('IsReleased', '=', true).where('Device_Type', '=', Device_Type).orderBy('Id', 'desc').limit(20),
  );
  const newer = RecentVersions.filter((known) => isNewer(known.VersionNumber, Version));
  // One compulsory release among the newer ones is enough, even if the latest is optional: a phone
  // on 1.0 must update if 1.1 demands it and 1.2 does not.
  const MustUpdate = newer.some((one) => one.SystemFlagMustInstallNewBuil || one.UserFlagMustInstallNewBuild);
  return { IsOutdated: newer.length > 0, MustUpdate, RecentVersions };
});

// An unset address gives an empty text instead of an error.
serve(AppUpdate_GetDownloadURL, anyone, ({ isIOS }) => ({
  URL: (isIOS ? process.env.APP_URL_IOS : process.env.APP_URL_ANDROID) ?? '',
}));
