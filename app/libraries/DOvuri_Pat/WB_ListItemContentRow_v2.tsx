import { defineComponent } from 'vue';
import { tappable } from '#app/look/tappable';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { rowContent, rowSlots } from './listRow';

/** A list row that is a button while its host listens to `Click`; a tap on a control inside it stays there. */
export const WB_ListItemContentRow_v2 = defineComponent({
  name: 'WB_ListItemContentRow_v2',
  props: { Click: event() },
  slots: rowSlots,
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const OnClick_Row = () => raise(props.Click);
    return () => {
      const { row, text } = tappable(props.Click && OnClick_Row);
      return (
        <div class={['row', props.Click && 'row-button']} {...row}>
          {rowContent(slots, text)}
        </div>
      );
    };
  },
});
