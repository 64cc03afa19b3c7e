/*
 * Draws one choice as a row with its label and a radio button on the right; both the row and the
 * button receive the same Click.
 */
import type { FunctionalComponent } from 'vue';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_RadioButton } from '#app/libraries/DOvuri_Pat/WB_RadioButton';

/** One of several choices: the whole row takes the tap. */
export const ChoiceRow: FunctionalComponent<{ Label: string; IsSelected: boolean; Click: () => unknown }> = (
  choice,
) => (
  <WB_ListItemContentRow_v2 class="row-plain" Click={choice.Click}>
    {{ title: () => choice.Label, right: () => <WB_RadioButton {...choice} /> }}
  </WB_ListItemContentRow_v2>
);
// TypeScript types are gone at run time, so Vue needs the names here; without the list it would
// treat every attribute that is passed as a prop.
ChoiceRow.props = ['Label', 'IsSelected', 'Click'];
