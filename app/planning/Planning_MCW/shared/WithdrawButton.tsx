import { defineComponent, type PropType } from 'vue';
import { LocalGeneralSetting_GetGenericErrorMessage } from '#app/libraries/DOvuri_Lib/settings';
import { caught, logError } from '#app/platform';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { showError } from '#app/platform/screens/messages';
import type { Outcome } from '../outcomes';
import { ConfirmButton } from './ConfirmButton';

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
    async function failed(error: unknown) {
      logError('WithdrawButton', caught(error));
      showError(await LocalGeneralSetting_GetGenericErrorMessage());
    }
    async function confirmed() {
      const answer = await props.withdraw().catch(failed);
      if (!answer) return;
      if (!answer.Result) showError(answer.ErrorMessage);
      await raise(answer.Result ? props.Withdrawn : props.Refused);
    }
    return () => (
      <ConfirmButton sheet={props.sheet} kind="secondary" disabled={!isOnline()} Confirmed={confirmed}>
        {() => slots.default?.()}
      </ConfirmButton>
    );
  },
});
