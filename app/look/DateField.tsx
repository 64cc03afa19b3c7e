import type { FunctionalComponent } from 'vue';
import { type DateOnly, nullDate, weekdayOf } from '../platform/records/dateTime';
import { PickerField } from './PickerField';
import { vantTexts } from './vantTexts';

interface Props {
  label: string;
  /** The null date while none is chosen. */
  value: DateOnly;
  prompt?: string;
  error?: string;
  id?: string;
  onPick?: (date: DateOnly) => unknown;
}

const written = (date: DateOnly) =>
  `${vantTexts.vanCalendar.weekdays[weekdayOf(date)]} ${date.split('-').reverse().join('-')}`;

/** A day, chosen with the phone's own picker and shown as "Vr 19-12-2025". */
export const DateField: FunctionalComponent<Props> = ({ label, value, prompt, error, id, onPick }) => {
  const date = value === nullDate ? '' : value;
  // without a last day a keyboard types years of six digits
  const input = { type: 'date', id, value: date, max: '9999-12-31' };
  return (
    <PickerField
      {...input}
      label={label}
      icon="date_range"
      shown={date && written(date)}
      prompt={prompt || 'Kies een datum'}
      error={error}
      onPick={(picked) => onPick?.(picked || nullDate)}
    />
  );
};
DateField.props = ['label', 'value', 'prompt', 'error', 'id', 'onPick'];
