/*
 * Writes a span for a list row with the same choice by type as WB_FormatRequestDateComplete, so a
 * new type has to be handled in both. The branches here share the stacked class, which sets the
 * day or start apart from what follows.
 */
import { defineComponent } from 'vue';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import { dayBegunAt, Format_Date, Format_Hours, formatDayOf } from '../formats';
import { spanInputs } from './spanInputs';
import { WB_ArrowGrey } from './WB_ArrowGrey';
import { WB_FormatDateWithTime } from './WB_FormatDateWithTime';

/** A request's span in the two lines of a list row. */
export const WB_FormatRequestDateShort = defineComponent({
  name: 'WB_FormatRequestDateShort',
  props: spanInputs,
  setup: (props) => () => {
    const { RequestTypeId, StartDateTime: start, EndDateTime: end } = props;
    // Decided before the end is read, because a whole day carries a null end that must not be
    // shown.
    if (RequestTypeId === RequestType.day) {
      return (
        <span class="moments moments-stacked">
          <span class="text-font--semi-bold">{Format_Date(dayBegunAt(start))}</span>{' '}
          <span class="leave-request-hour">Hele dag</span>
        </span>
      );
    }
    if (RequestTypeId !== RequestType.period)
      return <WB_FormatDateWithTime StartDateTime={start} EndDateTime={end} IsTimeOnNewLine />;
    // A period from 3 April 2018 09:00 to 5 April 17:00 puts 03-04-2018 and 09:00 in the first
    // part, and the arrow with 05-04-2018 and 17:00 in the second, each date after its weekday.
    return (
      <span class="moments moments-stacked">
        <span>
          <span class="text-font--semi-bold">{formatDayOf(start)}</span>{' '}
          <span class="leave-request-hour">{Format_Hours(start)}</span>
        </span>{' '}
        <span class="leave-request-hour">
          <WB_ArrowGrey /> {formatDayOf(end)} {Format_Hours(end)}
        </span>
      </span>
    );
  },
});
