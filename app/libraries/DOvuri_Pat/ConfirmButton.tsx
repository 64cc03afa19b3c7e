import { defineComponent, type PropType } from 'vue';
import { Button } from '#app/look/Button';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { useConfirmed } from './confirmed';

/** A button that asks first, in a sheet with one choice, and then turns until its host has done the work. */
export const ConfirmButton = defineComponent({
  name: 'ConfirmButton',
  props: {
    /** One of `ActionSheetCaller`. */
    sheet: { type: Number, required: true },
    kind: { type: String as PropType<'main' | 'secondary' | 'danger'>, default: 'main' },
    disabled: Boolean,
    Confirmed: event(),
  },
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const work = useConfirmed(props.sheet, () => raise(props.Confirmed));
    return () => (
      <>
        <Button kind={props.kind} disabled={props.disabled} busy={work.isBusy.value} onClick={work.ask}>
          {() => slots.default?.()}
        </Button>
        {work.sheet()}
      </>
    );
  },
});
