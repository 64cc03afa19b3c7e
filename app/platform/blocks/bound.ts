import type { Ref } from 'vue';
import { nullDate, nullTime } from '../records/dateTime';

/** What an input that the user has emptied stands for. */
const nullOf: Record<string, string> = { date: nullDate, time: nullTime };

/**
 * Binds an `input` or `textarea` to a variable, a check box to a boolean one:
 * `<input type="time" {...bound(StartTime, Handler_StartTime)} />`, `{...bound(toRef(own.Post, 'Title'))}`.
 * The variable holds what the user did before the handler runs; writing it back resets the widget.
 */
export function bound<T extends string | boolean>(variable: Ref<T>, changed?: (value: T) => unknown) {
  const take = (value: string | boolean) => {
    variable.value = value as T;
    return changed?.(value as T);
  };
  if (typeof variable.value !== 'boolean') {
    return {
      value: variable.value,
      onInput({ target }: Event) {
        const { value, type } = target as HTMLInputElement;
        return take(value || (nullOf[type] ?? ''));
      },
    };
  }
  return {
    checked: variable.value,
    onChange({ target }: Event) {
      const box = target as HTMLInputElement;
      const wanted = box.checked;
      // only the variable moves it: a change that is undone at once would never be drawn
      box.checked = !wanted;
      return take(wanted);
    },
  };
}

/** The same for a date input, which is empty while its variable holds the null date. */
export const boundDate = (variable: Ref<string>, changed?: (value: string) => unknown) => ({
  ...bound(variable, changed),
  value: variable.value === nullDate ? '' : variable.value,
});
