/*
 * Draws a checkbox that keeps its own ticked state and reports each change along with
 * `RowIdentifier`, so that a list can use one handler for all its rows.
 */
import { defineComponent } from 'vue';
import { boolean, longInteger, text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** `Label` names it for a screen reader, unless it stands inside a `label`. */
export const WB_CheckBox = defineComponent({
  name: 'WB_CheckBox',
  props: {
    ...inputs({ IsSelected: boolean, RowIdentifier: longInteger, Label: text }),
    CheckboxChanged: event<[IsSelected: boolean, RowIdentifier: number]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    function OnClick_Checkbox() {
      // Turned before the event is raised, so the host receives the new state: an unticked box
      // reports true.
      own.IsSelected = !own.IsSelected;
      return raise(props.CheckboxChanged, own.IsSelected, own.RowIdentifier);
    }
    return () => (
      <span class="checkbox">
        <input
          type="checkbox"
          aria-label={own.Label || undefined}
          checked={own.IsSelected}
          onChange={OnClick_Checkbox}
        />
        <Icon name="check" size={20} />
      </span>
    );
  },
});
