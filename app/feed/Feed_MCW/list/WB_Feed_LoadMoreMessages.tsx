/*
 * Draws a failed row whose retry raises `LoadMore`, so the fetching itself is left to the block
 * that places it.
 */
import { defineComponent } from 'vue';
import { FailedRow } from '#app/look/SourceView';
import { event, useBlock } from '#app/platform/blocks/blocks';

/** Stands where posts did not come. */
export const WB_Feed_LoadMoreMessages = defineComponent({
  name: 'WB_Feed_LoadMoreMessages',
  props: { LoadMore: event() },
  setup(props) {
    const { raise } = useBlock(props);
    return () => <FailedRow retry={() => raise(props.LoadMore)} />;
  },
});
