import type { FunctionalComponent, InputHTMLAttributes } from 'vue';

/** On or off, with effect at once: `<Switch aria-label="Planning" {...bound(AlertIsOn, OnChange)} />`. */
export const Switch: FunctionalComponent<InputHTMLAttributes> = (input) => (
  // biome-ignore lint/a11y/useAriaPropsForRole: a check box tells its state by itself
  <input type="checkbox" role="switch" class="switch" {...input} />
);
Switch.inheritAttrs = false;
