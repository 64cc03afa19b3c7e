/*
 * Draws an icon button with a spoken label, since the icon alone says nothing to a screen reader.
 * A click only raises Event_ScrollDownClick; the scrolling is done by the block that listens.
 */
import { defineComponent } from 'vue';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** Leads back to the newest message. */
export const WB_DisplayScrollDown = defineComponent({
  name: 'WB_DisplayScrollDown',
  props: { Event_ScrollDownClick: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_ScrollDown = () => raise(props.Event_ScrollDownClick);
    return () => (
      <button
        type="button"
        class="icon-button"
        aria-label="Naar het nieuwste bericht"
        onClick={OnClick_ScrollDown}
      >
        <Icon name="keyboard_arrow_down" />
      </button>
    );
  },
});
