import type { FunctionalComponent } from 'vue';
import { rowContent } from '#app/libraries/DOvuri_Pat/listRow';
import { WB_CheckBox } from '#app/libraries/DOvuri_Pat/WB_CheckBox';
import { Avatar } from '#app/look/Avatar';

interface Props {
  title: string;
  description?: string;
  picture?: Uint8Array;
  isTicked: boolean;
  onTick: (isTicked: boolean) => unknown;
}

/** One of several things that can be chosen together; the whole row is its check box. */
export const TickRow: FunctionalComponent<Props> = ({ title, description, picture, isTicked, onTick }) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: the control is in the check box
  <label class="row row-button">
    {rowContent({
      left: () => !!picture?.length && <Avatar Name={title} Image={picture} />,
      title: () => title,
      content: () => description || undefined,
      right: () => <WB_CheckBox IsSelected={isTicked} CheckboxChanged={onTick} />,
    })}
  </label>
);
TickRow.props = ['title', 'description', 'picture', 'isTicked', 'onTick'];
