/*
 * Runs the host's withdrawal once the user confirms, and reports the answer through one of two
 * events. The button is disabled while the phone is offline.
 */
import { defineComponent, type PropType } from 'vue';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { ConfirmButton } from '#app/libraries/DOvuri_Pat/ConfirmButton';
import type { Outcome } from '#app/platform';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { orLookAgain } from '../outcomes';

/** Withdraws a request after a confirmation. After `Refused` the host shows how the request stands now. */
export const WithdrawButton = defineComponent({
  name: 'WithdrawButton',
  props: {
    sheet: { type: Number, required: true },
    withdraw: { type: Function as PropType<() => Promise<Outcome>>, required: true },
    Withdrawn: event(),
    Refused: event(),
  },
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    async function confirmed() {
      const answer = await orLookAgain(props.withdraw);
      // Raised after the answer is in, and awaited, so the promise given to the button lasts until
      // the host has handled the event. If the line above throws, neither event is raised.
      await raise(isAccepted(answer) ? props.Withdrawn : props.Refused);
    }
    return () => (
      <ConfirmButton sheet={props.sheet} kind="secondary" disabled={!isOnline()} Confirmed={confirmed}>
        {() => slots.default?.()}
      </ConfirmButton>
    );
  },
});
