import { defineComponent } from 'vue';
import { useBlock } from '#app/platform/blocks/blocks';
import { iconClasses, iconProps, iconSlots, iconStyle } from './iconBlocks';

/** An icon in a circle, a button while its host listens. Give it an `aria-label` then. */
export const WB_IconCircle = defineComponent({
  name: 'WB_IconCircle',
  props: iconProps,
  slots: iconSlots,
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const OnClick_Icon = () => raise(props.IconClicked);
    return () => {
      const look = { class: iconClasses('icon-circle', props), style: iconStyle(props) };
      if (!props.IconClicked) return <span {...look}>{slots.icon?.()}</span>;
      return (
        <button type="button" {...look} onClick={OnClick_Icon}>
          {slots.icon?.()}
        </button>
      );
    };
  },
});
