/*
 * Chooses how to write a span by the type of the request: a whole day as a date with a fixed text,
 * a period as two days with their hours, and the rest through WB_FormatDateWithTime.
 */
import { defineComponent } from 'vue';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import type { DateTime } from '#app/platform';
import { dayBegunAt, Format_Date, Format_Hours, formatDayOf } from '../formats';
import { spanInputs } from './spanInputs';
import { WB_ArrowGrey } from './WB_ArrowGrey';
import { WB_FormatDateWithTime } from './WB_FormatDateWithTime';

const dayWith = (day: string, time: string) => (
  <span class="moments">
    <span class="text-font--semi-bold">{day}</span> <span class="leave-request-hour">{time}</span>
  </span>
);
const dayAndTime = (moment: DateTime) => dayWith(formatDayOf(moment), Format_Hours(moment));

/** A request's span from start to end, for its detail. */
export const WB_FormatRequestDateComplete = defineComponent({
  name: 'WB_FormatRequestDateComplete',
  props: spanInputs,
  setup: (props) => () => {
    const { RequestTypeId, StartDateTime, EndDateTime } = props;
    // The end is ignored, as a whole day has none. dayBegunAt adds twelve hours before it takes
    // the Dutch date, so a start at 22:00 on the 2nd still shows the 3rd.
    if (RequestTypeId === RequestType.day) return dayWith(Format_Date(dayBegunAt(StartDateTime)), 'Hele dag');
    // An unknown type also lands here and is still shown.
    if (RequestTypeId !== RequestType.period)
      return <WB_FormatDateWithTime StartDateTime={StartDateTime} EndDateTime={EndDateTime} />;
    // A period names the day of its end even when that is the day of its start.
    return (
      <span class="moments">
        {dayAndTime(StartDateTime)}{' '}
        <span class="moments moments-end">
          <WB_ArrowGrey /> {dayAndTime(EndDateTime)}
        </span>
      </span>
    );
  },
});
