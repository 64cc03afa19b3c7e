import type { FunctionalComponent } from 'vue';

/** A count: nothing at 0, "99+" above 99. Red in the bottom bar, blue inside screens. */
export const Badge: FunctionalComponent<{ count: number; isRed?: boolean }> = ({ count, isRed }) =>
  count > 0 ? (
    <span class={['badge', count < 10 && 'badge-short', isRed && 'badge-red']}>
      {count > 99 ? '99+' : count}
    </span>
  ) : null;
Badge.props = { count: Number, isRed: Boolean };
