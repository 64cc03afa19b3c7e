/*
 * Offers the fixed durations for do not disturb and marks the chosen one. Unlike the list of
 * messages it keeps the choice itself, in a reactive copy of the static rows, and tells the parent
 * only the code. The parent starts from the same firstDuration, as no event is raised for that
 * first mark.
 */
import { defineComponent, reactive } from 'vue';
import { MenuRow } from '#app/libraries/DOvuri_Pat/MenuRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { DoNotDisturbDuration } from '#app/users/DoNotDisturb_CS/staticLists';
import { DoNotDisturbDurationRec } from '../records';

/** Chosen until the user chooses another. */
export const firstDuration = DoNotDisturbDuration.rows[0].Code;

export const WB_DoNotDisturb_SnoozeDurations = defineComponent({
  name: 'WB_DoNotDisturb_SnoozeDurations',
  props: { DurationChanged: event<[Code: string]>() },
  setup(props) {
    const { raise } = useBlock(props);
    // New records are made for each instance, so marking a row does not touch the shared static
    // list.
    const DurationsList = reactive(
      DoNotDisturbDuration.rows.map(({ Code, Label }) =>
        DoNotDisturbDurationRec({ Code, Label, IsSelected: Code === firstDuration }),
      ),
    );
    // Sets the mark before raising the event, so the list shows the choice whatever the parent
    // does with it.
    function choose(Code: string) {
      // Goes over every row, so the former mark is cleared in the same pass: after choosing the
      // second of three codes the marks are false, true, false.
      for (const duration of DurationsList) duration.IsSelected = duration.Code === Code;
      return raise(props.DurationChanged, Code);
    }
    return () => (
      <WB_Section HasTitle HasMarginTop={false}>
        {{
          title: () => 'Hoe lang wil je geen meldingen?',
          content: () =>
            DurationsList.map(({ Code, Label, IsSelected }) => (
              <MenuRow key={Code} title={Label} isChosen={IsSelected} Click={() => choose(Code)} />
            )),
        }}
      </WB_Section>
    );
  },
});
