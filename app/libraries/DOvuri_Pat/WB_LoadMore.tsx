/*
 * Draws a button that raises `LoadMore` through `run`. While `isBusy` holds, the ring stands in
 * for the arrow.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { useBusy } from '#app/platform/blocks/busy';
import { Icon } from '#app/platform/blocks/Icon';
import { WB_Loading_DualRIng } from './WB_Loading_DualRIng';

/** The link at the end of a paged list. */
export const WB_LoadMore = defineComponent({
  name: 'WB_LoadMore',
  props: { ...inputs({ Text: text }), LoadMore: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const { isBusy, run } = useBusy(() => raise(props.LoadMore));
    // The label falls back to "Laad meer" when `Text` is empty, since the button then shows only
    // an icon or ring.
    return () => (
      <button type="button" class="load-more" aria-label={props.Text || 'Laad meer'} onClick={run}>
        {isBusy.value ? <WB_Loading_DualRIng class="ring-small" /> : <Icon name="expand_more" />}
        {props.Text}
      </button>
    );
  },
});
