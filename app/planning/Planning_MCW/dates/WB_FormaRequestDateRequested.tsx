import { defineComponent } from 'vue';
import { dateTime } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { formatDayOf } from '../formats';

export const WB_FormaRequestDateRequested = defineComponent({
  name: 'WB_FormaRequestDateRequested',
  props: inputs({ DateTime: dateTime }),
  setup: (props) => () => <time datetime={props.DateTime}>{formatDayOf(props.DateTime)}</time>,
});
