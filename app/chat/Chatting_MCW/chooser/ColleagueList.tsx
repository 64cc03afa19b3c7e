/*
 * Shows one row per colleague and hands a tapped colleague to the parent through Click. It keeps
 * no state: the parent owns the choice and passes a new `selected` to move the marks. Row and mark
 * share one tap handler.
 */
import { defineComponent, type PropType } from 'vue';
import { WB_RadioButton } from '#app/libraries/DOvuri_Pat/WB_RadioButton';
import { event } from '#app/platform/blocks/blocks';
import { PersonRow } from '../panel/PersonRow';
import type { ConversationUser_DisplayRec } from '../records';

type Colleague = ConversationUser_DisplayRec;

/** Colleagues to tap; with `selected` each has a mark that tells whether they are among those. */
export const ColleagueList = defineComponent({
  name: 'ColleagueList',
  props: {
    colleagues: { type: Array as PropType<Colleague[]>, required: true },
    selected: Array as PropType<Colleague[]>,
    Click: event<[Colleague]>(),
  },
  setup(props) {
    function row(colleague: Colleague) {
      const tap = () => props.Click?.(colleague);
      // Gives nothing without `selected`, so the row stays bare. The test compares objects, not
      // ids: `selected` must hold the same objects as `colleagues`, or a chosen person looks
      // unchosen.
      const mark = () =>
        props.selected && (
          <WB_RadioButton
            Label={`${colleague.Name} kiezen`}
            IsSelected={props.selected.includes(colleague)}
            Click={tap}
          />
        );
      return (
        <PersonRow key={colleague.UserId} person={colleague} Click={tap}>
          {{ right: mark }}
        </PersonRow>
      );
    }
    return () => <div class="section">{props.colleagues.map(row)}</div>;
  },
});
