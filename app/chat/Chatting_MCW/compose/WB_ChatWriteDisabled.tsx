import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import './compose.css';

/** Stands in place of the compose bar when the user may not write. */
export const WB_ChatWriteDisabled = defineComponent({
  name: 'WB_ChatWriteDisabled',
  props: inputs({ DisabledMessage: text }),
  setup: (props) => () => <p class="composer chat-message--disabled">{props.DisabledMessage}</p>,
});
