/*
 * Declares the server call that sends app name, operating system and version, and returns two
 * verdicts with the recent version records.
 */
import { boolean, list, serverModule, text } from '#app/platform';
import { App_VersionNumberRec } from './records';

const action = serverModule('MobileForceInstallManager_Ext', 10);

export const Server_VersionCheck = action(
  'Server_VersionCheck',
  'w0DkSg4vN_B1jXr7ChYp6Q',
  { MobileEspaceName: text, OperatingSystem: text, Version: text },
  { IsOutdated: boolean, MustUpdate: boolean, RecentVersions: list(App_VersionNumberRec) },
);
