/*
 * Shows the outcome of the last update check: an offer of a newer version, or the notice that the
 * app is up to date. What it shows comes from lastFound, which showFound fills before it navigates
 * here. Of the props the screen itself reads only IsFromSettings, which decides where leaving
 * leads. Without a stored outcome it goes on to the check, which takes its place in the history.
 */
import { defineComponent } from 'vue';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { WB_IconCircle_WithoutLink } from '#app/libraries/DOvuri_Pat/WB_IconCircle_WithoutLink';
import { WB_ShowAppPackageVersion } from '#app/libraries/DOvuri_Pat/WB_ShowAppPackageVersion';
import { boolean, integer, text } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { installedVersion } from '../../MobileForceInstallManager_Ext/versions';
import { AppUpdate_GoToDownload, AppUpdate_ResetIgnored } from '../../Velaro_Update_MCW/check';
import { Update as UpdateBlock } from '../../Velaro_Update_MCW/Update';
import { Sync_SettingCounter } from '../background/counters';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { Entry_Open, Settings_Open } from '../entry/entry';
import { lastFound } from './offerUpdate';

/** What a check found: a newer version, or that this one is the newest. */
export const Update = defineComponent({
  name: 'Update',
  // an address can come from outside: what was found is not taken from it
  props: inputs({
    IsUpdateFound: boolean,
    IsMandatory: boolean,
    VersionNumber: text,
    VersionInteger: integer,
    IsFromSettings: boolean,
  }),
  setup(props) {
    // Read once in setup and not reactive: a check that ends later does not change what this
    // instance shows or how its Back behaves.
    const found = lastFound();
    useBlock(props, {
      async OnReady() {
        // the browser's Back leads here also after a reload
        if (!found) return void Handler_CheckAgain();
        // With an offer on the screen the set-aside versions are left alone; only an outcome
        // without an update clears them.
        if (found.IsUpdateFound) return;
        // This goes before the counter, which counts the set-aside versions at that moment and
        // would otherwise write the old number to the settings badge.
        await AppUpdate_ResetIgnored();
        await Sync_SettingCounter();
      },
    });
    const installed = useSource({ Version: '' }, async () => ({ Version: await installedVersion() }));

    const goOn = () => (props.IsFromSettings ? Settings_Open() : Entry_Open());
    // A mandatory update makes this do nothing, so the Back key is blocked as well as the arrow.
    // Without any outcome the optional chaining gives undefined, and Back leads on as usual.
    const Handler_BackButton = () => (found?.IsMandatory ? undefined : goOn());
    // Replacing keeps this screen out of the history, so repeated checks do not pile up behind the
    // user.
    const Handler_CheckAgain = () =>
      navigateTo('/Velaro/CheckUpdate', {}, { transition: Transition.default, replace: true });
    const Handler_UpdateGoToUpdate = (IsIOS: boolean) => AppUpdate_GoToDownload(IsIOS);
    async function Handler_UpdateUpdateLater() {
      // The badge is written before leaving, so that the next screen can read the new number at
      // once.
      await Sync_SettingCounter();
      await goOn();
    }

    const upToDate = () => (
      <div class="update-state">
        <WB_IconCircle_WithoutLink>{{ icon: () => <Icon name="check" /> }}</WB_IconCircle_WithoutLink>
        <h2>Je app is bijgewerkt</h2>
        <p>Er is geen nieuwere versie.</p>
        <button type="button" class="update-again" onClick={Handler_CheckAgain}>
          <Icon name="refresh" size={20} />
          Opnieuw controleren
        </button>
      </div>
    );
    return () => (
      <Layout BackButtonPressed={Handler_BackButton}>
        {{
          header: () => (
            <HeaderFullLayout>
              {{
                // while the update must be installed there is no way back
                headerLeft: found?.IsMandatory
                  ? undefined
                  : () => <MenuIcon BackButtonHasDifferentBehavior BackButton={Handler_BackButton} />,
                title: () => 'Updates',
              }}
            </HeaderFullLayout>
          ),
          // Three cases: an update gives the offer, an outcome without one gives the notice, and
          // no outcome gives neither, since OnReady is already leaving for the check.
          content: () => (
            <>
              {found?.IsUpdateFound ? (
                <UpdateBlock
                  IsMandatory={found.IsMandatory}
                  VersionNumber={found.VersionNumber}
                  VersionInteger={found.VersionInteger}
                  GoToUpdate={Handler_UpdateGoToUpdate}
                  UpdateLater={Handler_UpdateUpdateLater}
                />
              ) : (
                found && upToDate()
              )}
              <p class="update-version">
                Huidige versie {installed.data.Version}
                <WB_ShowAppPackageVersion />
              </p>
            </>
          ),
        }}
      </Layout>
    );
  },
});
