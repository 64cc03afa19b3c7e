import { dateOf } from '#app/platform';
import { WB_DatePicker } from '../dates/WB_DatePicker';
import { dateForm, endTimeField, startTimeField } from './dateForm';
import { atTime, onDate } from './selection';

/** Start and end on one date. */
export const WB_RequestTypeCreatePartOfDay = dateForm(
  'WB_RequestTypeCreatePartOfDay',
  ({ StartDateTime: start, EndDateTime: end }, change) => (
    <>
      <WB_DatePicker
        Date={dateOf(start)}
        DatePicked={(date) => change({ StartDateTime: onDate(start, date), EndDateTime: onDate(end, date) })}
      />
      <div class="fields">
        {startTimeField('Van', start, (time) => change({ StartDateTime: atTime(start, time) }))}
        {endTimeField('Tot', end, (time) => change({ EndDateTime: atTime(start, time) }))}
      </div>
    </>
  ),
);
