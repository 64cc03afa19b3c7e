/*
 * Draws an icon as a button and reports a tap as `IconClicked`. Unlike `WB_IconCircle`, it stays a
 * button when nobody listens, so it can still take the focus then.
 */
import { defineComponent } from 'vue';
import { useBlock } from '#app/platform/blocks/blocks';
import { iconClasses, iconProps, iconSlots, iconStyle } from './iconBlocks';

/** A bare icon to tap. Give it an `aria-label`. */
export const WB_IconNoCircle = defineComponent({
  name: 'WB_IconNoCircle',
  props: iconProps,
  slots: iconSlots,
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const OnClick_Icon = () => raise(props.IconClicked);
    return () => (
      <button
        type="button"
        class={iconClasses('icon-button', props)}
        style={iconStyle(props)}
        onClick={OnClick_Icon}
      >
        {slots.icon?.()}
      </button>
    );
  },
});
