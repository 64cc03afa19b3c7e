/*
 * Draws an icon button that, when tapped, asks for the build information and shows it in an alert.
 * If there is none, the message that came with the answer is shown as an error.
 */
import { defineComponent } from 'vue';
import { Icon } from '#app/platform/blocks/Icon';
import { buildInfo } from '#app/platform/phone/buildInfo';
import { showAlert } from '#app/platform/phone/dialogs';
import { showError } from '#app/platform/screens/messages';

/** An icon that tells which build of the app this is. */
export const WB_ShowAppPackageVersion = defineComponent({
  name: 'WB_ShowAppPackageVersion',
  setup() {
    async function Handler_VersionClicked() {
      const { value, message } = await buildInfo();
      if (!value) return showError(message);
      const { PackageName, Version, Build } = value;
      // The empty strings become blank lines once joined. Version 2.1 with build 7 reads "2.1
      // (Build 7)".
      const lines = ['App ID', PackageName, '', 'Versie', `${Version} (Build ${Build})`, ''];
      await showAlert([...lines, 'Deze app is gemaakt door Halvenor'].join('\r\n'));
    }
    return () => (
      <button type="button" class="icon-button" aria-label="Over deze app" onClick={Handler_VersionClicked}>
        <Icon name="info_outline" />
      </button>
    );
  },
});
