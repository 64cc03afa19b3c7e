import type { FunctionalComponent } from 'vue';

/** A picture of the icon typeface by its name, such as "calendar_today"; readers of the page skip it. */
export const Icon: FunctionalComponent<{ name: string }> = ({ name }) => (
  <span class="icon" aria-hidden="true">
    {name}
  </span>
);
Icon.props = ['name'];
