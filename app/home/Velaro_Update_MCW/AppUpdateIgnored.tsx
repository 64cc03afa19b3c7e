/*
 * Shows which app versions the user has set aside, with a button that forgets them. The list comes
 * from the local table through a source; the button empties the table and then has the source read
 * again, which redraws the text and the button.
 */
import { defineComponent } from 'vue';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Button } from '#app/look/Button';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { AppUpdate_ResetIgnored } from './check';
import { AppUpdateIgnored as SetAside } from './tables';

/** The versions that the user has set aside, and a way to forget them. */
export const AppUpdateIgnored = defineComponent({
  name: 'AppUpdateIgnored',
  setup(props) {
    useBlock(props);
    const GetAppUpdateIgnoreds = useSource([], () => SetAside.rows((q) => q.limit(50)));
    async function OnClick_Reset() {
      await AppUpdate_ResetIgnored();
      // Must follow the deletion: read earlier, the list could still hold the old rows.
      await GetAppUpdateIgnoreds.refresh();
    }
    return () => (
      <WB_ListItemContentRow_v2>
        {{
          // Two rows would read `1.9.0, 2.0.0`. Without rows the joined text is empty, and `||`
          // puts `Geen` in its place.
          title: () =>
            GetAppUpdateIgnoreds.data.map(({ VersionNumber }) => VersionNumber).join(', ') || 'Geen',
          right: () => (
            <Button
              kind="secondary"
              short
              disabled={GetAppUpdateIgnoreds.data.length === 0}
              onClick={OnClick_Reset}
            >
              {() => 'Vergeten'}
            </Button>
          ),
        }}
      </WB_ListItemContentRow_v2>
    );
  },
});
