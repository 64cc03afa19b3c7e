/*
 * Draws a header button with a plus sign and passes a tap to the host as `Create`. It keeps no
 * state and navigates nowhere itself, so what gets created is up to the host.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

export const MenuIcon_Create = defineComponent({
  name: 'MenuIcon_Create',
  props: { ...inputs({ ExtendedClass: text }), Create: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_Create = () => raise(props.Create);
    return () => (
      <button
        type="button"
        class={['header-button', props.ExtendedClass]}
        aria-label="Toevoegen"
        onClick={OnClick_Create}
      >
        <Icon name="add" />
      </button>
    );
  },
});
