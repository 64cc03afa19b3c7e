import { defineComponent } from 'vue';
import { dateOf, dateTime, formatDateTime } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Format_Date } from '../formats';
import './dates.css';

/** As the phone's own clock shows it: this has happened, and is nothing that the stores plan. */
export const WB_FormaRequestDateTimeRequested = defineComponent({
  name: 'WB_FormaRequestDateTimeRequested',
  props: inputs({ DateTime: dateTime }),
  setup: (props) => () => (
    <time class="moments" datetime={props.DateTime}>
      <span>{Format_Date(dateOf(props.DateTime))}</span>{' '}
      <span class="leave-request-hour">{formatDateTime(props.DateTime, 'HH:mm')}</span>
    </time>
  ),
});
