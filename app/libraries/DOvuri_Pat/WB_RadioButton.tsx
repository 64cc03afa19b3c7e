/*
 * Draws a toggle button from `IsSelected` and raises `Click` with `RowIdentifier`, so one handler
 * can serve many rows. It keeps no selection itself: a tap changes nothing until the host passes a
 * new `IsSelected`.
 */
import { defineComponent } from 'vue';
import { boolean, longInteger, text } from '#app/platform';
import { event, inputs, places, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** A round marker; its host decides what is selected. `Label` names it for a screen reader. */
export const WB_RadioButton = defineComponent({
  name: 'WB_RadioButton',
  props: {
    ...inputs({ IsSelected: boolean, RowIdentifier: longInteger, Label: text }),
    Click: event<[RowIdentifier: number]>(),
  },
  slots: places<'content'>(),
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const OnClick_Marker = () => raise(props.Click, props.RowIdentifier);
    // Content from the host replaces the check mark in both states. An empty `Label` leaves the
    // attribute out, so that it does not blank the button's name.
    return () => (
      <button
        type="button"
        aria-label={props.Label || undefined}
        aria-pressed={props.IsSelected}
        class={['radio', props.IsSelected && 'active']}
        onClick={OnClick_Marker}
      >
        {slots.content?.() ?? (props.IsSelected && <Icon name="check" size={20} />)}
      </button>
    );
  },
});
