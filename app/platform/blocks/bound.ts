import type { Ref } from 'vue';

/**
 * Binds an `input` or `textarea` to a variable, a check box to a boolean one:
 * `<input {...bound(SearchKeyword, OnChange_Search)} />`, `{...bound(toRef(own.Post, 'Title'))}`.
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
      onInput: ({ target }: Event) => take((target as HTMLInputElement).value),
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
