import { defineComponent, type PropType } from 'vue';
import { useBusy } from '../platform/blocks/busy';

/** A button that turns until its handler has ended and takes no second tap meanwhile. One main button per view. */
export const Button = defineComponent({
  name: 'Button',
  props: {
    kind: { type: String as PropType<'main' | 'secondary' | 'danger'>, default: 'main' },
    disabled: Boolean,
    /** For work that its own handler does not wait for. */
    busy: Boolean,
    /** As wide as its text. */
    short: Boolean,
    onClick: Function as PropType<(event: MouseEvent) => unknown>,
  },
  setup(props, { slots }) {
    const { isBusy, run } = useBusy((event: MouseEvent) => props.onClick?.(event));
    const turns = () => isBusy.value || props.busy;
    return () => (
      <button
        type="button"
        class={['button', `button-${props.kind}`, props.short && 'button-short', turns() && 'turning']}
        disabled={props.disabled}
        aria-busy={turns()}
        onClick={(event) => (props.busy ? undefined : run(event))}
      >
        <span>{slots.default?.()}</span>
      </button>
    );
  },
});
