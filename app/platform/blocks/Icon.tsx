import type { FunctionalComponent } from 'vue';

/** A picture of the icon typeface by its name, such as "calendar_today", 24 px unless given; readers skip it. */
export const Icon: FunctionalComponent<{ name: string; size?: number; class?: unknown }> = ({
  name,
  size,
}) => (
  <span class="icon" aria-hidden="true" style={size ? { fontSize: `${size}px` } : undefined}>
    {name}
  </span>
);
Icon.props = ['name', 'size'];
