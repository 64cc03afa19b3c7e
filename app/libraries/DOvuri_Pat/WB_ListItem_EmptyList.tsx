/*
 * Draws one content row inside a wrapper with the class `empty-list`. The icon, in a circle, goes
 * to the row's left slot and `Text` to its title slot. The row gets no click handler, and both
 * inputs have a starting value, so a host can place the block bare.
 */
import { defineComponent } from 'vue';
import { startingAt, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { WB_IconCircle } from './WB_IconCircle';
import { WB_ListItemContentRow } from './WB_ListItemContentRow';

/** The greyed row of a list without rows. */
export const WB_ListItem_EmptyList = defineComponent({
  name: 'WB_ListItem_EmptyList',
  props: inputs({
    Text: startingAt(text, 'Nog niets om te tonen'),
    MaterialIconNameId: startingAt(text, 'inbox'),
  }),
  setup: (props) => () => (
    <div class="empty-list">
      <WB_ListItemContentRow>
        {{
          left: () => (
            <WB_IconCircle>{{ icon: () => <Icon name={props.MaterialIconNameId} /> }}</WB_IconCircle>
          ),
          title: () => props.Text,
        }}
      </WB_ListItemContentRow>
    </div>
  ),
});
