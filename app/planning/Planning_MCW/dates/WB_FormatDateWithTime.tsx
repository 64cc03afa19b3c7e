/*
 * Writes the start's day, its hours and the end's hours, with days and hours taken in Dutch time.
 * IsTimeOnNewLine and ExtendedClass only change the classes, not the text.
 */
import { defineComponent } from 'vue';
import { dutchDateOf } from '#app/libraries/DOvuri_Lib/dates';
import { boolean, dateTime, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Format_Hours, formatDayOf } from '../formats';
import { WB_ArrowGrey } from './WB_ArrowGrey';

/** A day with a start and an end; an end on another day names that day too. */
export const WB_FormatDateWithTime = defineComponent({
  name: 'WB_FormatDateWithTime',
  props: inputs({
    StartDateTime: dateTime,
    EndDateTime: dateTime,
    IsTimeOnNewLine: boolean,
    ExtendedClass: text,
  }),
  setup: (props) => () => {
    const { StartDateTime: start, EndDateTime: end } = props;
    // Compares the Dutch days, not the text of the moments. From 22:00 to 02:00 the end gets its
    // own day in front; from 09:00 to 17:00 this stays empty. The space belongs to the day, so it
    // goes when the day does.
    const endDay = dutchDateOf(end) === dutchDateOf(start) ? '' : `${formatDayOf(end)} `;
    return (
      <span class={['moments', props.IsTimeOnNewLine && 'moments-stacked', props.ExtendedClass]}>
        <span class="shift-request-datetime-date">{formatDayOf(start)}</span>{' '}
        <span class="shift-request-datetime-time">
          {Format_Hours(start)} <WB_ArrowGrey /> <span class="moment-end">{endDay + Format_Hours(end)}</span>
        </span>
      </span>
    );
  },
});
