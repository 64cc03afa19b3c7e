import type { FunctionalComponent } from 'vue';
import { nullTime, type TimeOnly } from '../platform/records/dateTime';
import { PickerField } from './PickerField';

interface Props {
  label: string;
  /** Empty while none is chosen: the null time is midnight. */
  value: TimeOnly;
  prompt?: string;
  error?: string;
  id?: string;
  onPick?: (time: TimeOnly) => unknown;
}

/** A time of day, chosen with the phone's own picker and shown as "17:30". An emptied field picks midnight. */
export const TimeField: FunctionalComponent<Props> = ({ label, value, prompt, error, id, onPick }) => {
  const input = { type: 'time', id, value: value.slice(0, 5) };
  return (
    <PickerField
      {...input}
      label={label}
      icon="access_time"
      shown={input.value}
      prompt={prompt || 'Kies tijd'}
      error={error}
      onPick={(picked) => onPick?.(picked ? `${picked.slice(0, 5)}:00` : nullTime)}
    />
  );
};
TimeField.props = ['label', 'value', 'prompt', 'error', 'id', 'onPick'];
