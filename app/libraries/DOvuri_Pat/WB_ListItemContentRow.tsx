/*
 * Puts the shared row content in a plain row, without inputs or events.
 */
import { defineComponent } from 'vue';
import { rowContent, rowSlots } from './listRow';

export const WB_ListItemContentRow = defineComponent({
  name: 'WB_ListItemContentRow',
  slots: rowSlots,
  setup:
    (_, { slots }) =>
    () => <div class="row">{rowContent(slots)}</div>,
});
