import type { FunctionalComponent } from 'vue';
import { Icon } from '../platform/blocks/Icon';

/** Label above, an `input`, `textarea` or `button` as its content, and what is wrong with it below. */
export const Field: FunctionalComponent<{ label: string; icon?: string; error?: string; class?: unknown }> = (
  { label, icon, error },
  { slots },
) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: its control is the content that the host gives
  <label class={['field', error && 'wrong']}>
    <span class="field-label">{label}</span>
    <span class="field-control">
      {icon && <Icon name={icon} />}
      {slots.default?.()}
    </span>
    {error && (
      <span class="field-error" role="alert">
        <Icon name="error" size={20} />
        {error}
      </span>
    )}
  </label>
);
Field.props = ['label', 'icon', 'error'];
