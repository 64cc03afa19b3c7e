import { defineComponent, type PropType, ref } from 'vue';
import { closeMessage } from '../platform/screens/messages';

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
    const running = ref(false);
    async function tap(event: MouseEvent) {
      if (running.value || props.busy) return;
      running.value = true;
      closeMessage(); // it told of what the user now does again, or of what is over
      try {
        await props.onClick?.(event);
      } finally {
        running.value = false;
      }
    }
    return () => (
      <button
        type="button"
        class={['button', `button-${props.kind}`, props.short && 'button-short']}
        disabled={props.disabled}
        aria-busy={running.value || props.busy}
        onClick={tap}
      >
        <span>{slots.default?.()}</span>
      </button>
    );
  },
});
