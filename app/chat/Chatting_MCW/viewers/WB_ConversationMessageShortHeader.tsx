/*
 * Reads one stored message by its id and draws its sender and time, with "Jij" for the user's own
 * messages. A change of the id refreshes the source, which asks for the id through a function and
 * so reads the new one.
 */
import { defineComponent } from 'vue';
import { Format_MessageDateTime } from '#app/libraries/DOvuri_Pat/dates';
import { currentUserId, text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { useMessage } from './shownFile';
import './viewers.css';

/** Who sent a message and when, in the place of a title. */
export const WB_ConversationMessageShortHeader = defineComponent({
  name: 'WB_ConversationMessageShortHeader',
  props: inputs({ LocalConversationMessageId: text }),
  setup(props) {
    const { own } = useBlock(props, {
      OnParametersChanged: (): unknown => GetLocalConversationMessageById.refresh(),
    });
    const GetLocalConversationMessageById = useMessage(() => own.LocalConversationMessageId);
    return () => {
      const { Id, CreatedBy, CreatedByUserDisplayName, CreatedOn } = GetLocalConversationMessageById.data;
      // While nothing is read, or when the phone lacks the message, the source holds a record of
      // defaults without an Id; a name and date drawn from that would be false.
      if (!Id) return null;
      return (
        <span class="message-short-header">
          <span class="trunc-text">{CreatedBy === currentUserId() ? 'Jij' : CreatedByUserDisplayName}</span>
          <time class="small text2">{Format_MessageDateTime(CreatedOn)}</time>
        </span>
      );
    };
  },
});
