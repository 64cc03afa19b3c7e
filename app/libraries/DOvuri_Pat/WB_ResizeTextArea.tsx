/*
 * Sets limits on a text area elsewhere on the page, found by `TextAreaId`, and attaches the
 * listeners that resize it. This waits for `OnReady`, as the area has to exist by then; an unknown
 * id throws.
 */
import { defineComponent } from 'vue';
import { elementById } from '#app/libraries/DOvuri_Lib/pageElements';
import { integer, startingAt, text } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { autosize, getStyle, resetSize, textAreaMaxHeight } from './resizeTextArea';

/** Makes the host's text area grow up to a number of lines; draws nothing itself. */
export const WB_ResizeTextArea = defineComponent({
  name: 'WB_ResizeTextArea',
  props: inputs({ TextAreaId: text, maxRowToGrow: startingAt(integer, 3) }),
  setup(props) {
    const { own } = useBlock(props, { OnReady: Screen_OnReady });
    function Screen_OnReady() {
      // One line or fewer means no growing: the area keeps its own style and gets no listeners.
      if (own.maxRowToGrow <= 1) return;
      const area = elementById(own.TextAreaId);
      if (!area) throw new Error('no text area with this id');
      area.style.minHeight = getStyle(area, 'height');
      area.style.maxHeight = textAreaMaxHeight(area, own.maxRowToGrow);
      area.addEventListener('keyup', autosize);
      area.addEventListener('change', resetSize);
    }
    return () => null;
  },
});
