/*
 * Shows a button with progress for each batch of unsent files in a conversation, and hands a
 * tapped batch to the host. The batches live in batches.ts; this block asks for a fresh look and
 * draws what is there.
 */
import { defineComponent, onBeforeMount, onBeforeUnmount } from 'vue';
import { logError, longInteger } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { onSynced } from '../../Chatting_MCS/arrivals';
import './attachments.css';
import { BatchProgress } from './BatchProgress';
import { type Batch, batchesIn, lookForUnsent } from './batches';

/** Above the compose bar: files that were sent off and are not all with the server. A tap shows them. */
export const UnsentFiles = defineComponent({
  name: 'UnsentFiles',
  props: { ...inputs({ LocalConversationId: longInteger }), Open: event<[Batch]>() },
  setup(props) {
    // A failed look is logged, and what was known stays drawn.
    const look = () =>
      lookForUnsent(props.LocalConversationId).catch((error) => logError('UnsentFiles', error));
    onBeforeMount(look);
    // Subscribes at once and hands the unsubscribing to the unmount hook; news of other
    // conversations is passed over.
    onBeforeUnmount(onSynced((id) => id === props.LocalConversationId && look()));
    return () =>
      batchesIn(props.LocalConversationId).map((batch) => (
        <button type="button" class="unsent-files" onClick={() => props.Open?.(batch)}>
          <BatchProgress batch={batch} />
          <Icon name="chevron_right" />
        </button>
      ));
  },
});
