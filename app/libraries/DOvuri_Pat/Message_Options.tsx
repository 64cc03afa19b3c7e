/*
 * Draws a small button that hands its own `MessageIdentifier` back to the host when tapped, so one
 * handler can serve a whole list of messages.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** The icon beside a message or comment that opens its options. */
export const Message_Options = defineComponent({
  name: 'Message_Options',
  props: { ...inputs({ MessageIdentifier: text }), OptionClicked: event<[string]>() },
  setup(props) {
    // Without a listener the optional call does nothing, and the button still shows.
    const OnClick_Options = () => props.OptionClicked?.(props.MessageIdentifier);
    return () => (
      <button type="button" class="icon-button" aria-label="Opties" onClick={OnClick_Options}>
        <Icon name="more_horiz" size={20} />
      </button>
    );
  },
});
