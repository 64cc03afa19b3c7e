import { defineComponent, type PropType } from 'vue';
import { Field } from './Field';

/**
 * The phone's own date or time picker, lying unseen over the value as the app writes it: the picker's text would
 * follow the phone's language. `DateField` and `TimeField` are made of it.
 */
export const PickerField = defineComponent({
  name: 'PickerField',
  inheritAttrs: false,
  props: {
    label: { type: String, required: true },
    icon: { type: String, required: true },
    /** The value as the user reads it; empty shows the prompt. */
    shown: { type: String, required: true },
    prompt: { type: String, required: true },
    error: String,
    onPick: Function as PropType<(value: string) => unknown>,
  },
  setup(props, { attrs }) {
    const picked = ({ target }: Event) => props.onPick?.((target as HTMLInputElement).value);
    return () => (
      <Field label={props.label} icon={props.icon} error={props.error} class="picker-field">
        {() => (
          <>
            <input {...attrs} placeholder={props.prompt} onInput={picked} />
            <span class={['picker-value', !props.shown && 'text2']} aria-hidden="true">
              {props.shown || props.prompt}
            </span>
          </>
        )}
      </Field>
    );
  },
});
