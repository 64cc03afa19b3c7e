import { dateOf } from '#app/platform';
import { WB_DatePicker } from '../dates/WB_DatePicker';
import { dateForm } from './dateForm';
import { wholeDay } from './selection';

export const WB_RequestTypeCreateDay = dateForm('WB_RequestTypeCreateDay', ({ StartDateTime }, change) => (
  <WB_DatePicker Date={dateOf(StartDateTime)} DatePicked={(date) => change(wholeDay(date))} />
));
