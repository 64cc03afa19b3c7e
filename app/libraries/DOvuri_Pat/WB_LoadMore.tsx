import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** The link at the end of a paged list. */
export const WB_LoadMore = defineComponent({
  name: 'WB_LoadMore',
  props: { ...inputs({ Text: text }), LoadMore: event() },
  setup(props) {
    const { raise } = useBlock(props);
    const OnClick_LoadMore = () => raise(props.LoadMore);
    return () => (
      <button
        type="button"
        class="load-more"
        aria-label={props.Text || 'Laad meer'}
        onClick={OnClick_LoadMore}
      >
        <Icon name="expand_more" />
        {props.Text}
      </button>
    );
  },
});
