import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** What the app itself reports in a conversation, such as who was added. */
export const WB_ChatAutomaticMessage = defineComponent({
  name: 'WB_ChatAutomaticMessage',
  props: inputs({ Message: text }),
  setup: (props) => () => <div class="automatic">{props.Message}</div>,
});
