import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { JS_ClearInput } from './fileInputs';

/** A cross that takes the chosen file out of an upload widget. */
export const WB_ClearInput = defineComponent({
  name: 'WB_ClearInput',
  props: inputs({ UploadFileWidgetId: text }),
  setup: (props) => () => (
    <button
      type="button"
      class="icon-button"
      aria-label="Bestand weghalen"
      onClick={() => JS_ClearInput(props.UploadFileWidgetId)}
    >
      <Icon name="close" />
    </button>
  ),
});
