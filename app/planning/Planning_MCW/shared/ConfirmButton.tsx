/*
 * Guards an action with two flags, one for the open sheet and one for the running work. A click
 * opens the sheet; its choice closes it and raises the event, and cancelling just closes it.
 */
import { defineComponent, type PropType, ref } from 'vue';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { Button } from '#app/look/Button';
import { event, useBlock } from '#app/platform/blocks/blocks';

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
    const isAsking = ref(false);
    const isBusy = ref(false);
    function OpenCloseConfirmation_ActionSheet(IsOpen: boolean) {
      isAsking.value = IsOpen;
    }
    async function confirmed() {
      // Closing comes before the work, so the choice is not left on screen while the work runs.
      OpenCloseConfirmation_ActionSheet(false);
      isBusy.value = true;
      try {
        // Awaited so that the button stays busy until the host's handler settles. The `finally`
        // ends the busy state after a failure too, and the error still travels on.
        await raise(props.Confirmed);
      } finally {
        isBusy.value = false;
      }
    }
    return () => (
      <>
        <Button
          kind={props.kind}
          disabled={props.disabled}
          busy={isBusy.value}
          onClick={() => OpenCloseConfirmation_ActionSheet(true)}
        >
          {() => slots.default?.()}
        </Button>
        <WB_ActionSheet
          ActionSheetCallerId={props.sheet}
          IsOpen={isAsking.value}
          Action={confirmed}
          Cancel={() => OpenCloseConfirmation_ActionSheet(false)}
        />
      </>
    );
  },
});
