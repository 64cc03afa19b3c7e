import type { FunctionalComponent } from 'vue';
import { Icon } from '#app/platform/blocks/Icon';
import './dates.css';

/** Stands between a start and an end. */
export const WB_ArrowGrey: FunctionalComponent = () => (
  <span class="arrow-grey" role="img" aria-label="tot">
    <Icon name="arrow_forward" size={16} />
  </span>
);
