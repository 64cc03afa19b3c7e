/*
 * Shows a date field and passes on what is picked, keeping the pick as its own value as well.
 */
import { defineComponent } from 'vue';
import { DateField } from '#app/look/DateField';
import { type DateOnly, date, startingAt, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';

/** Takes any date: whoever sends the request judges it. */
export const WB_DatePicker = defineComponent({
  name: 'WB_DatePicker',
  props: {
    ...inputs({ Date: date, Prompt: text, Label: startingAt(text, 'Datum') }),
    DatePicked: event<[DateOnly]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    function Handler_OnChangeDateInput(picked: DateOnly) {
      // Comes before the event, so that the field's value is already the picked date when the host
      // starts to handle it.
      own.Date = picked;
      return raise(props.DatePicked, picked);
    }
    return () => (
      <DateField label={own.Label} value={own.Date} prompt={own.Prompt} onPick={Handler_OnChangeDateInput} />
    );
  },
});
