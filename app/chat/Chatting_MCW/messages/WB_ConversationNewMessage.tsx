import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';

/** How many messages came while the user was reading further up. */
export const WB_ConversationNewMessage = defineComponent({
  name: 'WB_ConversationNewMessage',
  props: inputs({ LoadMoreText: text }),
  setup: (props) => () => (
    <span class="chat-new" role="status">
      {props.LoadMoreText}
    </span>
  ),
});
