/*
 * Draws a list of options as rows with a radio button, of which the one whose `Id` equals `chosen`
 * is marked. It remembers nothing: a click passes the `Id` to `onChoose`, and the mark moves only
 * when the caller hands in another `chosen`.
 */
import type { FunctionalComponent } from 'vue';
import { rowContent } from '#app/libraries/DOvuri_Pat/listRow';
import { WB_RadioButton } from '#app/libraries/DOvuri_Pat/WB_RadioButton';
import { Icon } from '#app/platform/blocks/Icon';

export interface Option {
  Id: number;
  icon: string;
  title: string;
  description: string;
}
interface Props {
  options: Option[];
  chosen: number;
  onChoose: (RowIdentifier: number) => unknown;
}

/** What every choice begins with: the ways to choose, of which one holds. */
export const OptionRows: FunctionalComponent<Props> = ({ options, chosen, onChoose }) => (
  <div class="section margin-top0">
    {options.map(({ Id, icon, title, description }) => (
      // biome-ignore lint/a11y/noLabelWithoutControl: the control is the radio button
      <label class="row row-button" key={Id}>
        {rowContent({
          left: () => (
            <span class="icon-circle">
              <Icon name={icon} />
            </span>
          ),
          title: () => title,
          content: () => description,
          right: () => (
            <WB_RadioButton Label={title} RowIdentifier={Id} IsSelected={Id === chosen} Click={onChoose} />
          ),
        })}
      </label>
    ))}
  </div>
);
// Declared, `onChoose` arrives as a prop; Vue would otherwise also treat a name that begins with
// "on" as a listener for the outer element.
OptionRows.props = ['options', 'chosen', 'onChoose'];
