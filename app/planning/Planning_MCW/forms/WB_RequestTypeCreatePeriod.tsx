import { dutchDateOf } from '#app/libraries/DOvuri_Lib/dates';
import { WB_DatePicker } from '../dates/WB_DatePicker';
import { dateForm, endTimeField, startTimeField } from './dateForm';
import './forms.css';
import { atTime, onDate } from './selection';

/** Start and end each on a date of their own. */
export const WB_RequestTypeCreatePeriod = dateForm(
  'WB_RequestTypeCreatePeriod',
  ({ StartDateTime: start, EndDateTime: end }, change) => (
    <>
      <div class="fields date-and-time">
        <WB_DatePicker
          Label="Begindatum"
          Date={dutchDateOf(start)}
          DatePicked={(date) => change({ StartDateTime: onDate(start, date) })}
        />
        {startTimeField('Begintijd', start, (time) => change({ StartDateTime: atTime(start, time) }))}
      </div>
      <div class="fields date-and-time">
        <WB_DatePicker
          Label="Einddatum"
          Date={dutchDateOf(end)}
          DatePicked={(date) => change({ EndDateTime: onDate(end, date) })}
        />
        {endTimeField('Eindtijd', end, (time) => change({ EndDateTime: atTime(end, time) }))}
      </div>
    </>
  ),
);
