import { dutchDateOf } from '#app/libraries/DOvuri_Lib/dates';
import { type DateTime, laterOf } from '#app/platform';
import { WB_DatePicker } from '../dates/WB_DatePicker';
import { formatDayOf } from '../formats';
import { dateForm, endTimeField, startTimeField } from './dateForm';
import { atTime, onDate } from './selection';

const untilLabel = (start: DateTime, end: DateTime) =>
  dutchDateOf(end) > dutchDateOf(start) ? `Tot ${formatDayOf(end)}` : 'Tot';

/** Start and end on one date. A stored end on a later day is named, and stays until a date is picked. */
export const WB_RequestTypeCreatePartOfDay = dateForm(
  'WB_RequestTypeCreatePartOfDay',
  ({ StartDateTime: start, EndDateTime: end }, change) => (
    <>
      <WB_DatePicker
        Date={dutchDateOf(start)}
        DatePicked={(date) => change({ StartDateTime: onDate(start, date), EndDateTime: onDate(end, date) })}
      />
      <div class="fields">
        {startTimeField('Van', start, (time) => change({ StartDateTime: atTime(start, time) }))}
        {endTimeField(untilLabel(start, end), end, (time) =>
          change({ EndDateTime: atTime(laterOf(start, end), time) }),
        )}
      </div>
    </>
  ),
);
