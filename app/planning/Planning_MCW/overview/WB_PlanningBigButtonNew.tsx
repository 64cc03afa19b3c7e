/*
 * Draws a large button with an icon above or beside its title, and raises `Click` through the
 * block. `ExtendedClass` is added to the fixed class, so a caller can colour one button without
 * losing the shared look.
 */
import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import './overview.css';

export const WB_PlanningBigButtonNew = defineComponent({
  name: 'WB_PlanningBigButtonNew',
  props: { ...inputs({ Title: text, MaterialIconNameId: text, ExtendedClass: text }), Click: event() },
  setup(props) {
    const { raise } = useBlock(props);
    return () => (
      <button
        type="button"
        class={['planning-big-button-new', props.ExtendedClass]}
        onClick={() => raise(props.Click)}
      >
        <Icon name={props.MaterialIconNameId} class="planning-big-button-new-icon" />
        <span class="planning-big-button-new-title">{props.Title}</span>
      </button>
    );
  },
});
