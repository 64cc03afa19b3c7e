import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

/** A band with an icon and a text; `ExtendedClass` "warning" gives it the warning colours. */
export const WB_IconMessage = defineComponent({
  name: 'WB_IconMessage',
  props: inputs({ Message: text, MaterialIconNameId: text, ExtendedClass: text }),
  setup: (props) => () => (
    <div class={['icon-message', props.ExtendedClass]}>
      <Icon name={props.MaterialIconNameId} size={20} />
      <span>{props.Message}</span>
    </div>
  ),
});
