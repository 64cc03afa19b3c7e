import { defineComponent } from 'vue';
import { dateOf, dateTime } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Format_Date } from '../formats';

/** As the phone's own clock shows it: this happens, and is nothing that the stores plan. */
export const WB_FormaRequestDateRequested = defineComponent({
  name: 'WB_FormaRequestDateRequested',
  props: inputs({ DateTime: dateTime }),
  setup: (props) => () => <time datetime={props.DateTime}>{Format_Date(dateOf(props.DateTime))}</time>,
});
