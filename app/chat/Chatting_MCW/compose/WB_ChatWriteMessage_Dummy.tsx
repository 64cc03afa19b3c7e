import { defineComponent } from 'vue';
import { Icon } from '#app/platform/blocks/Icon';
import { MessageField } from './MessageField';

/** Keeps the place of the compose bar until it is known whether the user may write. */
export const WB_ChatWriteMessage_Dummy = defineComponent({
  name: 'WB_ChatWriteMessage_Dummy',
  setup: () => () => (
    <div class="composer chat-composer" inert>
      <div class="composer-line">
        <span class="icon-button">
          <Icon name="attach_file" />
        </span>
        <MessageField />
        <button type="button" class="icon-button composer-send" disabled>
          <Icon name="send" size={20} />
        </button>
      </div>
    </div>
  ),
});
