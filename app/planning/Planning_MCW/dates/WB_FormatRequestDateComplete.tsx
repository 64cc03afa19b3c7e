import { defineComponent } from 'vue';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { Format_Hours, formatDayOf } from '../formats';
import { spanInputs } from './spanInputs';
import { WB_ArrowGrey } from './WB_ArrowGrey';
import { WB_FormatDateWithTime } from './WB_FormatDateWithTime';

const dayWith = (moment: DateTime, time = Format_Hours(moment)) => (
  <span class="moments">
    <span class="text-font--semi-bold">{formatDayOf(moment)}</span>{' '}
    <span class="leave-request-hour">{time}</span>
  </span>
);

/** A request's span from start to end, for its detail. */
export const WB_FormatRequestDateComplete = defineComponent({
  name: 'WB_FormatRequestDateComplete',
  props: spanInputs,
  setup: (props) => () => {
    const { RequestTypeId, StartDateTime, EndDateTime } = props;
    if (RequestTypeId === RequestType.day) return dayWith(StartDateTime, 'Hele dag');
    if (RequestTypeId !== RequestType.period)
      return <WB_FormatDateWithTime StartDateTime={StartDateTime} EndDateTime={EndDateTime} />;
    return (
      <span class="moments">
        {dayWith(StartDateTime)} <WB_ArrowGrey /> {dayWith(EndDateTime)}
      </span>
    );
  },
});
