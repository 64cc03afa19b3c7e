/*
 * Draws one header button whose look and effect are set separately: `IsSymbolACross` picks the
 * icon with its spoken label, and `BackButtonHasDifferentBehavior` picks between the host's event
 * and plain navigation back.
 */
import { defineComponent } from 'vue';
import { boolean, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { navigateBack } from '#app/platform/screens/navigation';

/** The arrow or cross in the left corner of a header. */
export const MenuIcon = defineComponent({
  name: 'MenuIcon',
  props: {
    ...inputs({ IsSymbolACross: boolean, BackButtonHasDifferentBehavior: boolean, MenuAction: text }),
    BackButton: event(),
  },
  setup(props) {
    const { raise } = useBlock(props);
    // The flag decides, not the presence of a listener: while it is down, a host that listens to
    // `BackButton` is not told and the app navigates back.
    function OnClick_MenuIcon() {
      return props.BackButtonHasDifferentBehavior ? raise(props.BackButton) : navigateBack();
    }
    return () => (
      <button
        type="button"
        class={['header-button', props.MenuAction]}
        aria-label={props.IsSymbolACross ? 'Sluiten' : 'Terug'}
        onClick={OnClick_MenuIcon}
      >
        <Icon name={props.IsSymbolACross ? 'close' : 'arrow_back'} />
      </button>
    );
  },
});
