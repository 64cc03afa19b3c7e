import { defineComponent } from 'vue';
import { dateTime } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Format_Hours, formatDayOf } from '../formats';
import './dates.css';

export const WB_FormaRequestDateTimeRequested = defineComponent({
  name: 'WB_FormaRequestDateTimeRequested',
  props: inputs({ DateTime: dateTime }),
  setup: (props) => () => (
    <time class="moments" datetime={props.DateTime}>
      <span>{formatDayOf(props.DateTime)}</span>{' '}
      <span class="leave-request-hour">{Format_Hours(props.DateTime)}</span>
    </time>
  ),
});
