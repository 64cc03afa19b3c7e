// The chain's separate job app: the installed app where there is one, else its web page.
import { Platform_IsiOS } from '#app/libraries/DOvuri_Lib/platform';
import type { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { currentUserId } from '#app/platform';
import { useSource } from '#app/platform/blocks/blocks';
import { isAppInstalled, openApp } from '#app/platform/phone/appLauncher';
import { isBrowserAvailable, openBrowser } from '#app/platform/phone/browser';
import { showError } from '#app/platform/screens/messages';
import { addressOf } from '#app/platform/screens/navigation';

const codes = { iOS: 'JOBAPP_SCHEME_IOS', android: 'JOBAPP_SCHEME_ANDROID', page: 'JOBAPP_URL' };

/** Where the job app is found on this phone; its page is told who comes, and from which store. */
export function OnAfterFetch_GeneralSettingsJobApp_(settings: LocalGeneralSettingRec[], StoreId: number) {
  const setting = (code: string) => settings.find(({ Code }) => Code === code)?.TextValue ?? '';
  const page = setting(codes.page);
  return {
    scheme: setting(Platform_IsiOS() ? codes.iOS : codes.android),
    address: page && addressOf(page, { UserId: currentUserId(), StoreId }),
  };
}

/** Reads the settings as the block starts, and answers how to open the job app for a store. */
export function useJobApp(): (StoreId: number) => Promise<void> {
  const GetLocalGeneralSettingsJobApp = useSource([], () =>
    LocalGeneralSetting.rows((q) => q.where('Code', 'in', Object.values(codes))),
  );
  return async (StoreId) => {
    const { scheme, address } = OnAfterFetch_GeneralSettingsJobApp_(
      GetLocalGeneralSettingsJobApp.data,
      StoreId,
    );
    if (scheme && (await isAppInstalled(scheme)).value && (await openApp(scheme)).value) return;
    const canOpen = address && (await isBrowserAvailable()).value;
    if (!canOpen || (await openBrowser(address, 'system')).code !== '0')
      showError('De job-app kan nu niet worden geopend.');
  };
}
