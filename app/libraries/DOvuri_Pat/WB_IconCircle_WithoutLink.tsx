/*
 * Draws the same circle as `WB_IconCircle`, but always as a plain span: it takes no click event.
 */
import { defineComponent } from 'vue';
import { iconClasses, iconInputs, iconSlots, iconStyle } from './iconBlocks';

export const WB_IconCircle_WithoutLink = defineComponent({
  name: 'WB_IconCircle_WithoutLink',
  props: iconInputs,
  slots: iconSlots,
  setup:
    (props, { slots }) =>
    () => (
      <span class={iconClasses('icon-circle', props)} style={iconStyle(props)}>
        {slots.icon?.()}
      </span>
    ),
});
