/*
 * Puts a newer version before the user, who can install it now or, unless it is mandatory, later.
 * The parent passes in the version and does the navigating: both buttons end in an event. Choosing
 * later first records the version in the local table, which is what keeps the next start from
 * offering it again.
 */
import { defineComponent } from 'vue';
import { Platform_IsiOS } from '#app/libraries/DOvuri_Lib/platform';
import { WB_IconCircle_WithoutLink } from '#app/libraries/DOvuri_Pat/WB_IconCircle_WithoutLink';
import { Button } from '#app/look/Button';
import { boolean, integer, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { AppUpdate_SetIgnored } from './check';
import './update.css';

/** Offers a newer version. One that must be installed cannot be set aside. */
export const Update = defineComponent({
  name: 'Update',
  props: {
    ...inputs({ IsMandatory: boolean, VersionNumber: text, VersionInteger: integer }),
    GoToUpdate: event<[IsIOS: boolean]>(),
    UpdateLater: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    // The platform goes along with the event, because the download address is asked for per
    // platform.
    const OnClick_Update = () => raise(props.GoToUpdate, Platform_IsiOS());
    async function OnClick_Later() {
      // Stored before the event is raised: the parent may leave this screen at once, and if
      // storing fails the screen stays. Of `own` only the version's text and number are used.
      await AppUpdate_SetIgnored(own);
      await raise(props.UpdateLater);
    }
    // `IsMandatory` changes the title and the text, and leaves out the second button, the only
    // path to `AppUpdate_SetIgnored` here.
    return () => (
      <>
        <div class="update-state">
          <WB_IconCircle_WithoutLink>
            {{ icon: () => <Icon name="system_update" /> }}
          </WB_IconCircle_WithoutLink>
          <h2>{own.IsMandatory ? 'Deze update is nodig' : 'Er is een nieuwe versie'}</h2>
          <p>
            {own.IsMandatory
              ? `Installeer versie ${own.VersionNumber} om verder te gaan.`
              : `Versie ${own.VersionNumber} staat voor je klaar.`}
          </p>
        </div>
        <div class="update-buttons">
          <Button onClick={OnClick_Update}>{() => 'Nu bijwerken'}</Button>
          {!own.IsMandatory && (
            <Button kind="secondary" onClick={OnClick_Later}>
              {() => 'Later'}
            </Button>
          )}
        </div>
      </>
    );
  },
});
