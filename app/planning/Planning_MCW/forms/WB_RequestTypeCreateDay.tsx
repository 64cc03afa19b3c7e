/*
 * Gives dateForm a single date picker; a pick replaces the start and also clears any end left from
 * another type.
 */
import { WB_DatePicker } from '../dates/WB_DatePicker';
import { dayBegunAt } from '../formats';
import { dateForm } from './dateForm';
import { wholeDay } from './selection';

export const WB_RequestTypeCreateDay = dateForm('WB_RequestTypeCreateDay', ({ StartDateTime }, change) => (
  <WB_DatePicker Date={dayBegunAt(StartDateTime)} DatePicked={(date) => change(wholeDay(date))} />
));
