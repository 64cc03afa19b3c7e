/*
 * Draws a ring while a picture is being loaded and a still picture sign otherwise; a click handler
 * given by the parent lands on the outer span, which lets StoredPicture retry on a tap.
 */
import { defineComponent } from 'vue';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { boolean } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import './viewers.css';

/** Stands where a picture is not there, or not yet. */
export const WB_ChatEmptyImage = defineComponent({
  name: 'WB_ChatEmptyImage',
  props: inputs({ ShowLoading: boolean }),
  setup: (props) => () => (
    <span class="chat-message--empty">
      {props.ShowLoading ? <WB_Loading_DualRIng /> : <Icon name="image" size={32} />}
    </span>
  ),
});
