import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import './shared.css';

/** The way back to editing; `Subject` tells a screen reader what, where a screen has several. */
export const WB_EditSection = defineComponent({
  name: 'WB_EditSection',
  props: { ...inputs({ Subject: text }), OnNotify: event() },
  setup(props) {
    const { raise } = useBlock(props);
    return () => (
      <button type="button" class="link edit-section" onClick={() => raise(props.OnNotify)}>
        <Icon name="edit" size={18} />
        Wijzigen
        <span class="only-heard">{props.Subject}</span>
      </button>
    );
  },
});
