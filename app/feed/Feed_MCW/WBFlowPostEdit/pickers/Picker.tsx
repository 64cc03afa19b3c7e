import type { FunctionalComponent } from 'vue';
import { Icon } from '#app/platform/blocks/Icon';

/** The place of one kind of attachment: a tile among the others, and a whole line once it holds something. */
export const Picker: FunctionalComponent<{ isFilled: boolean }> = ({ isFilled }, { slots }) => (
  <div class={['post-edit-picker', isFilled && 'filled']}>{slots.default?.()}</div>
);
Picker.props = ['isFilled'];

export const tileContent = (icon: string, caption: string) => [<Icon name={icon} />, caption];

export const addTile = (icon: string, caption: string, isEnabled: boolean, add: () => unknown) => (
  <button type="button" key="add" class="add-tile" disabled={!isEnabled} onClick={add}>
    {tileContent(icon, caption)}
  </button>
);
